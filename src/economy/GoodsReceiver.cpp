/*
 * Turns the contents of a reply into inventory changes, new balances and toasts. Receive passes
 * all items through one Filer, which works out each toast's amount before it files the item,
 * because that amount can depend on what the player held until then. The toasts are collected and
 * raised last, when items and balances are up to date.
 */
#include "economy/GoodsReceiver.h"

#include <algorithm>
#include <vector>

#include "economy/AccountGuard.h"
#include "economy/inventory/Filing.h"
#include "economy/inventory/ItemKind.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/core/Guard.h"

namespace economy {
namespace {

using Item = engine::Shared<net::UserItem>;

bool IsMoney(const net::UserItem& item) {
  return GroupOf(item) == net::ItemGroupType::Currency;
}

// Adds the goods to the inventory and collects the toasts.
class Filer {
 public:
  struct Toast {
    Item What;
    int32_t Amount = 0;
  };

  std::vector<Toast> Gathered;

  explicit Filer(const Goods& goods) : m_Goods(goods) {}

  void File(const net::UserInventory& inventory) {
    const bool isGain = m_Goods.How == Filing::Gains;
    // Only a full replacement skips the filing of single items. Its toasts come first, since
    // UpdateInventory would overwrite the totals that they are compared with.
    if (m_Goods.How != Filing::Replace) return FileEach(inventory.BackpackItemList, isGain);
    ForEach(inventory.BackpackItemList, [this](const Item& item) { Announce(item, false); });
    engine::Guard([&] { m_Owned.UpdateInventory(inventory, true); });
  }
  void FileEach(const Items& items, bool isGain) {
    // An item that is none has been sent to the mailbox. This tells the player so.
    if (items && std::erase(items.Items(), nullptr) > 0) m_Owned.AddItem(nullptr);
    ForEach(items, [=, this](const Item& item) {
      Announce(item, isGain);
      // The balances of the reply set the amount of money, so filing it here as well would be
      // wrong.
      if (IsMoney(*item)) return;
      engine::Guard([&] { m_Owned.AddItem(isGain ? WithNewTotal(item) : item); });
    });
  }

 private:
  static void ForEach(const Items& items, const auto& step) {
    if (!items) return;
    for (const Item& item : items) {
      if (item) step(item);
    }
  }
  // An amount of 0 means that the item was sent to the mailbox.
  Item WithNewTotal(const Item& gain) const {
    if (gain->Amount == 0) return gain;
    // The toast keeps a reference to the received item, so the total goes into a copy. With 5 held
    // and a gain of 3, the copy says 8 and the original still 3.
    const Item item = gain.Clone();
    item->Amount += HeldAmount(m_Owned, *gain);
    return item;
  }
  int32_t AmountToShow(const net::UserItem& item, bool isGain) const {
    if (isGain || IsMoney(item)) return item.Amount;
    // If the inventory is newer than the answer, it contains the gain already. More time for a
    // rental raises no total.
    const bool isRental = item.ExpireDate != 0 && item.Amount > 0;
    const bool isTold =
        m_Goods.Shown == ToastAmount::Received || isRental || Certainty::Current().IsOutdated();
    return isTold ? item.ReceivedAmount : GoodsReceiver::CalculateReceiveAmount(item);
  }
  void Announce(const Item& item, bool isGain) {
    const int32_t amount = AmountToShow(*item, isGain);
    // A total that stayed equal or fell gives 0 or less, and so no toast.
    if (m_Goods.Announce == Toasts::None || amount < 1) return;
    const auto known = std::ranges::find_if(Gathered, [&](const Toast& toast) {
      // The group is compared too, so that equal ids in different groups stay apart.
      return toast.What->ItemId == item->ItemId && GroupOf(*toast.What) == GroupOf(*item);
    });
    if (m_Goods.Announce == Toasts::EachItem || known == Gathered.end()) {
      Gathered.push_back({item, amount});
    } else {
      known->Amount += amount;
    }
  }

  const Goods& m_Goods;
  VornInventoryManager& m_Owned = VornInventoryManager::I();
};

}  // namespace

void GoodsReceiver::Receive(const Goods& goods) const {
  Filer filer(goods);
  if (goods.Inventory) filer.File(*goods.Inventory);
  if (goods.Inventories) {
    for (const auto& inventory : goods.Inventories) {
      if (inventory) filer.File(*inventory);
    }
  }
  // These carry new totals even if the inventories of the same reply are gains.
  filer.FileEach(goods.SingleItems, false);
  m_Wallet.UpdateMoney(goods.Balances);
  for (const auto& [item, amount] : filer.Gathered) OnToast(*item, amount);
}

int32_t GoodsReceiver::CalculateReceiveAmount(const net::UserItem& item) {
  // A new total of 12 with 9 held gives 3. After the item is filed, the difference would be lost.
  return item.Amount - HeldAmount(VornInventoryManager::I(), item);
}

}  // namespace economy

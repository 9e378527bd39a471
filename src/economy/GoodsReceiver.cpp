#include "economy/GoodsReceiver.h"

#include <algorithm>
#include <vector>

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

// Files one delivery and gathers its toasts.
class Filer {
 public:
  struct Toast {
    Item What;
    int32_t Amount = 0;
  };

  std::vector<Toast> Gathered;

  explicit Filer(const Goods& goods) : m_Goods(goods) {}

  void File(const net::UserInventory& inventory) {
    if (m_Goods.How == Filing::NewTotals) return FileEach(inventory.BackpackItemList);
    ForEach(inventory.BackpackItemList, [this](const Item& item) { Announce(item); });
    engine::Guard([&] { m_Owned.UpdateInventory(inventory, m_Goods.How == Filing::Replace); });
  }
  void FileEach(const Items& items) {
    ForEach(items, [this](const Item& item) {
      Announce(item);
      if (!IsMoney(*item)) engine::Guard([&] { m_Owned.AddItem(item); });
    });
  }

 private:
  static void ForEach(const Items& items, const auto& step) {
    if (!items) return;
    for (const Item& item : items) {
      if (item) step(item);
    }
  }
  int32_t AmountToShow(const net::UserItem& item) const {
    if (m_Goods.Shown == ToastAmount::Amount || IsMoney(item)) return item.Amount;
    return m_Goods.Shown == ToastAmount::Gain ? GoodsReceiver::GainOf(item) : item.ReceivedAmount;
  }
  void Announce(const Item& item) {
    const int32_t amount = AmountToShow(*item);
    if (m_Goods.Announce == Toasts::None || amount < 1) return;
    const auto known = std::ranges::find_if(Gathered, [&](const Toast& toast) {
      return toast.What->ItemId == item->ItemId && GroupOf(*toast.What) == GroupOf(*item);
    });
    if (m_Goods.Announce == Toasts::EachItem || known == Gathered.end()) {
      Gathered.push_back({item, amount});
    } else if (m_Goods.Announce == Toasts::SumOfKind) {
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
  filer.FileEach(goods.SingleItems);
  m_Wallet.UpdateMoney(goods.Balances);
  for (const auto& [item, amount] : filer.Gathered) OnToast(*item, amount);
}

int32_t GoodsReceiver::GainOf(const net::UserItem& item) {
  return item.Amount - HeldAmount(VornInventoryManager::I(), item);
}

}  // namespace economy

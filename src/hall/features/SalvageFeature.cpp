/*
 * Opens the salvage window from two side menu buttons, sends its requests through the ItemRequests
 * of the backpack feature, and books the result when the answer arrives. AddScreens has to fill
 * the window before Connect runs, because Connect binds callbacks to it. OnSalvaged then works in
 * a fixed order: it takes the salvaged items out of the local inventory, files what the answer
 * brought, and works out the new balances itself.
 */
#include "economy/inventory/Filing.h"
#include "economy/inventory/ItemKind.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "hall/features/BackpackFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "ui/inventory/VornDisenchant.h"
#include "ui/inventory/VornLayerSalvage.h"

namespace hall {

// Connects the workshop, in which players take items apart, with the lobby.
class SalvageFeature : public HallFeature {
 public:
  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("CommunityHall/VornLayerSalvage", framework::Hidden | framework::Covering,
                m_LayerSalvage);
  }
  void Connect() override {
    auto& menu = GetHall().Get<SideMenuFeature>().Menu();
    menu.Claim(ui::MenuButton::Forge,
               [this] { m_LayerSalvage->OpenWindow(ui::SalvageType::Fashion); });
    menu.Claim(ui::MenuButton::Arcana,
               [this] { m_LayerSalvage->OpenWindow(ui::SalvageType::Card); });
    GetHall().Portrait.ShowWith(*m_LayerSalvage);
    economy::ItemRequests& requests = GetHall().Get<BackpackFeature>().Requests();
    m_LayerSalvage->Panel().OnSendSalvageRequest = {&requests,
                                                    &economy::ItemRequests::SalvageRequest};
    requests.OnSalvaged.Add(this, &SalvageFeature::OnSalvaged);
  }

 private:
  void OnSalvaged(const net::UserSalvageResponse& response,
                  const net::UserSalvageRequest& request) {
    auto& owned = economy::VornInventoryManager::I();
    // What is removed comes from the request, not from the answer. Each entry lowers the mail copy
    // and the owned stack by the same Amount.
    for (const auto& item : request.ListItem) {
      owned.DecreaseMailCopy(*economy::CreateSlotDataFromUserItem(*item, {}), item->Amount);
      owned.DecreaseItemAmount(request.InventoryType, item->ItemId, item->Id, item->Amount);
    }
    GetHall().Goods.Receive({.Inventory = response.Inventory,
                             .Announce = economy::Toasts::EachItem,
                             .Shown = economy::ToastAmount::Gain});
    // Both the inventory and its list can be null, and then no balance changes.
    if (response.Inventory && response.Inventory->BackpackItemList) {
      for (const auto& item : response.Inventory->BackpackItemList) AddIfMoney(*item);
    }
  }
  // The answer contains no balances.
  void AddIfMoney(const net::UserItem& item) const {
    if (economy::GroupOf(item) != net::ItemGroupType::Currency) return;
    const economy::Wallet& money = GetHall().Money;
    net::Currency balance;
    // For an item of the Currency group, the ItemId is also the id of the currency.
    balance.CurrencyId = net::ZarnCurrency(item.ItemId);
    // UpdateMoney gets the new total and not the gain: with 200 owned and an item with Amount 50,
    // it is passed 250.
    balance.Amount = money.AmountOf(balance.CurrencyId) + item.Amount;
    money.UpdateMoney(balance);
  }

  engine::Ref<ui::VornLayerSalvage> m_LayerSalvage;
};

REGISTER_CLASS(SalvageFeature, "Zarn.Vorn.Hall.SalvageFeature");

}  // namespace hall

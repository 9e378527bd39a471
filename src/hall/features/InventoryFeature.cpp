/*
 * Keeps the cached inventory records and the currency bar up to date, and asks the lobby again
 * when it is unclear what the account owns. Doubt arrives through the OnUnclear event or as user
 * news from the side menu, and both lead to AskWhatIsOwned. That method either joins the lobby
 * again or starts a repeating check, of which one runs at a time.
 */
#include "hall/features/InventoryFeature.h"

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "economy/AccountGuard.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "hall/features/SideMenuFeature.h"
#include "net/protocol/VornUdpRakNetSystemId.h"
#include "ui/hall/VornLayerCurrencyButton.h"

namespace hall {

using Bar = ui::VornLayerCurrencyButton;

REGISTER_CLASS(InventoryFeature, "Zarn.Vorn.Hall.InventoryFeature");

void InventoryFeature::UpdateUserInventory(const net::UserInventory& record) {
  const auto& records = data::UserCache()->CurrentCharacterFullData()->InventoryList;
  // Without a cached list, or while the account's state is outdated, the record is dropped.
  if (!records || economy::Certainty::Current().IsOutdated()) return;
  const auto cached = std::ranges::find_if(
      records, [&](const auto& each) { return each->InventoryType == record.InventoryType; });
  // Puts a new object in the list instead of changing the old one, so code that still holds the
  // old record sees no change.
  if (cached != records.end()) *cached = engine::New<net::UserInventory>(record);
}

void InventoryFeature::UpdateUserInventory(
    const engine::List<engine::Shared<net::UserInventory>>& records) {
  // Cloning the list is not enough, because its elements are shared pointers. Each record is
  // copied too, so that the cache shares nothing with the caller.
  const auto copies = records.Clone();
  for (auto& record : copies) record = engine::New<net::UserInventory>(*record);
  data::UserCache()->CurrentCharacterFullData()->InventoryList = copies;
}

void InventoryFeature::Start() {
  auto& inventory = economy::VornInventoryManager::I();
  GetHall().Watch(inventory);
  economy::Certainty::Current().OnUnclear.Add(this, &InventoryFeature::AskWhatIsOwned);
  inventory.OnSendItemToMailBox.Add(&GetHall().Messages, &HallMessages::ShowMessagePopUp);
}

void InventoryFeature::Connect() {
  GetHall().Get<SideMenuFeature>().OnNews.Add(this, [this](net::ZarnUdpRakNetSystemId system) {
    if (system == net::VornUdpRakNetSystemId::UserSystem) AskWhatIsOwned(false);
  });
}

void InventoryFeature::AskWhatIsOwned(bool isWaiting) {
  if (isWaiting) {
    GetHall().Messages.ShowMessagePopUp(data::LocalizeSystem::Get("ITEMS_CHECKING"));
    GetHall().Lobby.JoinAgain();
  } else {
    // Ends an earlier round of checks first, or two loops would ask side by side.
    m_Question.Stop();
    m_Question = GetHall().Host.StartRoutine(AskUntilAnswered());
  }
}

// Asks at least once, even when nothing is unclear, because news alone is a reason to check. Each
// pass then waits before it looks at the result, which gives the answer time to arrive.
engine::Routine InventoryFeature::AskUntilAnswered() {
  do {
    GetHall().Lobby.Check();
    co_await engine::UnscaledSeconds(online::RequestGuard::Seconds);
  } while (economy::Certainty::Current().IsUnclear());
}

// Both objects are shared and not owned by this feature, so its handlers have to be removed here.
// Clear drops the handlers of other listeners as well.
void InventoryFeature::Stop() {
  economy::Certainty::Current().OnUnclear.Clear();
  economy::VornInventoryManager::I().Reset();
}

void InventoryFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/LayerButton/VornLayerCurrencyButton", framework::Shown, *this,
              &InventoryFeature::Bind);
}

void InventoryFeature::Bind(Bar& bar) {
  Hall& hall = GetHall();
  hall.Hud.Attach(HudElement::CurrencyBar, bar);
  hall.Hud.OnInteractable.Add(&bar, &Bar::SetAllButtonsInteractable);
  hall.Hud.OnMoneyOverScreen.Add(&bar, &Bar::StandOverScreen);
  hall.Money.OnChanged.Add(
      &bar, [&bar](const net::Currency& money) { bar.SetMoney(money.CurrencyId, money.Amount); });
  bar.OnShowMessagePopUp = {&hall.Messages, &HallMessages::ShowMessagePopUp};
}

}  // namespace hall

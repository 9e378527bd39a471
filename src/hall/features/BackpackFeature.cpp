/*
 * Carries the player's actions from the backpack pages to ItemRequests and the answers back to the
 * screens. Start creates the requests, AddScreens the two screens, and Connect joins them, so they
 * have to run in that order. Answers about sold or opened items also go to the hall's goods, which
 * take the new inventory and balances.
 */
#include "hall/features/BackpackFeature.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/localize/LocalizeSystem.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "framework/sound/SoundManager.h"
#include "hall/features/PackFeature.h"
#include "hall/features/ProfileFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "ui/inventory/VornHallInventoryUtility.h"
#include "ui/inventory/VornLayerHallInventory.h"
#include "ui/inventory/VornLayerSell.h"
#include "ui/inventory/VornLootBox.h"
#include "ui/shop/packs/VornLayerOpenPack.h"

namespace hall {

using economy::ItemRequests;
using economy::SlotRef;

REGISTER_CLASS(BackpackFeature, "Zarn.Vorn.Hall.BackpackFeature");

// The page only opens the sell screen with the chosen item; the request is sent from that screen's
// own OnSell. AddScreens must have run, because m_LayerSell is dereferenced here.
void BackpackFeature::LetSell(ui::IVornInventory& page) {
  page.OnSell = {&*m_LayerSell, &ui::VornLayerSell::SetData};
}

void BackpackFeature::Start() {
  // Until this has run, the optional is empty and Requests() must not be called.
  m_Requests.emplace(economy::VornInventoryManager::I());
}

void BackpackFeature::AddScreens(framework::ScreenSet& screens) {
  using enum framework::ScreenOption;
  screens.Add("CommunityHall/VornLayerHallInventory", Hidden | Blocking, m_LayerHallInventory);
  screens.Add("CommunityHall/VornLayerSell", Hidden | Covering, m_LayerSell);
}

void BackpackFeature::Connect() {
  Hall& hall = GetHall();
  hall.Hud.ShowMoneyWith(*m_LayerHallInventory);
  hall.Hud.ShowMoneyWith(*m_LayerSell);
  hall.Portrait.ShowWith(*m_LayerHallInventory);
  hall.Get<SideMenuFeature>().Menu().Claim(
      ui::MenuButton::HallInventory,
      {&*m_LayerHallInventory, &ui::VornLayerHallInventory::DialogShow});
  // Second half of the path that LetSell begins.
  m_LayerSell->OnSell = {&*m_Requests, &ItemRequests::SellItemRequest};
  ConnectPages();
  ConnectAnswers();
}

void BackpackFeature::ConnectPages() {
  ui::VornLayerHallInventory& screen = *m_LayerHallInventory;
  screen.LootBox().m_OnOpenLootbox = {&*m_Requests, &ItemRequests::OpenLootBoxRequest};
  screen.LootBox().m_OnOpenPack = {&*m_Requests, &ItemRequests::OpenOpenPackRequest};
  screen.Utility().m_OnUseBooster = {&*m_Requests, &ItemRequests::UseBoosterRequest};
  screen.Utility().OnBoosterActivated.Add(this, [this](const auto&) { OnBoosterActivated(); });
  LetSell(screen.LootBox());
  LetSell(screen.Material());
}

void BackpackFeature::ConnectAnswers() {
  m_Requests->OnSold.Add(this, &BackpackFeature::OnSold);
  m_Requests->OnBoosterUsed.Add(&m_LayerHallInventory->Utility(),
                                &ui::VornHallInventoryUtility::OnUseBooster);
  m_Requests->OnLootBoxOpened.Add(this, &BackpackFeature::OnLootBoxOpened);
  m_Requests->OnPackOpened.Add(this, &BackpackFeature::OnPackOpened);
  m_Requests->OnRefused.Add(
      this, [this](const std::string& reason) { GetHall().Messages.ShowError(reason); });
}

void BackpackFeature::OnLoaded(bool) {
  // Runs on a reconnect as well, so the screen does not keep showing older data.
  m_LayerHallInventory->LoadUserData();
}

void BackpackFeature::OnBoosterActivated() {
  GetHall().Messages.ShowMessagePopUp(data::LocalizeSystem::Get("BOOSTER_ACTIVATED"));
  GetHall().Get<ProfileFeature>().ShowOwnProfile();
}

void BackpackFeature::OnSold(const net::SellItemResponse& response) {
  // Filed with Replace, whereas the answers about opened boxes and packs leave How at its default.
  GetHall().Goods.Receive({.Inventory = response.UserInventory,
                           .Balances = response.CurrencyList,
                           .How = economy::Filing::Replace});
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                     framework::UniversalSoundName::Buy);
}

void BackpackFeature::OnLootBoxOpened(const net::OpenLootBoxResponse& response,
                                      const SlotRef& box) {
  // The slot is the one the request was made for; the page is updated before the goods are filed.
  m_LayerHallInventory->LootBox().UpdateLootBoxInventory(*box);
  GetHall().Goods.Receive({.Inventory = response.Inventory, .Balances = response.CurrencyList});
  // The goods are already filed at this point, so without a list only the opening screen is left
  // out.
  if (!response.NewItemList) return;
  // Empty entries must go before the list is handed on, as the opening screen is to show items
  // only.
  std::erase(response.NewItemList.Items(), nullptr);  // sent to the mailbox
  const auto row = battle::InventoryHelper::GetReward(box->ItemId);
  // An item without a reward row opens as a common one.
  GetHall().Get<PackFeature>().Screen().OpenLootbox(response.NewItemList,
                                                    row ? row->Rarity : net::ItemRarity::Common);
}

void BackpackFeature::OnPackOpened(const net::UserOpenPackResponse& response,
                                   const SlotRef& ticket) {
  m_LayerHallInventory->LootBox().UpdateLootBoxInventory(*ticket);
  GetHall().Goods.Receive({.Inventory = response.Inventory, .Balances = response.CurrencyList});
  // The pack screen is given the same inventory that was just filed.
  GetHall().Get<PackFeature>().Open(response.Inventory, nullptr);
}

}  // namespace hall

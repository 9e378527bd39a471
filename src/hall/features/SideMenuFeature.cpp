/*
 * Keeps the hall's side menu in step with three sources: the feature locks, the news pushed by the
 * lobby and the fill state of the inventories. Lock results come back from the panel through
 * SetActivityPanelLock and are passed on to buttons that live outside it. News can arrive before
 * the panel is ready, so they wait in m_News until OnLoaded shows them.
 */
#include "hall/features/SideMenuFeature.h"

#include "data/cache/VornUserCache.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "hall/features/PartyFeature.h"
#include "net/protocol/user/UserRecords.h"
#include "online/requests/Requests.h"
#include "ui/social/party/VornLayerPartyCommunityHall.h"

namespace hall {

using economy::VornInventoryManager;
using SideMenu = ui::VornLayerCommunityHallActivityPanel;

REGISTER_CLASS(SideMenuFeature, "Zarn.Vorn.Hall.SideMenuFeature");

void SideMenuFeature::SetUnlockedFeature(engine::List<int32_t> features) {
  m_UnlockedFeature = std::move(features);
  ApplyLocks();
}

void SideMenuFeature::ApplyLocks() {
  // The character data is read even when the tour's list wins, so it must be there before any
  // call. If neither the tour nor the account has a list, the panel gets null.
  const auto& account = data::UserCache()->CurrentCharacterFullData()->Data->UnlockedSlot;
  m_Menu->UnlockFeature(m_UnlockedFeature ? m_UnlockedFeature
                        : account         ? account->Features
                                          : nullptr);
}

void SideMenuFeature::Start() {
  online::ManagerOf<net::User::Manager>()->SetCallBack(
      net::User::MessageId::NotificationBroadcast, this, &SideMenuFeature::OnNotificationBroadcast);
}

void SideMenuFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerCommunityHallActivityPanel", framework::Shown, m_Menu,
              [this](SideMenu&) { Bind(); });
}

void SideMenuFeature::Connect() {
  VornInventoryManager::I().OnSetInventoryWarning.Add(this, &SideMenuFeature::ShowWarnings);
  VornInventoryManager::I().OnSetFittingRoomWarning.Add(this, &SideMenuFeature::ShowWarnings);
  ApplyLocks();
}

void SideMenuFeature::OnLoaded(bool) {
  // From here on a broadcast is shown at once; before, it is only queued.
  m_IsConnected = true;
  ApplyLocks();
  ShowWarnings();
  ShowNews();
}

void SideMenuFeature::Bind() {
  HallHud& hud = GetHall().Hud;
  hud.Attach(HudElement::SideMenu, *m_Menu);
  hud.OnInteractable.Add(this, [this](bool) { ApplyLocks(); });
  hud.OnViewChanged.Add(this,
                        [this](bool isParty) { m_Menu->SetActiveExpressionButton(!isParty); });
  m_Menu->OnLoadSetLocked();
  m_Menu->OnSwitchedOffButton = {&GetHall().Messages, &HallMessages::ShowComingSoon};
  m_Menu->OnLockOtherLayer = {this, &SideMenuFeature::SetActivityPanelLock};
}

// The HUD takes the opposite sense: an unlocked Play arrives as true and becomes
// SetLocked(PlayButton, false). Features without a branch are ignored.
void SideMenuFeature::SetActivityPanelLock(ui::FeatureType feature, bool isUnlocked) {
  Hall& hall = GetHall();
  if (feature == ui::FeatureType::Party) {
    hall.Get<PartyFeature>().Panel().ShowPartySettingButton(isUnlocked);
  } else if (feature == ui::FeatureType::Play) {
    hall.Hud.SetLocked(HudElement::PlayButton, !isUnlocked);
  } else if (feature == ui::FeatureType::GameMode) {
    hall.Hud.SetLocked(HudElement::GameModeButton, !isUnlocked);
  }
}

void SideMenuFeature::OnNotificationBroadcast(
    const engine::Shared<net::NotificationBroadcast>& broadcast) {
  if (!broadcast->NotificationList) return;
  // Appends, so several broadcasts before loading add up, and a system named twice raises OnNews
  // twice.
  std::ranges::copy(broadcast->NotificationList, std::back_inserter(m_News));
  if (m_IsConnected) ShowNews();
}

void SideMenuFeature::ShowNews() {
  using Systems = net::VornUdpRakNetSystemId;
  // The exchange empties m_News before the loop starts, so a handler of OnNews that leads back
  // here does not see the same entries again.
  for (const net::ZarnUdpRakNetSystemId system : std::exchange(m_News, {})) {
    if (system == Systems::MailBoxSystem) m_Menu->SetActiveMailBadge(true);
    if (system == Systems::AchievementSystem) m_Menu->SetActiveAssignmentBadge(true);
    if (system == Systems::FriendSystem) m_Menu->SetActiveFriendBadge(true);
    // Raised for systems without a badge above too, so their features can react themselves.
    OnNews(system);
  }
}

void SideMenuFeature::ShowWarnings() {
  using enum net::ItemGroupType;
  const VornInventoryManager& owned = VornInventoryManager::I();
  // One full group is enough: a full Material group warns even if LootBox and Utility have room.
  const bool isBackpackFull =
      owned.IsFull(LootBox) || owned.IsFull(Material) || owned.IsFull(Utility);
  m_Menu->OnSetInventoryWarning(isBackpackFull);
  GetHall().Get<PartyFeature>().PlayButton().SetInventoryFull(isBackpackFull);
  m_Menu->OnSetFittingRoomWarning(owned.IsFull(Card) || owned.IsFull(Fashion));
}

}  // namespace hall

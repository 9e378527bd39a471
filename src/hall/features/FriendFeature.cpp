/*
 * Ties the friend manager, which this feature owns, to the friend screen and to the places in the
 * hall that lead there. Bind runs when the screen is handed over and stores it in m_Screen;
 * Connect then links it to the side menu, the stage and the party panel. Connect and OpenFriends
 * use m_Screen unchecked, so binding must come first.
 */
#include "hall/features/FriendFeature.h"

#include "engine/reflect/Describe.h"
#include "hall/features/ChannelFeature.h"
#include "hall/features/GuideFeature.h"
#include "hall/features/PartyFeature.h"
#include "hall/features/ProfileFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "ui/social/friends/FriendScreenWiring.h"

namespace hall {

using FriendScreen = ui::VornLayerCommunityHallFriendList;
using SideMenu = ui::VornLayerCommunityHallActivityPanel;
using social::FriendListState;

REGISTER_CLASS(FriendFeature, "Zarn.Vorn.Hall.FriendFeature");

void FriendFeature::OpenFriends() {
  m_Screen->OpenFriends(FriendListState::FriendList);
}

void FriendFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerCommunityHallFriendList",
              framework::Hidden | framework::Covering, *this, &FriendFeature::Bind);
}

void FriendFeature::Connect() {
  Hall& hall = GetHall();
  SideMenuFeature& sideMenu = hall.Get<SideMenuFeature>();
  sideMenu.Menu().Claim(ui::MenuButton::Friends, {this, &FriendFeature::OpenFriends});
  // The side menu reports news for several systems by id, and those with another id than
  // FriendSystem are ignored here.
  sideMenu.OnNews.Add(this, [this](net::ZarnUdpRakNetSystemId system) {
    if (system == net::VornUdpRakNetSystemId::FriendSystem) m_Screen->OnRequestNews();
  });
  m_Screen->OnSetActiveFriendBadge = {&sideMenu.Menu(), &SideMenu::SetActiveFriendBadge};
  m_Screen->OnOpenGuide = hall.Get<GuideFeature>().Opener(ui::GuideSubCategory::FriendMailGift);
  // Inviting from the stage opens the same friend list as the side menu button.
  hall.Stage.OnInvite = {this, &FriendFeature::OpenFriends};
  hall.Get<PartyFeature>().Panel().OnAddFriendRequested = {
      &m_FriendManager, &social::FriendManager::SendFriendRequest};
}

// Asks for the list with the JoinLobby state, whereas OpenFriends uses FriendList, so loading the
// hall does not go through the screen.
void FriendFeature::OnLoaded(bool) {
  m_FriendManager.FriendListRequest(FriendListState::JoinLobby);
}

void FriendFeature::Bind(FriendScreen& screen) {
  Hall& hall = GetHall();
  m_Screen = &screen;
  ui::ConnectFriendScreen(screen, m_FriendManager);
  screen.OnMessage = {&hall.Messages, &HallMessages::ShowMessagePopUp};
  screen.OnViewProfile = {&hall.Get<ProfileFeature>(), &ProfileFeature::Open};
  screen.OnSelectChannel = {&hall.Get<ChannelFeature>().Manager(),
                            &social::ChannelManager::ChannelMoveRequest};
}

}  // namespace hall

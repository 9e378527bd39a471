/*
 * Passes data between the lobby, the achievement manager and the side menu. Joining fills the
 * manager, goods it receives go to the hall, and its badge events reach the menu.
 */
#include "hall/features/AchievementFeature.h"

#include "engine/reflect/Describe.h"
#include "hall/features/SideMenuFeature.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace hall {

using Menu = ui::VornLayerCommunityHallActivityPanel;

REGISTER_CLASS(AchievementFeature, "Zarn.Vorn.Hall.AchievementFeature");

void AchievementFeature::Start() {
  Hall& hall = GetHall();
  m_Manager.Initialize();
  hall.Watch(m_Manager);
  // The data comes from the lobby's response, so it is read on joining and not at the start.
  hall.Lobby.OnJoined.Add(this, [this](JoinReason) { SetUp(); });
  m_Manager.OnReceive.Add(&hall.Goods,
                          [&hall](const economy::Goods& goods) { hall.Goods.Receive(goods); });
}

void AchievementFeature::Connect() {
  Menu& menu = GetHall().Get<SideMenuFeature>().Menu();
  m_Manager.OnSetActiveAssignmentBadge.Add(&menu, &Menu::SetActiveAssignmentBadge);
  m_Manager.OnSetActiveStudentBookBadge.Add(&menu, &Menu::SetActiveStudentBookBadge);
  // Comes last, since a badge event raised before the handlers are added would miss the menu.
  m_Manager.CheckBadge();
}

void AchievementFeature::SetUp() {
  const auto& joined = *GetHall().Lobby.Response();
  m_Manager.Setup(joined.UserAchievements, joined.DailyAchievementResetTime,
                  joined.ChangeQuestAmount);
}

}  // namespace hall

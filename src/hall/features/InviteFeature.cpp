#include "data/config/GameConfigModel.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "hall/HallFeature.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "social/party/PartySetupManager.h"
#include "ui/social/invites/VornLayerInviteBoard.h"

namespace hall {
namespace {

using Board = ui::VornLayerInviteBoard;
using Invitation = engine::Shared<net::UserInviteBroadcast>;

// Connects the party manager with the invite board. An invitation that arrives while a blocking
// screen is open is kept. The board shows it afterwards, with the remaining time.
class InviteFeature : public HallFeature {
 public:
  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("PartyBoard/VornLayerInviteBoard", framework::Hidden, m_Board);
  }

  void Connect() override {
    HallHud& hud = GetHall().Hud;
    hud.KeepJoystickAwayWhile([board = m_Board] { return board->IsVisible(); });
    hud.OnCloseBoards.Add(m_Board.Get(), &Board::OnClickCloseBoard);
    hud.OnShown.Add(this, &InviteFeature::ShowHeldInvitation);
    m_Board->OnDialogVisibilityChanged.Add(this, &InviteFeature::OnBoardVisible);

    auto& party = social::PartySetupManager::I();
    party.OnUserOpenInviteBoardResponse.Add(m_Board.Get(), &Board::OnUserOpenInviteBoardResponse);
    party.OnUserInviteBroadcast.Add(this, &InviteFeature::OnUserInviteBroadcast);
    party.OnAnyChange(this, [this] { m_Board->OnPartyAction(); });
  }

  void OnUpdate() override {
    if (m_InviteBroadcast && !GetHall().Hud.IsBlockingByLayer()) ShowHeldInvitation();
  }

 private:
  void OnBoardVisible(bool isVisible) {
    HallHud& hud = GetHall().Hud;
    hud.SetLocked(HudElement::HideOverlay, isVisible);
    isVisible ? hud.HideNavigationController() : hud.ShowNavigationController();
  }

  void OnUserInviteBroadcast(const Invitation& invitation) {
    m_InviteBroadcast = invitation;
    m_ArrivedAt = engine::Time::Now();
  }

  void ShowHeldInvitation() {
    const Invitation invitation = std::exchange(m_InviteBroadcast, nullptr);
    const auto age = float(engine::Time::Now() - m_ArrivedAt);
    if (!invitation || age >= float(data::GameConfigModel::I().PartyInviteTime)) return;
    m_Board->OnUserInviteBoardcast(*invitation, age);
  }

  engine::Ref<Board> m_Board;
  Invitation m_InviteBroadcast;
  double m_ArrivedAt = 0;
};

REGISTER_CLASS(InviteFeature, "Zarn.Vorn.Hall.InviteFeature");

}  // namespace
}  // namespace hall

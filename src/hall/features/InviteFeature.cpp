#include "engine/reflect/Describe.h"
#include "hall/HallFeature.h"
#include "social/party/PartySetupManager.h"
#include "ui/social/invites/VornLayerInviteBoard.h"

namespace hall {
namespace {

using Board = ui::VornLayerInviteBoard;

// Connects the party manager with the invite board. While a blocking screen is open, invitations
// wait.
class InviteFeature : public HallFeature {
 public:
  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("PartyBoard/VornLayerInviteBoard", framework::Hidden, m_Board);
  }

  void Connect() override {
    HallHud& hud = GetHall().Hud;
    hud.KeepJoystickAwayWhile([board = m_Board] { return board->IsVisible(); });
    hud.OnCloseBoards.Add(m_Board.Get(), &Board::OnClickCloseBoard);
    m_Board->OnDialogVisibilityChanged.Add(this, &InviteFeature::OnBoardVisible);

    auto& party = social::PartySetupManager::I();
    party.OnUserOpenInviteBoardResponse.Add(m_Board.Get(), &Board::OnUserOpenInviteBoardResponse);
    party.OnUserInviteBroadcast.Add(m_Board.Get(), &Board::OnUserInviteBoardcast);
    party.OnAnyChange(this, [this] { m_Board->OnPartyAction(); });
  }

  void OnEnter() override { m_IsEntered = true; }
  void OnUpdate() override {
    if (m_IsEntered && !GetHall().Hud.IsBlockingByLayer())
      social::PartySetupManager::I().ShowReceivedInvitations();
  }

 private:
  void OnBoardVisible(bool isVisible) {
    HallHud& hud = GetHall().Hud;
    hud.SetLocked(HudElement::HideOverlay, isVisible);
    isVisible ? hud.HideNavigationController() : hud.ShowNavigationController();
  }

  engine::Ref<Board> m_Board;
  bool m_IsEntered = false;
};

REGISTER_CLASS(InviteFeature, "Zarn.Vorn.Hall.InviteFeature");

}  // namespace
}  // namespace hall

/*
 * Passes party events to the invite board and holds back an invitation that arrives at a bad
 * moment. OnUserInviteBroadcast either shows it at once or stores it with its time of arrival.
 * OnUpdate looks at the stored one each frame and delivers it when no screen blocks the view.
 * While the board is visible, the navigation controls are hidden and the hide button is locked.
 */
#include "data/config/GameConfigModel.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "hall/HallFeature.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "social/party/PartySetupManager.h"
#include "social/rooms/CustomModeManager.h"
#include "ui/social/invites/VornLayerInviteBoard.h"

namespace hall {
namespace {

using Board = ui::VornLayerInviteBoard;

// Selects the text for an invitation that ran out while it waited.
constexpr int32_t InvitationIsOver = 2010003;

// Connects the party manager with the invite board. While a blocking screen is open, the last
// invitation waits, and a toast tells of it.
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
    party.OnUserInviteBroadcast.Add(this, &InviteFeature::OnUserInviteBroadcast);
    party.OnAnyChange(this, [this] { m_Board->OnPartyAction(); });
    // A match or a custom room that is found affects the board like any party change, so the
    // number is ignored.
    const auto onMatchFound = [this](int32_t) { m_Board->OnPartyAction(); };
    party.OnMatchFound.Add(this, onMatchFound);
    social::CustomModeManager::I().OnCustomRoomFound.Add(this, onMatchFound);
  }

  void OnUpdate() override {
    if (!m_InviteBroadcast || GetHall().Screens.IsBlocked()) return;
    const auto elapsed = float(engine::Time::UnscaledNow() - m_InviteBroadcastTime);
    // Empties the slot before the checks below, so an invitation is handled once, even if it is
    // then dropped because the player cannot accept any.
    const auto invitation = std::exchange(m_InviteBroadcast, nullptr);
    if (!social::PartySetupManager::I().CanAcceptInvites()) return;
    // The board receives the time already spent. If PartyInviteTime were 30, an invitation held
    // for 12 seconds would open with 12 elapsed, while one held for exactly 30 would only bring
    // the message.
    elapsed < float(data::GameConfigModel::I().PartyInviteTime)
        ? m_Board->OnUserInviteBoardcast(invitation, elapsed)
        : GetHall().Messages.ShowMessagePopUp(data::ErrorMessageSystem::I().Get(InvitationIsOver));
  }

 private:
  using Invitation = engine::Shared<net::UserInviteBroadcast>;

  void OnUserInviteBroadcast(const Invitation& invitation) {
    if (!GetHall().Screens.IsBlocked()) return m_Board->OnUserInviteBoardcast(invitation, 0);
    // There is one slot, so a newer invitation replaces a waiting one and the time starts again.
    m_InviteBroadcast = invitation;
    m_InviteBroadcastTime = engine::Time::UnscaledNow();
    GetHall().Messages.ShowMessagePopUp(engine::Format(
        data::LocalizeSystem::Get("INVITE_WAITS"), engine::SafeName(invitation->Data->UserName)));
  }
  void OnBoardVisible(bool isVisible) {
    HallHud& hud = GetHall().Hud;
    hud.SetLocked(HudElement::HideOverlay, isVisible);
    isVisible ? hud.HideNavigationController() : hud.ShowNavigationController();
  }

  // Handlers are registered with this pointer in Connect, so it must be filled by AddScreens
  // first.
  engine::Ref<Board> m_Board;
  Invitation m_InviteBroadcast;  // waits until the screen closes
  double m_InviteBroadcastTime = 0;
};

REGISTER_CLASS(InviteFeature, "Zarn.Vorn.Hall.InviteFeature");

}  // namespace
}  // namespace hall

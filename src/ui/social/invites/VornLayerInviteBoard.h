#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Toggle;
}
namespace framework {
class VornObjectPool;
}
namespace net {
struct InviteBoardPlayer;
struct InviteBoardResponse;
struct UserInviteBroadcast;
}  // namespace net

namespace ui {

class PanelTweener;
class VornLayerInviteCard;

enum class InviteBoardTab { ALL, Friend };

// Shows the players whom the owner of the party can invite. It also manages the screen for received
// invitations, and connects both to the party manager.
class VornLayerInviteBoard : public framework::ZarnBaseDialog {
 public:
  engine::Event<bool> OnDialogVisibilityChanged;
  engine::Callback<> OnClickCloseButton;  // the board starts to close

  // Fills the board and shows it.
  void OnUserOpenInviteBoardResponse(const engine::Shared<net::InviteBoardResponse>& response);
  // Requests the list again if the board is open. Also removes the received invitations once the
  // player is in a party or has a match, because they can no longer be accepted.
  void OnPartyAction();
  void SwitchTab(InviteBoardTab tab) { m_CurrentTab = tab; }
  void OnClickAll(bool isOn) { ChooseTab(InviteBoardTab::ALL, isOn); }
  void OnClickFriend(bool isOn) { ChooseTab(InviteBoardTab::Friend, isOn); }
  void OnClickCloseBoard();
  void InviteEvent(int32_t userId);
  void Clear();

  // Shows an invitation that was received `elapsed` seconds ago.
  void OnUserInviteBoardcast(const engine::Shared<net::UserInviteBroadcast>& invitation,
                             float elapsed);
  void AcceptInviteEvent(int32_t inviterId);

  void OnCreate() override;
  void DialogShow() override;
  void DialogHide() override;
  void DialogDelete() override;

  FIELDS(BASE(ZarnBaseDialog), m_AllTabToggle, m_FriendTabToggle, m_PartyBoardPlayerTemplatePool,
         m_RowParent, m_NobodyHint, m_PanelTweener)
  using Self = VornLayerInviteBoard;
  OPERATIONS(&Self::OnClickAll, &Self::OnClickFriend, &Self::OnClickCloseBoard)

 private:
  void BindCards(engine::Ref<VornLayerInviteCard> cards);
  void ChooseTab(InviteBoardTab tab, bool isOn);
  void AddRows(const engine::List<engine::Shared<net::InviteBoardPlayer>>& entries, bool isFriend);

  engine::Ref<engine::Toggle> m_AllTabToggle;
  engine::Ref<engine::Toggle> m_FriendTabToggle;
  engine::Ref<framework::VornObjectPool> m_PartyBoardPlayerTemplatePool;
  engine::Ref<engine::Object> m_RowParent;
  engine::Ref<engine::Object> m_NobodyHint;
  engine::Ref<PanelTweener> m_PanelTweener;
  std::vector<engine::Ref<engine::Object>> m_Players;
  InviteBoardTab m_CurrentTab = InviteBoardTab::ALL;
  engine::Ref<VornLayerInviteCard> m_LayerInviteCard;
  bool m_IsClosing = false;
};

}  // namespace ui

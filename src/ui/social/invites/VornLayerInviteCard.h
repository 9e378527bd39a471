#pragma once

#include <vector>

#include "framework/layers/ZarnBaseDialog.h"

namespace framework {
class VornObjectPool;
}
namespace net {
struct UserInviteBroadcast;
}

namespace ui {

class InviteCardPlayerUI;

// The invitations that wait for the player's answer, one card for each inviter.
class VornLayerInviteCard : public framework::ZarnBaseDialog {
 public:
  // Both with the inviter's user id.
  engine::Callback<int32_t> AcceptPartyCallback;
  engine::Callback<int32_t> RefusePartyCallback;

  // Shows the screen and a card, unless that inviter has one. The invitation is so many seconds
  // old.
  void Create(const net::UserInviteBroadcast& invitation, float elapsed);
  // Takes all cards away and hides the screen.
  void Clear();

  FIELDS(BASE(ZarnBaseDialog), m_InviteCardPoolTemplate, m_InviteCardParent, m_MarginTime)

 private:
  void AcceptCallback(InviteCardPlayerUI& card);
  void RefuseCallback(InviteCardPlayerUI& card);

  engine::Ref<framework::VornObjectPool> m_InviteCardPoolTemplate;
  engine::Ref<engine::Object> m_InviteCardParent;
  int32_t m_MarginTime = 2;  // seconds that are left for the answer to reach the lobby
  std::vector<engine::Ref<InviteCardPlayerUI>> m_InviteCardList;
};

}  // namespace ui

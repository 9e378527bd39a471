#pragma once

#include <vector>

#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace framework {
class VornObjectPool;
}

namespace ui {

class InviteCardPlayerUI;

// Shows a card for each player whose invitation waits for an answer.
class VornLayerInviteCard : public framework::ZarnBaseDialog {
 public:
  // Both get the user id of the sender.
  engine::Callback<int32_t> AcceptPartyCallback;
  engine::Callback<int32_t> RefusePartyCallback;

  // The invitation was received `elapsed` seconds ago.
  void Create(const net::UserInviteBroadcast& invitation, float elapsed);
  // Removes all cards and hides the screen.
  void Clear();

  FIELDS(BASE(ZarnBaseDialog), m_InviteCardPoolTemplate, m_InviteCardParent, m_MarginTime)

 private:
  void AcceptCallback(InviteCardPlayerUI& card);
  void RefuseCallback(InviteCardPlayerUI& card);

  engine::Ref<framework::VornObjectPool> m_InviteCardPoolTemplate;
  engine::Ref<engine::Object> m_InviteCardParent;
  int32_t m_MarginTime = 2;  // seconds reserved for sending the answer
  std::vector<engine::Ref<InviteCardPlayerUI>> m_InviteCardList;
};

}  // namespace ui

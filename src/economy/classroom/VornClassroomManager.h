#pragma once

#include <string>

#include "engine/core/Event.h"
#include "net/protocol/user/UserRecords.h"
#include "online/requests/RequestGuard.h"

namespace economy {

// Asks the lobby to teach skills, or to take all of a club's back, and keeps the account's record
// of them. The lobby decides.
class VornClassroomManager : public engine::Tracked {
 public:
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnShowMessagePopUp;
  // What the lobby has accepted. The account's record has it already.
  engine::Event<const net::UserSkill&> OnUpdateUserSkill;
  // What a reset has left in the inventory that its item came from.
  engine::Event<const engine::Shared<net::UserInventory>&> OnUpdateUserInventory;

  VornClassroomManager();

  // Both are ignored while an earlier one waits for its answer.
  void OnLearnSkillRequest(const engine::Shared<net::UserSkill>& skills);
  void OnResetSkillRequest(uint8_t departmentId, int32_t userItemId);
  // After a new connection, which brings no answers to old requests.
  void Reset() { m_Guard.Reset(); }

 private:
  void Send(online::RequestGuard::Request id, const net::ZarnIUdpRakNetMessage& request);
  void OnLearnSkillResponse(const engine::Shared<net::UserLearnSkillResponse>& response);
  void OnResetSkillResponse(const engine::Shared<net::UserResetSkillResponse>& response);
  void Accept(const engine::Shared<net::UserSkill>& update);

  online::RequestGuard m_Guard{OnBusy, OnShowMessagePopUp};
};

}  // namespace economy

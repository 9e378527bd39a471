#pragma once

#include <string>

#include "economy/AccountGuard.h"
#include "engine/core/Event.h"
#include "net/protocol/user/UserRecords.h"

namespace economy {

// Sends the requests to learn a skill or to reset all skills of a club, and updates the account's
// record with the answers. The lobby decides.
class VornClassroomManager : public engine::Tracked {
 public:
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnShowMessagePopUp;
  // A skill was learned. The account's record is already up to date.
  engine::Event<const net::UserSkill&> OnUpdateUserSkill;
  // The rest of the inventory from which a reset took its item.
  engine::Event<const engine::Shared<net::UserInventory>&> OnUpdateUserInventory;

  // Both are ignored while the result of a payment is open.
  void OnLearnSkillRequest(const engine::Shared<net::UserSkill>& skills);
  void OnResetSkillRequest(uint8_t departmentId, int32_t userItemId);

 private:
  void OnLearnSkillResponse(const engine::Shared<net::UserLearnSkillResponse>& response);
  void OnResetSkillResponse(const engine::Shared<net::UserResetSkillResponse>& response);
  void Accept(const engine::Shared<net::UserSkill>& update);

  AccountGuard m_Guard{OnBusy, OnShowMessagePopUp};
};

}  // namespace economy

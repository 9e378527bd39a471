/*
 * Both requests go out through m_Guard, and their answers return to the two response handlers. A
 * successful answer passes through Accept, which writes it into the cached character before
 * OnUpdateUserSkill tells the listeners. A reset then passes on the inventory if the answer has
 * one. After success or failure, the pop-up comes last.
 */
#include "economy/classroom/VornClassroomManager.h"

#include <algorithm>

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "online/requests/Requests.h"

namespace economy {
namespace {

using data::LocalizeSystem;
using engine::Shared;
using Ids = net::User::MessageId;

// Merges instead of replacing the list: a known skill keeps its object and takes the new level,
// and a new one is added. Skills that the update leaves out keep their level.
void OnUpdateUserSkillData(net::UserSkill& account, const net::UserSkill& update) {
  account.SkillPoint = update.SkillPoint;
  for (const auto& learnt : update.ClassSkillList) {
    auto& skills = account.ClassSkillList.Items();
    const auto known = std::ranges::find(skills, learnt->SkillId, &net::ClassSkill::SkillId);
    if (known == skills.end()) {
      // A copy, so that the account's record and the answer don't share one skill object.
      skills.push_back(engine::New<net::ClassSkill>(*learnt));
    } else {
      (*known)->Level = learnt->Level;
    }
  }
}

}  // namespace

void VornClassroomManager::OnLearnSkillRequest(const Shared<net::UserSkill>& skills) {
  net::UserLearnSkillRequest request;
  request.UserSkill = skills;
  m_Guard.Spend<net::User::Manager, net::UserLearnSkillResponse>(
      Ids::UserLearnSkillRequest, request, {this, &VornClassroomManager::OnLearnSkillResponse});
}

void VornClassroomManager::OnResetSkillRequest(uint8_t departmentId, int32_t userItemId) {
  net::UserResetSkillRequest request;
  request.DepartmentId = departmentId;
  request.UserItemId = userItemId;
  m_Guard.Spend<net::User::Manager, net::UserResetSkillResponse>(
      Ids::UserResetSkillRequest, request, {this, &VornClassroomManager::OnResetSkillResponse});
}

void VornClassroomManager::OnLearnSkillResponse(
    const Shared<net::UserLearnSkillResponse>& response) {
  if (response->Success) Accept(response->UserSkill);
  OnShowMessagePopUp(
      LocalizeSystem::Get(response->Success ? "UPGRADE_SKILL_SUCCESS" : "UPGRADE_SKILL_FAILURE"));
}

void VornClassroomManager::OnResetSkillResponse(
    const Shared<net::UserResetSkillResponse>& response) {
  if (response->Success) {
    Accept(response->UserSkill);
    if (response->UserInventory) OnUpdateUserInventory(response->UserInventory);
  }
  OnShowMessagePopUp(
      LocalizeSystem::Get(response->Success ? "RESET_SKILL_SUCCESS" : "RESET_SKILL_FAILURE"));
}

void VornClassroomManager::Accept(const Shared<net::UserSkill>& update) {
  const auto& account = data::UserCache()->CurrentCharacterFullData()->Data;
  // Without skills in the answer or a list in the account, nothing is written and no event is
  // sent. The caller still shows its pop-up.
  if (!update || !account->UserSkillList || Certainty::Current().IsOutdated()) return;
  for (const auto& skills : account->UserSkillList) {
    if (skills->DepartmentId == update->DepartmentId) OnUpdateUserSkillData(*skills, *update);
  }
  OnUpdateUserSkill(*update);
}

}  // namespace economy

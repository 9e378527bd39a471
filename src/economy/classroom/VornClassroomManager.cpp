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

void OnUpdateUserSkillData(net::UserSkill& account, const net::UserSkill& update) {
  account.SkillPoint = update.SkillPoint;
  if (!update.ClassSkillList) return;
  if (!account.ClassSkillList) account.ClassSkillList = decltype(account.ClassSkillList)::New();
  for (const auto& learnt : update.ClassSkillList) {
    auto& skills = account.ClassSkillList.Items();
    const auto known = std::ranges::find(skills, learnt->SkillId, &net::ClassSkill::SkillId);
    if (known == skills.end()) {
      skills.push_back(engine::New<net::ClassSkill>(*learnt));
    } else {
      (*known)->Level = learnt->Level;
    }
  }
}

}  // namespace

VornClassroomManager::VornClassroomManager() {
  const auto lobby = online::ManagerOf<net::User::Manager>();
  lobby->SetCallBack(Ids::UserLearnSkillResponse, this,
                     &VornClassroomManager::OnLearnSkillResponse);
  lobby->SetCallBack(Ids::UserResetSkillResponse, this,
                     &VornClassroomManager::OnResetSkillResponse);
}

void VornClassroomManager::OnLearnSkillRequest(const Shared<net::UserSkill>& skills) {
  net::UserLearnSkillRequest request;
  request.UserSkill = skills;
  Send(Ids::UserLearnSkillRequest, request);
}

void VornClassroomManager::OnResetSkillRequest(uint8_t departmentId, int32_t userItemId) {
  net::UserResetSkillRequest request;
  request.DepartmentId = departmentId;
  request.UserItemId = userItemId;
  Send(Ids::UserResetSkillRequest, request);
}

void VornClassroomManager::Send(AccountGuard::Request id,
                                const net::ZarnIUdpRakNetMessage& request) {
  if (!m_Guard.MaySpend()) return;
  online::ManagerOf<net::User::Manager>()->SendData(id, request, net::LobbyChannel);
  m_Guard.BeginChange(id);
}

void VornClassroomManager::OnLearnSkillResponse(
    const Shared<net::UserLearnSkillResponse>& response) {
  m_Guard.EndChange(Ids::UserLearnSkillRequest);
  if (response->Success) Accept(response->UserSkill);
  OnShowMessagePopUp(
      LocalizeSystem::Get(response->Success ? "UPGRADE_SKILL_SUCCESS" : "UPGRADE_SKILL_FAILURE"));
}

void VornClassroomManager::OnResetSkillResponse(
    const Shared<net::UserResetSkillResponse>& response) {
  m_Guard.EndChange(Ids::UserResetSkillRequest);
  if (response->Success) {
    Accept(response->UserSkill);
    if (response->UserInventory) OnUpdateUserInventory(response->UserInventory);
  }
  OnShowMessagePopUp(
      LocalizeSystem::Get(response->Success ? "RESET_SKILL_SUCCESS" : "RESET_SKILL_FAILURE"));
}

void VornClassroomManager::Accept(const Shared<net::UserSkill>& update) {
  const auto& account = data::UserCache()->CurrentCharacterFullData()->Data;
  if (!update || !account->UserSkillList) return;
  for (const auto& skills : account->UserSkillList) {
    if (skills->DepartmentId == update->DepartmentId) OnUpdateUserSkillData(*skills, *update);
  }
  OnUpdateUserSkill(*update);
}

}  // namespace economy

/*
 * Asks the lobby for a new level and writes what comes back into the cached user records. The
 * constructor registers both handlers. A broadcast about the player goes to TakeOwnProgress, and
 * one about somebody else to TakeLevelOfOther. The records are changed before the events are
 * raised, so handlers can read the new values from the cache.
 */
#include "economy/levels/LevelClient.h"

#include <utility>

#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "online/requests/Requests.h"

namespace economy {
namespace {

using engine::Shared;
using Ids = net::User::MessageId;

// Needs a cached character, because the record is dereferenced at once.
net::UserData& Self() {
  return *data::UserCache()->CurrentCharacterFullData()->Data;
}

void TakeSkillPoints(const engine::List<Shared<net::UserSkill>>& granted) {
  if (!granted || !Self().UserSkillList) return;
  for (const auto& skills : granted) {
    for (const auto& own : Self().UserSkillList) {
      // The points are replaced, not added: 3 own points and 5 granted ones give 5. Departments
      // that the player does not have are skipped.
      if (own->DepartmentId == skills->DepartmentId) own->SkillPoint = skills->SkillPoint;
    }
  }
}

}  // namespace

void TakeLevelOfOther(int32_t userId, int32_t level) {
  if (const auto* user = data::UserCache()->UserDataDict.Find(userId)) (*user)->Level = level;
  const auto party = framework::ZarnCacheSystem::GetCacheMemory<data::VornPartySetupCache>();
  for (const auto& member : party->TeamDataList) {
    if (member->UserId == userId) member->Level = level;
  }
}

LevelClient::LevelClient() {
  const auto users = online::ManagerOf<net::User::Manager>();
  users->SetCallBack(Ids::LevelUpResponse, this, &LevelClient::OnLevelUpResponse);
  users->SetCallBack(Ids::LevelUpBroadcast, this, &LevelClient::OnLevelUpBroadcast);
}

void LevelClient::LevelUpRequest() {
  online::ManagerOf<net::User::Manager>()->SendData(Ids::LevelUpRequest, net::EmptyRequest(),
                                                    net::LobbyChannel);
}

void LevelClient::OnLevelUpResponse(const Shared<net::LevelUpApResponse>& response) {
  // An answer without a positive level leaves the record as it is.
  if (response->Level > 0) Self().Level = response->Level;
  OnAnswer(response);
}

void LevelClient::OnLevelUpBroadcast(const Shared<net::LevelUpAPBroadcast>& broadcast) {
  broadcast->UserId == Self().UserId ? TakeOwnProgress(*broadcast)
                                     : TakeLevelOfOther(broadcast->UserId, broadcast->Level);
  OnProgress(*broadcast);
}

void LevelClient::TakeOwnProgress(const net::LevelUpAPBroadcast& broadcast) {
  Self().Exp = broadcast.Exp;
  // An answer may have been faster. If it has already set level 12, a broadcast for 11 changes
  // only Exp.
  if (Self().Level > broadcast.Level) return;
  // If the level is already 12 and the broadcast also says 12, the slots and skill points are
  // still taken over, but OnRise is not raised.
  const bool isRise = std::exchange(Self().Level, broadcast.Level) != broadcast.Level;
  if (broadcast.UnlockedSlot) Self().UnlockedSlot = broadcast.UnlockedSlot;
  TakeSkillPoints(broadcast.UserSkillList);
  if (isRise) OnRise(broadcast);
}

}  // namespace economy

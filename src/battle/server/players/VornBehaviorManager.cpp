/*
 * Keeps a list of behavior codes per registered user and turns it into penalty points for the
 * results. OnUserRegister opens the list, and the other methods add to it through AddCount, which
 * ignores users without one. Erasing the list is therefore how a user is forgotten: nothing that
 * happens later is recorded. CalculateMatchEndCount adds the codes that depend on the whole match,
 * so it belongs before the last GetTotalResult.
 */
#include "battle/server/players/VornBehaviorManager.h"

#include <algorithm>

#include "data/config/GameConfigModel.h"
#include "data/masterdata/Rows.h"
#include "net/protocol/gameplay/ResultHistory.h"
#include "net/protocol/player/UserFullDetail.h"

namespace battle::server {

using data::BehaviorCode;
using data::GameConfigModel;
using engine::List;
using engine::Shared;
using net::IdleState;
using net::MatchTimeState;

VornBehaviorManager::VornBehaviorManager() {
  data::Tables().ForEachRow<data::BehaviorPenalty>(
      [this](const auto& row) { m_BehaviorPenaltyDict[row->Code] = row->PointChange; });
}

// A connection lost before Parachute has no consequences. Later it is recorded, unless the user
// has quit first, since the connection that closes after quitting is not a second offence.
void VornBehaviorManager::OnUserDisconnect(int32_t userId, MatchTimeState timeState) {
  if (timeState < MatchTimeState::Parachute) {
    m_BehaviorCountDict.erase(userId);
  } else if (!Has(userId, BehaviorCode::QuitMatch)) {
    AddCount(userId, BehaviorCode::Disconnect);
  }
}

// Stricter than a lost connection: only leaving during Waiting is forgiven.
void VornBehaviorManager::OnUserLeave(int32_t userId, MatchTimeState timeState) {
  if (timeState == MatchTimeState::Waiting) {
    m_BehaviorCountDict.erase(userId);
  } else {
    AddCount(userId, BehaviorCode::QuitMatch);
  }
}

void VornBehaviorManager::CheckUserIdle(net::UserFullDetail& user) {
  const int32_t userId = user.Data->UserId;
  // Somebody who has quit is still checked as long as the connection is open. A recorded
  // Disconnect ends the checks for good, because codes are not removed one by one.
  const bool hasQuit = Has(userId, BehaviorCode::QuitMatch) && !user.IsNetworkConnected;
  if (!m_BehaviorCountDict.contains(userId) || hasQuit || Has(userId, BehaviorCode::Disconnect)) {
    return;
  }
  const GameConfigModel& config = GameConfigModel::I();
  // Each branch needs the state that the previous one sets. With limits of 60, 120 and 180
  // seconds, a user who is Active at 200 seconds gets the warning in this call, Idle in the next
  // and is forced out in the third.
  if (user.IdleState == IdleState::Active && user.IdleTime >= config.BehaviorIdleTime1) {
    user.IdleState = IdleState::IdleWarning;
  } else if (user.IdleState == IdleState::IdleWarning &&
             user.IdleTime >= config.BehaviorIdleTime2) {
    AddCount(userId, BehaviorCode::Idle);
    user.IdleState = IdleState::Idle;
  } else if (user.IdleState == IdleState::Idle && user.IdleTime >= config.BehaviorForceQuitTime) {
    OnForceQuit(userId);
    AddCount(userId, BehaviorCode::ForceQuit);
    user.IdleState = IdleState::ForceQuit;
  }
}

void VornBehaviorManager::CalculateMatchEndCount(const net::UserFullDetail& user) {
  const int32_t userId = user.Data->UserId;
  const GameConfigModel& config = GameConfigModel::I();
  // The first match wins, so the longest time must stand first. With 30, 60 and 120 seconds for
  // times 1 to 3, a user who was away for 70 seconds fails 120, passes 60 and gets ResumeMatch2.
  const std::pair<float, BehaviorCode> bands[] = {
      {config.BehaviorResumeMatchTime3, BehaviorCode::ResumeMatch3},
      {config.BehaviorResumeMatchTime2, BehaviorCode::ResumeMatch2},
      {config.BehaviorResumeMatchTime1, BehaviorCode::ResumeMatch1}};
  const auto band = std::ranges::find_if(
      bands, [&](const auto& entry) { return user.DisconnectTime >= entry.first; });
  if (user.IsNetworkConnected && band != std::end(bands)) AddCount(userId, band->second);
  // Comes after the resume code, so a resume code with negative points already prevents GoodMatch.
  if (user.ConnectTime >= config.BehaviorGoodMatchTime && HasGoodBehavior(userId)) {
    AddCount(userId, BehaviorCode::GoodMatch);
  }
}

List<Shared<net::UserBehaviorPenalty>> VornBehaviorManager::GetTotalResult(int32_t userId) const {
  auto result = List<Shared<net::UserBehaviorPenalty>>::New();
  const auto codes = m_BehaviorCountDict.find(userId);
  if (codes == m_BehaviorCountDict.end()) return result;
  for (const BehaviorCode code : codes->second) {
    const auto row = m_BehaviorPenaltyDict.find(code);
    // Codes without a penalty row are left out of the results, and so they do not count as bad
    // behavior in HasGoodBehavior either.
    if (row == m_BehaviorPenaltyDict.end()) continue;
    result.Add(engine::New<net::UserBehaviorPenalty>());
    result.Items().back()->code = engine::EnumText(code);
    result.Items().back()->point = row->second;
  }
  return result;
}

// Records whether something happened, not how often: a code that is already there is not added
// again. It does not create a list for an unknown user.
void VornBehaviorManager::AddCount(int32_t userId, BehaviorCode code) {
  const auto codes = m_BehaviorCountDict.find(userId);
  if (codes != m_BehaviorCountDict.end() && !Has(userId, code)) codes->second.push_back(code);
}

bool VornBehaviorManager::Has(int32_t userId, BehaviorCode code) const {
  const auto codes = m_BehaviorCountDict.find(userId);
  return codes != m_BehaviorCountDict.end() && std::ranges::count(codes->second, code) > 0;
}

// Zero points are still good. An empty result also counts as good, which includes unknown users,
// but AddCount then ignores them.
bool VornBehaviorManager::HasGoodBehavior(int32_t userId) const {
  return std::ranges::none_of(GetTotalResult(userId),
                              [](const auto& entry) { return entry->point < 0; });
}

}  // namespace battle::server

#pragma once

#include <map>
#include <unordered_map>
#include <vector>

#include "data/tables/ProgressionTables.h"
#include "engine/core/Callback.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace net {
struct UserBehaviorPenalty;
struct UserFullDetail;
}  // namespace net

namespace battle::server {

// Records how each player behaves (stays, quits, loses the connection, stands idle) for the
// results, and forces out players who stand idle for too long. Users who have not registered are
// ignored.
class VornBehaviorManager {
 public:
  engine::Callback<int32_t> OnForceQuit;

  VornBehaviorManager();

  void OnUserRegister(int32_t userId) { m_BehaviorCountDict.try_emplace(userId); }
  void OnUserDisconnect(int32_t userId, net::MatchTimeState timeState);
  void OnUserLeave(int32_t userId, net::MatchTimeState timeState);
  // Moves at most one step along active, warned, idle and forced out, and never back.
  void CheckUserIdle(net::UserFullDetail& user);
  void CalculateMatchEndCount(const net::UserFullDetail& user);
  // Each code once, in the order in which they first happened.
  engine::List<engine::Shared<net::UserBehaviorPenalty>> GetTotalResult(int32_t userId) const;

 private:
  void AddCount(int32_t userId, data::BehaviorCode code);
  bool Has(int32_t userId, data::BehaviorCode code) const;
  bool HasGoodBehavior(int32_t userId) const;

  std::unordered_map<int32_t, std::vector<data::BehaviorCode>> m_BehaviorCountDict;
  std::map<data::BehaviorCode, int32_t> m_BehaviorPenaltyDict;  // change of the rating
};

}  // namespace battle::server

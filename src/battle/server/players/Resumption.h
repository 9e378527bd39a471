#pragma once

#include <functional>

#include "battle/server/players/PlayerChannel.h"
#include "engine/core/Event.h"

namespace net {
struct CheckResumeSessionRequest;
struct EmptyRequest;
}  // namespace net
namespace battle {
class VornPlayzoneSystemServer;
}

namespace battle::server {

class MatchParties;
struct MatchData;

// Answers users who return to a running match: whether they can, and the present state of the
// match.
class Resumption : public engine::Tracked {
 public:
  // Whether the match would take this user.
  std::function<bool(int32_t)> IsExpected;
  // The user has received the present state.
  engine::Event<const Player&> OnResumed;

  Resumption(const MatchData& match, const Roster& roster, const MatchParties& parties,
             engine::Ref<VornPlayzoneSystemServer> zone);

 private:
  void OnCheckResumeSessionRequest(const engine::Shared<net::CheckResumeSessionRequest>& request,
                                   const net::SystemAddress& address);
  std::optional<int32_t> FindByProof(int32_t proof) const;
  void OnUpdateGameStateRequest(const net::EmptyRequest& request, const Player& sender);

  const MatchData& m_Match;
  const Roster& m_Roster;
  const MatchParties& m_Parties;
  engine::Ref<VornPlayzoneSystemServer> m_Zone;
  PlayerChannel m_GamePlay;
};

}  // namespace battle::server

#pragma once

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
class Registration;
struct MatchData;

// Answers users who return to a running match: whether they can, and the present state of the
// match.
class Resumption : public engine::Tracked {
 public:
  // The user has received the present state.
  engine::Event<const Player&> OnResumed;

  Resumption(const MatchData& match, const Roster& roster, const MatchParties& parties,
             const Registration& admission, engine::Ref<VornPlayzoneSystemServer> zone);

 private:
  void OnCheckResumeSessionRequest(const engine::Shared<net::CheckResumeSessionRequest>& request,
                                   const net::SystemAddress& address);
  std::optional<int32_t> FindByProof(int32_t proof) const;
  void OnUpdateGameStateRequest(const net::EmptyRequest& request, const Player& sender);

  const MatchData& m_Match;
  const Roster& m_Roster;
  const MatchParties& m_Parties;
  const Registration& m_Admission;
  engine::Ref<VornPlayzoneSystemServer> m_Zone;
  PlayerChannel m_GamePlay;
};

}  // namespace battle::server

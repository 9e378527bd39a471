#pragma once

#include "battle/server/players/PlayerChannel.h"
#include "engine/core/Event.h"

namespace net {
struct SpectatorRequest;
}  // namespace net

namespace battle::server {

class MatchParties;
struct MatchData;

// Which user watches which player. Observers may watch any player, and dead players only their own
// party. A spectator receives copies of the messages that the watched player receives.
class Spectators : public engine::Tracked {
 public:
  // Somebody has begun to watch this character.
  engine::Event<VornActorCharacter&> OnWatched;

  Spectators(const MatchData& match, const Roster& roster, const MatchParties& parties);

  void StopWatching(int32_t userId);

 private:
  void TellObservers(PlayerChannel::MessageId id, VornActorBase& actor,
                     const PlayerChannel::Record& record);
  void OnSetSpectatorRequest(const net::SpectatorRequest& request, const Player& sender);
  void Introduce(const Player& target, int32_t observerId) const;

  const MatchData& m_Match;
  const Roster& m_Roster;
  const MatchParties& m_Parties;
  PlayerChannel m_GamePlay;
};

}  // namespace battle::server

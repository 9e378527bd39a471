/*
 * Serves a client that comes back in two steps. Before it registers, it can ask whether the match
 * would still take it; that answer changes nothing in the match. Once registered, it asks for the
 * present state and gets its surroundings, the parties, the zone and the counts.
 * Registration::Expects decides the first step, and the registration itself happens between the
 * two.
 */
#include "battle/server/players/Resumption.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/server/match/MatchParties.h"
#include "battle/server/players/HeadlessErrorCode.h"
#include "battle/server/players/Registration.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battle/world/zone/VornPlayzoneSystemServer.h"
#include "data/cache/VornUserCache.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/transport/ZarnUdpRakNetServerModule.h"

namespace battle::server {

using net::MatchTimeState;
using Message = net::Gameplay::MessageId;

Resumption::Resumption(const MatchData& match, const Roster& roster, const MatchParties& parties,
                       const Registration& admission, Ref<VornPlayzoneSystemServer> zone)
    : m_Match(match),
      m_Roster(roster),
      m_Parties(parties),
      m_Admission(admission),
      m_Zone(zone),
      m_GamePlay(roster, net::VornUdpRakNetSystemId::GamePlaySystem) {
  // This handler gets a bare address, because the sender has not registered yet. The other one
  // goes through the channel, which passes the registered player.
  m_GamePlay.Manager().SetCallBack(Message::CheckResumeSessionRequest, this,
                                   &Resumption::OnCheckResumeSessionRequest);
  m_GamePlay.Listen(Message::UpdateGameStateRequest, this, &Resumption::OnUpdateGameStateRequest,
                    PlayerChannel::From::Everybody);
}

// Anybody can send this request, so it must not change anything. It only answers about players
// whose key the sender knows, and a wrong guess ends the connection.
void Resumption::OnCheckResumeSessionRequest(const Shared<net::CheckResumeSessionRequest>& request,
                                             const net::SystemAddress& address) {
  const std::optional<int32_t> userId = FindByProof(request->UId);
  HeadlessErrorCode code = HeadlessErrorCode::NONE;
  // A finished match is reported whatever the proof is. A proof that fits nobody still ends the
  // connection below.
  if (m_Match.TimeState == MatchTimeState::MatchEnd) {
    code = HeadlessErrorCode::MATCH_ENDED;
  } else if (!userId || !m_Admission.Expects(*userId)) {
    code = HeadlessErrorCode::NO_USER_FOUND;
  }
  // The answer goes out before the connection may be closed. A known user who is not expected,
  // such as a dead player, is refused but stays connected.
  m_GamePlay.Manager().SendData(Message::CheckResumeSessionResponse, address,
                                ResponseWith<net::CheckResumeSessionResponse>(code));
  if (!userId) ServerModule().CloseConnection(address);
}

// A proof cannot be turned back into a user id here, so it is computed for each member of the
// player and observer parties until one fits.
std::optional<int32_t> Resumption::FindByProof(int32_t proof) const {
  for (const auto* parties : {&m_Parties.Players(), &m_Parties.Observers()}) {
    for (const auto& [roomId, party] : *parties) {
      for (const int32_t userId : MatchParties::UserIdsOf(*party)) {
        if (net::ProofOfPlace(userId, m_Parties.PlaceKeyOf(userId)) == proof) return userId;
      }
    }
  }
  return std::nullopt;
}

void Resumption::OnUpdateGameStateRequest(const net::EmptyRequest&, const Player& sender) {
  // An observer who watches nobody has no surroundings to send, but still gets the parties and the
  // state below.
  if (const CharacterRef viewpoint = m_Roster.GetViewpoint(sender.UserId)) {
    framework::ZarnFramework::GetSystem<VornMapSystem>()->ActiveCellRequest(*viewpoint,
                                                                            sender.Address);
    m_Zone->RepeatWhetherOutside(*viewpoint);
  }
  m_Parties.SendAllPartyInfoBroadcast(sender.UserId);

  net::UpdateGameStateResponse response;
  // If 40 registered and 12 remain, the client is told 12 in the MatchStart state and 40 in any
  // other.
  response.CurrentPlayer = m_Match.TimeState == MatchTimeState::MatchStart
                               ? m_Match.m_RemainingPlayer
                               : m_Match.m_TotalRegister;
  response.KillAmount = uint8_t(sender.Actor ? sender.Actor->Dynamic().Kill : 0);
  response.ZonePosition = engine::New<net::Position>(m_Zone->GetZonePosition());
  response.ZoneScale = m_Zone->GetZoneScale();
  // The next circle comes from the user cache, while the present zone is read from the zone
  // system.
  response.NextZonePosition = m_Roster.Cache().NextCirclePosition;
  response.NextZoneScale = m_Roster.Cache().NextCircleScale;
  response.StateCurrentTime = m_Zone->GetStateCurrentTime();
  response.StateDuration = m_Zone->GetStateDuration();
  response.ZoneState = m_Zone->GetZoneState();
  response.IsShrinked = m_Zone->GetShrinkState();
  m_GamePlay.Send(Message::UpdateGameStateResponse, sender.UserId, response);
  // Raised last, so that whatever the handlers send follows the state it builds on.
  OnResumed(sender);
}

}  // namespace battle::server

/*
 * Moves State through the search for a match: Idle, FindMatch, MatchFound, MatchStarted. Find and
 * Cancel only send requests; State follows when the lobby's messages reach the handlers that Bind
 * registers. SetFound and SetCanceled are shared by responses and broadcasts, and both release the
 * guard of the find request. A start call passes through OngoingMatch first, so that a match the
 * player is done with does not start again.
 */
#include "social/party/Matchmaking.h"

#include "data/localize/LocalizeSystem.h"
#include "net/protocol/MessageIds.h"
#include "social/party/OngoingMatch.h"
#include "social/party/TeamSize.h"

namespace social {
namespace {

using engine::Shared;
using Ids = net::Room::MessageId;

}  // namespace

void Matchmaking::Bind() {
  net::Room::Manager& room = *m_Link.Room;
  room.SetCallBack(Ids::FindMatchConfirmResponse, this, &Matchmaking::OnConfirmResponse);
  room.SetCallBack(Ids::FindMatchResponse, this, &Matchmaking::OnFindMatchResponse);
  room.SetCallBack(Ids::FindMatchBroadcast, this, &Matchmaking::OnFindMatchBroadcast);
  room.SetCallBack(Ids::StartGameBroadcast, this, &Matchmaking::OnStartGameBroadcast);
  room.SetCallBack(Ids::CancelFindMatchBroadcast, this, &Matchmaking::OnCancelBroadcast);
  room.SetCallBack(Ids::CancelFindMatchResponse, this, &Matchmaking::OnCancelResponse);
}

void Matchmaking::Find() {
  if (State == FindMatchState::FindMatch) return;
  if (const char* key = Objection()) return m_Link.Events.OnError(data::LocalizeSystem::Get(key));
  net::FindMatchRequest request;
  request.GameMode = m_Link.ModeInForce();
  m_Link.Ask(Ids::FindMatchRequest, request);
}

void Matchmaking::Cancel() {
  if (State != FindMatchState::FindMatch) return;
  m_Link.Ask(Ids::CancelRequest, net::CancelFindMatchRequest(m_Link.Party->PartyId));
}

void Matchmaking::OnConfirmResponse(const Shared<net::EmptyResponse>& response) {
  m_Link.Guard.End(Ids::FindMatchRequest);
  if (!response->Success) return m_Link.ReportError(*response);
  State = FindMatchState::FindMatch;
  m_Link.Events.FindMatchConfirmResponseCallback();
}

void Matchmaking::OnFindMatchResponse(const Shared<net::MatchFoundResponse>& response) {
  if (response->Success) return SetFound(response->ReadyTime);
  // The search is closed before the error is raised, so handlers of OnError already find State at
  // Idle and the guard released.
  SetCanceled();
  m_Link.ReportError(*response);
}

void Matchmaking::OnFindMatchBroadcast(const Shared<net::MatchFoundBroadcast>& broadcast) {
  broadcast->success ? SetFound(broadcast->ReadyTime) : SetCanceled();
}

void Matchmaking::OnStartGameBroadcast(const Shared<net::StartGameBroadcast>& broadcast) {
  // Must be asked before Begin, which stores the address. Afterwards, Is would be true for a new
  // match as well.
  const bool isKnown = OngoingMatch::Is(*broadcast);
  if (!OngoingMatch::Begin(*broadcast)) return;
  const FindMatchState before = std::exchange(State, FindMatchState::MatchStarted);
  // A repeated call is silent once the match has started here. If Init has set State back to Idle
  // in the meantime, the same call raises OnMatchStarted again, so that the handlers of the new
  // scene get the address.
  if (before == FindMatchState::MatchStarted && isKnown) return;
  // The start can arrive while State is still FindMatch. Handlers then still see the match found
  // before it starts, with 0 seconds to get ready.
  if (before == FindMatchState::FindMatch) m_Link.Events.OnMatchFound(0);
  m_Link.Events.OnMatchStarted(broadcast->Ip, broadcast->Port, broadcast->VoicePort);
}

void Matchmaking::OnCancelResponse(const Shared<net::CancelFindMatchResponse>& response) {
  m_Link.Guard.End(Ids::CancelRequest);
  response->Success ? SetCanceled() : m_Link.ReportError(*response);
}

void Matchmaking::OnCancelBroadcast(const Shared<net::CancelFindMatchBroadcast>& broadcast) {
  if (broadcast->Success) SetCanceled();
}

const char* Matchmaking::Objection() const {
  const data::VornPartySetupCache& party = *m_Link.Party;
  if (!party.IsInParty()) return nullptr;
  if (!party.IsOwner()) return "HOST_START_GAME";
  // TeamDataList leaves out the player, hence the minus one. Team size 3 gives 4 seats, so 3
  // others pass and a fourth is too many. Without a mode there is 1 seat, and a single other
  // member is already too many.
  const int others = SeatsOf(party.GameMode ? party.GameMode->TeamSize : 0) - 1;
  return party.TeamDataList.Count() > others ? "TOO_MANY_MEMBER" : nullptr;
}

void Matchmaking::SetFound(int32_t readyTime) {
  OngoingMatch::ForgetLast();
  m_Link.Guard.End(Ids::FindMatchRequest);
  // A response and a broadcast can both report a match. The first raises the event, and a late one
  // cannot set a started match back to found.
  if (State == FindMatchState::MatchFound || State == FindMatchState::MatchStarted) return;
  State = FindMatchState::MatchFound;
  m_Link.Events.OnMatchFound(readyTime);
}

void Matchmaking::SetCanceled() {
  m_Link.Guard.End(Ids::FindMatchRequest);
  State = FindMatchState::Idle;
  m_Link.Events.OnFindMatchCanceled();
}

}  // namespace social

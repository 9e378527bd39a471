/*
 * Gives the parts of the party manager their common way to send requests, raise messages and
 * errors, and find the mode in force. Ask opens a guard entry, which the handler of the answer has
 * to end; until then, the same request is dropped.
 */
#include "social/party/PartyLink.h"

#include <utility>

#include "data/cache/VornGameModeLocalCache.h"
#include "online/requests/Requests.h"

namespace social {

void PartyLink::Send(net::ZarnUdpRakNetMessageId id,
                     const net::ZarnIUdpRakNetMessage& record) const {
  if (Room) Room->SendData(id, record, net::LobbyChannel);
}

void PartyLink::Ask(net::ZarnUdpRakNetMessageId id, const net::ZarnIUdpRakNetMessage& record) {
  if (Guard.IsWaiting(id)) return;
  Guard.BeginQuietly(id);
  Send(id, record);
}

void PartyLink::Tell(const std::string& message) {
  Events.OnMessage.IsEmpty() ? Missed.push_back(message) : Events.OnMessage(message);
}

void PartyLink::TellMissed() {
  // The list is emptied before the first handler runs, and the messages are gone afterwards even
  // if nobody listens. Register handlers first.
  for (const std::string& message : std::exchange(Missed, {})) Events.OnMessage(message);
}

void PartyLink::ReportError(const net::EmptyResponse& response) const {
  if (response.ErrorData) Events.OnError(online::ErrorTextOf(response));
}

engine::Shared<net::GameMode> PartyLink::ModeInForce() const {
  return Party->IsInParty() ? Party->GameMode : StoredGameMode();
}

engine::Shared<net::GameMode> PartyLink::StoredGameMode() {
  using framework::ZarnCacheSystem;
  // Cloned so that a change to the party's mode does not alter the stored choice.
  return ZarnCacheSystem::GetCacheLocal<data::VornGameModeLocalCache>()->GetGameMode().Clone();
}

}  // namespace social

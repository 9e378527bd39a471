#include "social/party/PartyLink.h"

#include "data/cache/VornGameModeLocalCache.h"
#include "online/requests/Requests.h"

namespace social {

void PartyLink::Send(net::ZarnUdpRakNetMessageId id,
                     const net::ZarnIUdpRakNetMessage& record) const {
  if (Room) Room->SendData(id, record, net::LobbyChannel);
}

void PartyLink::ReportError(const net::EmptyResponse& response) const {
  if (response.ErrorData) Events.OnError(online::ErrorTextOf(response));
}

engine::Shared<net::GameMode> PartyLink::StoredGameMode() {
  using framework::ZarnCacheSystem;
  return ZarnCacheSystem::GetCacheLocal<data::VornGameModeLocalCache>()->GetGameMode().Clone();
}

}  // namespace social

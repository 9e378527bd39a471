#pragma once

#include "data/cache/VornPartySetupCache.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/base/BaseRecords.h"
#include "online/requests/RequestGuard.h"
#include "social/party/PartyEvents.h"

namespace social {

// What the parts of the party manager share: the way to the lobby, the party and the listeners.
struct PartyLink {
  PartyEvents& Events;
  online::RequestGuard Guard{Events.OnBusy, Events.OnError};
  engine::Ref<net::Room::Manager> Room;
  engine::Ref<data::VornPartySetupCache> Party;

  // Does nothing in a program without the Room system.
  void Send(net::ZarnUdpRakNetMessageId id, const net::ZarnIUdpRakNetMessage& record) const;
  // Raises the text of a refusal, if it came with one.
  void ReportError(const net::EmptyResponse& response) const;
  // A copy of what the player has last chosen to play.
  static engine::Shared<net::GameMode> StoredGameMode();
};

}  // namespace social

#pragma once

#include <string>
#include <vector>

#include "data/cache/VornPartySetupCache.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/base/BaseRecords.h"
#include "online/requests/RequestGuard.h"
#include "social/party/PartyEvents.h"

namespace social {

// Shared by the parts of the party manager: the connection to the lobby, the party and the events.
struct PartyLink {
  PartyEvents& Events;
  online::RequestGuard Guard{Events.OnBusy, Events.OnError};
  engine::Ref<net::Room::Manager> Room;
  engine::Ref<data::VornPartySetupCache> Party;

  // Ignored in a program without the Room system.
  void Send(net::ZarnUdpRakNetMessageId id, const net::ZarnIUdpRakNetMessage& record) const;
  // Sends a request without the busy screen, unless its last answer is still awaited.
  void Ask(net::ZarnUdpRakNetMessageId id, const net::ZarnIUdpRakNetMessage& record);
  // Raises a message that the player must not miss. If no scene listens, it waits for TellMissed.
  void Tell(const std::string& message);
  void TellMissed();
  // Raises the error message of a refusal, if it has one.
  void ReportError(const net::EmptyResponse& response) const;
  // The party's mode, or without a party the player's last choice.
  engine::Shared<net::GameMode> ModeInForce() const;
  // A copy of the player's last choice.
  static engine::Shared<net::GameMode> StoredGameMode();

  std::vector<std::string> Missed;
};

}  // namespace social

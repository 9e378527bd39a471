/*
 * Stores the battle server's address and the player's place key for the connection, and reports
 * the battle channel's latency.
 */
#include "battle/client/BattleLink.h"

#include "engine/core/Application.h"
#include "net/transport/ZarnUdpRakNetConstant.h"

namespace battle::client {
namespace {

struct Place {
  net::PlaceKey Key = 0;
};

}  // namespace

float SecondsOfRoundTrip() {
  const auto connections = ClientModule();
  // A ping of 250 gives 0.25 seconds; without a client module the result is 0.
  return connections ? float(connections->GetPing(net::BattleChannel)) / 1000 : 0;
}

void SetServerAddress(const net::BattleAddress& address, uint16_t port) {
  auto& server = net::ZarnUdpRakNetConstant::NetworkAddress()[net::BattleChannel];
  server.Ip = address.Host;
  server.Port = port;
  engine::Local<Place>().Key = address.Key;
}

net::PlaceKey KeyToPlace() {
  return engine::Local<Place>().Key;
}

}  // namespace battle::client

#pragma once

#include "framework/core/ZarnBaseSystem.h"
#include "net/protocol/map/MoveRecords.h"
#include "net/transport/SystemAddress.h"

namespace battle::server {

// Moves the players' characters as requested, but no faster than they can walk. This service does
// nothing on a client.
class MoveRequests : public framework::ZarnBaseSystem {
 public:
  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;

 private:
  void OnMoveCommandRequest(const engine::Shared<net::MoveCommandRequest>& request,
                            const net::SystemAddress& address);
};

}  // namespace battle::server

#pragma once

#include "framework/core/ZarnBaseSystem.h"
#include "net/protocol/map/MoveRecords.h"
#include "net/transport/SystemAddress.h"

namespace battle::server {

// Lets players steer their characters, no faster than those can walk. A service that does nothing
// on a client.
class MoveRequests : public framework::ZarnBaseSystem {
 public:
  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;

 private:
  void OnMoveCommandRequest(const engine::Shared<net::MoveCommandRequest>& request,
                            const net::SystemAddress& address);
};

}  // namespace battle::server

#pragma once

#include <cstdint>
#include <unordered_map>

#include "engine/math/Vector2.h"
#include "framework/core/ZarnBaseSystem.h"
#include "net/protocol/map/MoveRecords.h"
#include "net/transport/Reliability.h"

namespace net {
class ZarnUdpRakNetBaseServer;
}
namespace battle {
class VornActorCharacter;
class VornMapSystem;
}  // namespace battle

namespace battle::server {

// While a character walks, updates the interest grid and sends its position ten times a second to
// the clients that see it. This service does nothing on a client.
class PositionSync : public framework::ZarnBaseSystem {
 public:
  static constexpr float SyncRate = 0.1F;  // seconds

  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;

 private:
  struct Walker {
    engine::Vector2 Input;
    bool IsServerForceMove = false;
    engine::RoutineHandle Sync;
  };

  void OnActorSteered(int32_t userId, engine::Vector2 direction, bool isServerForceMove);
  engine::Routine DoSyncPosition(int32_t userId);
  void Report(VornActorCharacter& actor, engine::Vector2 direction, bool isServerForceMove,
              net::Reliability reliability);

  engine::Ref<VornMapSystem> m_MapSystem;
  engine::Ref<net::ZarnUdpRakNetBaseServer> m_NavigationServerManager;
  std::unordered_map<int32_t, Walker> m_Walkers;
  net::MoveCommandBroadcast m_MoveCommand;
};

}  // namespace battle::server

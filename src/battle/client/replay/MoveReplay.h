#pragma once

#include "battle/client/replay/Trail.h"
#include "framework/core/ZarnBaseSystem.h"
#include "net/protocol/map/MoveRecords.h"

namespace net {
class ZarnUdpRakNetBaseClient;
}
namespace battle {
class NavigationSystem;
class VornActorCharacter;
class VornMapSystem;
}  // namespace battle

namespace battle::client {

// Tells the battle server where the player steers, and follows what it says of positions: other
// characters walk there, and the own one drifts there or, when it is far off, warps. A service that
// does nothing on the server.
class MoveReplay : public framework::ZarnBaseSystem {
 public:
  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;
  void OnFixedStep() override;

  void OnMoveCommandBroadcast(const engine::Shared<net::MoveCommandBroadcast>& broadcast);

 private:
  void SendDirection(engine::Vector2 direction);
  void Follow(VornActorCharacter& actor, const net::MoveCommandBroadcast& broadcast);
  void Correct(VornActorCharacter& actor, const net::Position& reported);

  engine::Ref<net::ZarnUdpRakNetBaseClient> m_NavigationManager;
  engine::Ref<NavigationSystem> m_Navigation;
  engine::Ref<VornMapSystem> m_MapSystem;
  net::MoveCommandRequest m_MoveRequest;
  Trail m_Trail;
  engine::Vector2 m_LastPosition;
  double m_LastRequestTime = -1000;
};

}  // namespace battle::client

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

// Sends the player's direction to the battle server, and applies the positions that the server
// sends back. Other characters walk to their position. The local character drifts there or, if it
// is far off, warps. This service does nothing on the server.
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
  double m_LenientUntil = 0;  // Until then, large errors are walked off, too.
};

}  // namespace battle::client

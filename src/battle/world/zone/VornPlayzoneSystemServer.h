#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/position/Position.h"

namespace data {
struct WorldMap;
}
namespace net {
class ZarnUdpRakNetBaseServer;
}

namespace battle {

class VornActorCharacter;

// The shrinking safe zone on the battle server. After a delay, each of the map's steps counts down
// and then shrinks the zone. At the end the zone closes. It announces each phase to all clients,
// and damages everybody outside. It needs nothing else in the scene.
class VornPlayzoneSystemServer : public engine::Component {
 public:
  // Gets the centre and the diameter of the circle to which the zone shrinks.
  engine::Callback<engine::Vector3, float> OnStartShirnk;

  // Call it once, when play begins. A map without steps has no zone.
  void StartCountDown(const data::WorldMap& worldMap);

  // For players who reconnect.
  net::Position GetZonePosition() const { return net::Position(m_Current.Center); }
  // The diameter before the present or the next shrinking.
  float GetZoneScale() const { return m_SettledDiameter; }
  float GetStateDuration() const;
  float GetStateCurrentTime() const { return m_CurrentTime; }
  net::PlayZoneState GetZoneState() const { return m_PlayzoneStateTime; }
  bool GetShrinkState() const { return m_HasShrunk; }
  // For a player who has reconnected and for a new spectator, because otherwise only changes are
  // sent.
  void RepeatWhetherOutside(VornActorCharacter& character);

 private:
  struct Circle {
    engine::Vector3 Center;
    float Diameter = 0;
  };
  struct Step {
    float Diameter = 0;
    float CountdownDuration = 0;
    float ShrinkDuration = 0;
    float DamageInterval = 0;
    int32_t Damage = 0;  // damage per tick
  };

  void SetSystem(const data::WorldMap& worldMap);
  engine::Routine RunPhases();
  engine::Routine Wait(float seconds);
  engine::Routine ServerCountdown(float countdownTime);
  void SetNextCircle(float diameter);
  engine::Routine ShrinkOvertime(Circle target, float duration, bool isDisappear);
  void SetCircle(const Circle& circle);
  engine::Routine ZoneDamageUpdate();
  void OnPlayerEnterPlayzone(VornActorCharacter& character);
  void OnPlayerExitPlayzone(VornActorCharacter& character);
  // The dead count as inside, because the zone has no effect on them.
  void TellWhetherOutside(const VornActorCharacter& character, bool isOutside);

  std::vector<Step> m_Steps;
  std::size_t m_CurrentShrinkCount = 0;
  Circle m_Current;
  Circle m_NextCircle;
  float m_SettledDiameter = 0;
  bool m_HasShrunk = false;
  engine::Ref<engine::Object> m_CurrentCircle;
  engine::Ref<net::ZarnUdpRakNetBaseServer> m_PlayzoneManager;
  // In the order in which they left.
  std::vector<engine::Ref<VornActorCharacter>> m_ActorOutsidePlayzone;
  net::PlayZoneState m_PlayzoneStateTime = net::PlayZoneState::CountDown;
  float m_CurrentTime = 0;  // seconds since the phase began
  int32_t m_ZoneDamage = 0;
  float m_ZoneInterval = 0;
};

}  // namespace battle

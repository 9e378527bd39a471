#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "presentation/map/VornLayerZoneDamage.h"

namespace net {
struct ActorOutsidePlayzoneResponse;
struct CountdownBroadcast;
struct ShrinkBroadcast;
struct SpawnNextCircleBroadcast;
struct UpdateCurrentTimePlayzoneBroadcast;
}  // namespace net

namespace presentation {

// Shows the safe zone on the client, with "Prefab/Map/ClientZone". It handles the server's
// messages, animates the circle and informs the screens. The horizontal scale of a circle is its
// diameter in metres.
class VornPlayzoneSystemClient : public engine::Component {
 public:
  engine::Ref<engine::Object> BaseCircle;  // model of the next circle's marker
  engine::Ref<engine::Object> CurrentCircle;
  engine::Ref<engine::Object> NextCircleParent;
  engine::Ref<VornLayerZoneDamage> ZoneDamageLayer;
  float CurrentTime = 0;  // seconds since the animation of the shrinking began
  float MissedTime = 0;   // how long the zone had already been shrinking then

  engine::Event<float> OnCountdown;  // length of the countdown in seconds
  engine::Event<engine::Object&> OnSpawnNextCircle;
  engine::Event<engine::Object&> OnShrinkOvertime;   // raised whenever the current circle has moved
  engine::Event<float> OnShrinkDuration;             // also raised when the zone closes at the end
  engine::Event<float> OnUpdateCurrentTimePlayzone;  // seconds since the server's phase began
  engine::Event<engine::Vector3, float> OnStartShirnk;  // next centre and diameter
  engine::Event<> OnDangerZone;                         // time for the announcer's warning

  void SetCircle(float size, float positionX, float positionZ);
  void OnSpawnNextCircleBroadcast(const engine::Shared<net::SpawnNextCircleBroadcast>& record);
  void OnShrinkBroadcast(const engine::Shared<net::ShrinkBroadcast>& record);
  void Hide();

  void OnStart() override;

  FIELDS(BaseCircle, CurrentCircle, NextCircleParent)

 private:
  void OnCountdownBroadcast(const engine::Shared<net::CountdownBroadcast>& record);
  void OnUpdateCurrentTimePlayzoneBroadcast(
      const engine::Shared<net::UpdateCurrentTimePlayzoneBroadcast>& record);
  void OnActorOutsidePlayzoneResponse(
      const engine::Shared<net::ActorOutsidePlayzoneResponse>& record);
  engine::Routine Shrink(float duration, engine::Vector3 center, float diameter);
  void CatchUp(float serverTime);
  void SetDiameter(engine::Object& circle, float diameter) const;

  engine::Ref<engine::Object> m_NextCircle;
};

}  // namespace presentation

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

// The client's picture of the safe zone, made from "Prefab/Map/ClientZone". It listens to the
// server's records, animates the circle and tells the screens. A circle's horizontal scale is its
// diameter in metres.
class VornPlayzoneSystemClient : public engine::Component {
 public:
  engine::Ref<engine::Object> BaseCircle;  // The model of the next circle's marker.
  engine::Ref<engine::Object> CurrentCircle;
  engine::Ref<engine::Object> NextCircleParent;
  engine::Ref<VornLayerZoneDamage> ZoneDamageLayer;
  float CurrentTime = 0;  // The seconds since the shrinking began.

  engine::Event<float> OnCountdown;  // Gives the countdown's length in seconds.
  engine::Event<engine::Object&> OnSpawnNextCircle;
  engine::Event<engine::Object&> OnShrinkOvertime;  // Raised whenever the current circle has moved.
  engine::Event<float> OnShrinkDuration;            // Also raised for the final collapse.
  engine::Event<float> OnUpdateCurrentTimePlayzone;
  engine::Event<engine::Vector3, float> OnStartShirnk;  // Gives the centre and diameter to come.
  engine::Event<> OnDangerZone;                         // Time for the announcer's warning.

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
  void SetDiameter(engine::Object& circle, float diameter) const;

  engine::Ref<engine::Object> m_NextCircle;
};

}  // namespace presentation

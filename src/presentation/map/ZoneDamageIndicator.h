#pragma once

#include "presentation/map/VornLayerZoneDamage.h"

namespace presentation {

// Drives the zone's overlay from a trigger collider that covers the safe ground.
class ZoneDamageIndicator : public engine::Component {
 public:
  engine::Ref<VornLayerZoneDamage> ZoneDamageLayer;

  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

  FIELDS(ZoneDamageLayer)
};

}  // namespace presentation

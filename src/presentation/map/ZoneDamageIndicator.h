#pragma once

#include "presentation/map/VornLayerZoneDamage.h"

namespace presentation {

// Shows and hides the zone's overlay with a trigger collider that covers the safe area.
class ZoneDamageIndicator : public engine::Component {
 public:
  engine::Ref<VornLayerZoneDamage> ZoneDamageLayer;

  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

  FIELDS(ZoneDamageLayer)
};

}  // namespace presentation

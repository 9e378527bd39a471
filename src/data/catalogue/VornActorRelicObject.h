#pragma once

#include "data/catalogue/VornActorObjects.h"

namespace data {

// A relic. Its ParticleName is the effect that marks whoever carries it.
class VornActorRelicObject : public VornActorItemObject {
 public:
  FIELDS(BASE(VornActorItemObject))
};

}  // namespace data

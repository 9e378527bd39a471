#pragma once

#include "framework/actor/ZarnActorCacheBone.h"

namespace presentation {

// The sockets of a body, and all joints of its skeleton by name.
class VornActorCacheBone : public framework::ZarnActorCacheBone {
 public:
  std::vector<engine::Ref<engine::Object>> BaseBone;
  FIELDS(BASE(ZarnActorCacheBone), BaseBone)
};

}  // namespace presentation

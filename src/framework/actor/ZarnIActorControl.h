#pragma once

#include <cstdint>
#include <string_view>

#include "engine/core/Object.h"

namespace framework {

// A driver of an actor's animation that is supplied from outside.
class ZarnIActorControl {
 public:
  virtual ~ZarnIActorControl() = default;

  virtual void Initialize() = 0;
  virtual void Terminate() = 0;
  virtual void SetObject(engine::Ref<engine::Object> object) = 0;
  virtual void SetAnimationTableData(uint32_t baseId) = 0;
  virtual void SetSampleAnimation(uint32_t state) = 0;
  virtual void PlayToAnimation(uint32_t state) = 0;
  virtual void PlayAnimation(std::string_view state) = 0;
};

}  // namespace framework

#pragma once

#include "engine/core/Event.h"
#include "framework/core/ZarnSingleton.h"

namespace framework {

// Counts pictures: tells its listeners once a second how many there were.
class FPS : public ZarnSingleton<FPS> {
 public:
  engine::Event<int32_t> OnFpsUpdate;

  // To be called by whoever stops listening: the last one ends the counting.
  void Clear();
  void OnUpdate() override;

 private:
  int32_t m_FrameCount = 0;
  double m_DeltaTime = 0;
};

}  // namespace framework

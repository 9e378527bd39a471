#pragma once

#include "engine/core/Event.h"
#include "framework/core/ZarnSingleton.h"

namespace framework {

// Counts frames and reports the frame rate to its listeners once a second.
class FPS : public ZarnSingleton<FPS> {
 public:
  engine::Event<int32_t> OnFpsUpdate;

  // Call this after removing a listener. It destroys the counter when no listener remains.
  void Clear();
  void OnUpdate() override;

 private:
  int32_t m_FrameCount = 0;
  double m_DeltaTime = 0;
};

}  // namespace framework

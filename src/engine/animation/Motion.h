#pragma once

#include <vector>

#include "engine/animation/TweenRunner.h"
#include "engine/core/Component.h"

namespace engine {

// A component that moves by itself from frame to frame while it is enabled.
class MovingComponent : public Component {
 public:
  void OnEnable() override;

 protected:
  friend class Motion;

  // No time has passed yet in the frame that enables it.
  virtual void Advance(float seconds) = 0;
  // Timelines have the last word over what animators and tweens do.
  virtual bool IsTimeline() const { return false; }

 private:
  bool m_IsListed = false;
  int64_t m_EnabledIn = 0;  // the frame
};

// All that moves in the Animation phase of the current application, always in the same order.
class Motion {
 public:
  Motion();
  static Motion& Current();

  TweenRunner Tweens;

 private:
  friend class MovingComponent;
  using Movers = std::vector<Ref<MovingComponent>>;
  void Advance(Movers& movers);

  Movers m_Animators;
  Movers m_Timelines;
};

}  // namespace engine

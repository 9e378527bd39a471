#pragma once

#include <vector>

#include "engine/animation/TweenRunner.h"
#include "engine/core/Component.h"

namespace engine {

// A component that changes its object from frame to frame while it is enabled.
class MovingComponent : public Component {
 public:
  void OnEnable() override;

 protected:
  friend class Motion;

  // Not called in the frame that has enabled the component.
  virtual void Advance(float seconds) = 0;
  // Timelines are updated last, so they override animators and tweens.
  virtual bool IsTimeline() const { return false; }

 private:
  bool m_IsListed = false;
  int64_t m_EnabledIn = 0;  // frame in which it was enabled
};

// All moving components of the current application. They are updated in the Animation phase, always
// in the same order.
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

#pragma once

#include <memory>
#include <vector>

#include "engine/animation/AnimatedMember.h"
#include "engine/animation/AnimationClip.h"

namespace engine {

// Everything that clips animate on an object and its children, such as bones, pictures and panels.
// For each frame, a pose starts from the resting values, which are those from before the first
// clip. Then one clip after the other is applied, and the result is shown.
class Rig {
 public:
  explicit Rig(Object& root) : m_Root(&root) {}

  void Rest();
  void Lay(const Shared<AnimationClip>& clip, float time);
  void Show();

  // Fades from the present pose to the following ones.
  void BlendFromHere(float seconds);
  void PassBlend(double seconds) { m_BlendPassed += float(seconds); }
  bool IsBlending() const { return m_BlendPassed < m_BlendSeconds; }

 private:
  struct Target {
    AnimatedMember Member;
    AnimatedMember::Numbers Resting{}, Pose{};
    Quaternion BeforeRotation;
    AnimatedMember::Numbers Before{};
    // For values that do not consist of numbers.
    std::shared_ptr<void> RestingValue;
    const void* Wanted = nullptr;
    const void* Shown = nullptr;
  };
  struct Link {
    const ClipCurve* Curve;
    std::size_t Target;
    int Part;
    std::vector<std::shared_ptr<void>> Values;  // keys that do not consist of numbers
  };
  struct BoundClip {
    Shared<AnimationClip> Clip;
    std::vector<Link> Links;
  };

  const std::vector<Link>& LinksOf(const Shared<AnimationClip>& clip);
  void Bind(const ClipCurve& curve, const AnimationClip& clip, std::vector<Link>& links);

  Ref<Object> m_Root;
  std::vector<Target> m_Targets;
  std::vector<BoundClip> m_Clips;
  float m_BlendSeconds = 0;
  float m_BlendPassed = 0;
};

}  // namespace engine

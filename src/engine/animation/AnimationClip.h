#pragma once

#include <cmath>
#include <string>
#include <vector>

#include "engine/animation/ClipCurve.h"
#include "engine/animation/ClipEvent.h"
#include "engine/content/Asset.h"

namespace engine {

// Moves an object and its children for some time, and calls functions on the way. A clip can also
// have only a length and events:
//   <AnimationClip Length="0.8" IsLoop="true" Events="0.1: PlayAudio(Step); 0.5: PlayAudio(Step)">
//     <Curves>
//       <Curve On="Hips/LeftLeg" Member="rotation.x" Keys="0: 40; 0.4: -35; 0.8: 40"/>
//     </Curves>
//   </AnimationClip>
class AnimationClip : public Asset {
 public:
  float Length = 0;  // seconds; by default up to the last key or event
  bool IsLoop = false;
  std::string Events;
  std::vector<ClipCurve> Curves;
  FIELDS(Length, IsLoop, Events, Curves)

  void OnLoaded() override;

  const std::vector<ClipEvent>& EventList() const { return m_Events; }

 private:
  std::vector<ClipEvent> m_Events;
};

}  // namespace engine

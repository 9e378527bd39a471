#pragma once

#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorParameter.h"

namespace engine {

class Animator;

// Code that runs when an animator enters a state. Each animator has a copy of its own.
class StateBehaviour : public Tracked {
 public:
  virtual void OnEnter(Animator& animator) {}
};

// What an animator does for a while: it plays a clip.
struct AnimatorState {
  std::string Name;
  Shared<AnimationClip> Clip;
  float Speed = 1;
  std::string SpeedBy;  // a parameter to multiply the speed with
  std::vector<Shared<StateBehaviour>> Behaviours;
  FIELDS(Name, Clip, Speed, SpeedBy, Behaviours)

  int SpeedParameter = -1;
};

// The way from one state to another.
struct AnimatorTransition {
  std::string From = "*";  // "Idle", "Walk, Run", or any
  std::string To;
  // "running, !dead, speed above 0.5, state = 2": all must hold. Alternatives stand on both sides
  // of an "or". Triggers are used up.
  std::string When;
  // The share of the clip that must be over first. Not given: the whole clip where there is no
  // condition, else nothing.
  float At = -1;
  float Blend = 0.1f;  // seconds
  FIELDS(From, To, When, At, Blend)

  int FromState = -1;  // any
  int ToState = -1;
  std::vector<AnimatorCondition> Conditions;
  bool UsesTrigger = false;
};

// States of which one is current, the first one at the start. Of several open ways the first is
// taken.
struct AnimatorLayer {
  std::vector<AnimatorState> States;
  std::vector<AnimatorTransition> Transitions;
  FIELDS(States, Transitions)

  int FindState(std::string_view name) const;  // -1: none
};

// When which clips play, as parameters tell:
//
//   <AnimatorController Parameters="bool running, trigger attack, float attackspeed = 1">
//     <States>
//       <Idle Name="Idle" Clip="Animation/Hero/Idle"/>
//       ...
//     </States>
//     <Transitions>
//       <Way From="Idle" To="Run" When="running"/>
//       <Way From="Run" To="Idle" When="!running"/>
//       <Way To="Attack" When="attack"/>
//       <Way From="Attack" To="Idle"/>
//     </Transitions>
//   </AnimatorController>
//
// Further layers lie over the first: their clips have the last word over what they move.
class AnimatorController : public Asset, public AnimatorLayer {
 public:
  std::string Parameters;
  std::vector<AnimatorLayer> Layers;
  FIELDS(Parameters, BASE(AnimatorLayer), Layers)

  void OnLoaded() override;

  const std::vector<AnimatorParameter>& ParameterList() const { return m_Parameters; }
  int FindParameter(int32_t hash) const;  // -1: none
  std::size_t LayerCount() const { return Layers.size() + 1; }
  const AnimatorLayer& Layer(std::size_t index) const {
    return index == 0 ? *this : Layers.at(index - 1);
  }

 private:
  void Prepare(AnimatorLayer& layer);
  // False where a state or condition is wrong.
  bool Complete(const AnimatorLayer& layer, AnimatorTransition& way) const;

  std::vector<AnimatorParameter> m_Parameters;
};

}  // namespace engine

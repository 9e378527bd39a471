#pragma once

#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorParameter.h"

namespace engine {

class Animator;

// Code that runs when an animator enters a state. Each animator has its own copy.
class StateBehaviour : public Tracked {
 public:
  virtual void OnEnter(Animator& animator) {}
};

// A state of an animator, which plays a clip.
struct AnimatorState {
  std::string Name;
  Shared<AnimationClip> Clip;
  float Speed = 1;
  std::string SpeedBy;  // parameter by which the speed is multiplied
  std::vector<Shared<StateBehaviour>> Behaviours;
  FIELDS(Name, Clip, Speed, SpeedBy, Behaviours)

  int SpeedParameter = -1;
};

// A transition from one state to another.
struct AnimatorTransition {
  std::string From = "*";  // "Idle", "Walk, Run", or * for every state
  std::string To;
  // For example "running, !dead, speed above 0.5, state = 2". All parts must be true. Alternatives
  // are separated by "or". A trigger is reset when it is used.
  std::string When;
  // The share of the clip that must have played before. By default that is the whole clip without a
  // condition, and nothing with one.
  float At = -1;
  float Blend = 0.1f;  // seconds
  FIELDS(From, To, When, At, Blend)

  int FromState = -1;  // -1: every state
  int ToState = -1;
  std::vector<AnimatorCondition> Conditions;
  bool UsesTrigger = false;
};

// A set of states, one of which is active. It starts with the first one. If several transitions are
// open, the first one is taken.
struct AnimatorLayer {
  std::vector<AnimatorState> States;
  std::vector<AnimatorTransition> Transitions;
  FIELDS(States, Transitions)

  int FindState(std::string_view name) const;  // -1: none
};

// Decides which clips play, depending on parameters:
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
// Further layers are applied after the first one. Their clips override what they animate.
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
  // False if a state or a condition is invalid.
  bool Complete(const AnimatorLayer& layer, AnimatorTransition& way) const;

  std::vector<AnimatorParameter> m_Parameters;
};

}  // namespace engine

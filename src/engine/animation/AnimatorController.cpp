#include "engine/animation/AnimatorController.h"

#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(StateBehaviour, "Engine.StateBehaviour");
REGISTER_RECORD(AnimatorState);
REGISTER_RECORD(AnimatorTransition);
REGISTER_RECORD(AnimatorLayer);
REGISTER_CLASS(AnimatorController, "Engine.AnimatorController");

int AnimatorLayer::FindState(std::string_view name) const {
  for (std::size_t i = 0; i < States.size(); ++i) {
    if (States[i].Name == name) return int(i);
  }
  return -1;
}

int AnimatorController::FindParameter(int32_t hash) const {
  for (std::size_t i = 0; i < m_Parameters.size(); ++i) {
    if (m_Parameters[i].Hash == hash) return int(i);
  }
  return -1;
}

void AnimatorController::OnLoaded() {
  m_Parameters = ParseAnimatorParameters(Parameters, Path());
  Prepare(*this);
  for (AnimatorLayer& layer : Layers) Prepare(layer);
}

void AnimatorController::Prepare(AnimatorLayer& layer) {
  for (AnimatorState& state : layer.States) {
    std::erase(state.Behaviours, nullptr);  // what the file got wrong
    if (state.SpeedBy.empty()) continue;
    state.SpeedParameter = FindParameter(AnimatorKey(state.SpeedBy).Hash);
    if (state.SpeedParameter < 0) {
      LogError(Path() + ": there is no parameter \"" + state.SpeedBy + "\"");
    }
  }
  std::vector<AnimatorTransition> sound;
  for (AnimatorTransition& way : layer.Transitions) {
    const bool isFromAny = way.From == "*";
    way.FromState = isFromAny ? -1 : layer.FindState(way.From);
    way.ToState = layer.FindState(way.To);
    way.Conditions = ParseAnimatorConditions(way.When, m_Parameters, Path());
    if (way.At < 0) way.At = way.Conditions.empty() ? 1 : 0;
    bool isSound = way.ToState >= 0 && (isFromAny ? !way.Conditions.empty() : way.FromState >= 0);
    for (const AnimatorCondition& condition : way.Conditions) {
      isSound = isSound && condition.Parameter >= 0;
      if (!isSound) break;
      const AnimatorParameter& parameter = m_Parameters[condition.Parameter];
      way.UsesTrigger |= parameter.Kind == AnimatorParameterKind::Trigger;
    }
    if (isSound) {
      sound.push_back(way);
    } else {
      LogError(Path() + ": the way from " + way.From + " to " + way.To + " is left out");
    }
  }
  layer.Transitions = std::move(sound);
}

}  // namespace engine

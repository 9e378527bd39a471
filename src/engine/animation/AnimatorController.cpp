/*
 * Turns the text fields of a loaded animator controller into indices and condition lists. OnLoaded
 * parses the parameters first, because preparing a layer looks them up by hash and by name.
 * Prepare then treats the controller's own layer and the further ones alike, and hands each
 * combination of start state and alternative to Complete, which resolves or rejects it.
 */
#include "engine/animation/AnimatorController.h"

#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"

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
    std::erase(state.Behaviours, nullptr);  // entries with errors in the file
    if (state.SpeedBy.empty()) continue;
    state.SpeedParameter = FindParameter(AnimatorKey(state.SpeedBy).Hash);
    // The index stays -1 both for an unknown name and for a state without SpeedBy.
    if (state.SpeedParameter < 0) {
      LogError(Path() + ": there is no parameter \"" + state.SpeedBy + "\"");
    }
  }
  // Creates one transition for each pair of a start state and an alternative.
  std::vector<AnimatorTransition> ways;
  // From "Walk, Run" with When "a or b" gives Walk/a, Walk/b, Run/a, Run/b, in this order. They
  // are collected in a separate list, because the loop still reads the old one.
  for (const AnimatorTransition& written : layer.Transitions) {
    for (std::string_view from : Split(written.From, ",")) {
      for (std::string_view when : Split(written.When, " or ")) {
        AnimatorTransition way = written;
        way.From = Trim(from);
        way.When = Trim(when);
        if (Complete(layer, way)) {
          ways.push_back(std::move(way));
        } else {
          LogError(Path() + ": the way from " + way.From + " to " + way.To + " is left out");
        }
      }
    }
  }
  layer.Transitions = std::move(ways);
}

bool AnimatorController::Complete(const AnimatorLayer& layer, AnimatorTransition& way) const {
  way.FromState = way.From == "*" ? -1 : layer.FindState(way.From);
  way.ToState = layer.FindState(way.To);
  way.Conditions = ParseAnimatorConditions(way.When, m_Parameters, Path());
  // A negative At means that none was given.
  if (way.At < 0) way.At = way.Conditions.empty() ? 1 : 0;
  for (const AnimatorCondition& condition : way.Conditions) {
    if (condition.Parameter < 0) return false;
    const AnimatorParameter& parameter = m_Parameters[condition.Parameter];
    way.UsesTrigger |= parameter.Kind == AnimatorParameterKind::Trigger;
  }
  if (way.ToState < 0) return false;
  // An unknown start state also has the index -1, which would otherwise pass for "*". A way from
  // "*" needs a condition, or it would be open all the time.
  return way.From == "*" ? !way.Conditions.empty() : way.FromState >= 0;
}

}  // namespace engine

/*
 * Runs the state machine of a monster and hands out the behaviours that define it. UpdateState
 * performs the actions before the transitions, so decisions see what the actions have just
 * changed. Loaded behaviours are cached by full path, which keeps the server's and the client's
 * version of one name apart.
 */
#include "battle/actors/monsters/MonsterBehaviour.h"

#include "battle/actors/VornActorMonster.h"
#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {

REGISTER_CLASS(Action, "Zarn.Vorn.MonsterAI.Action");
REGISTER_CLASS(Decision, "Zarn.Vorn.MonsterAI.Decision");
REGISTER_RECORD(Transition);
REGISTER_CLASS(AIState, "Zarn.Vorn.MonsterAI.AIState");
REGISTER_CLASS(MonsterBehaviour, "Zarn.Vorn.MonsterAI.MonsterBehaviour");

namespace {

struct LoadedBehaviours {
  std::unordered_map<std::string, Shared<MonsterBehaviour>> ByPath;
};

}  // namespace

void AIState::UpdateState(VornActorMonster& monster) {
  // A skill can kill its own user, who may then be back in the pool already.
  const auto isGone = [&] { return monster.GetIsDead() || !monster.IsActiveInScene(); };
  for (const Shared<Action>& action : actions) {
    action->Act(monster);
    // Checked after each action, so that neither the remaining actions nor the transitions touch a
    // monster that is gone.
    if (isGone()) return;
  }
  for (const Transition& transition : transitions) {
    const Shared<AIState>& next =
        transition.decision->Decide(monster) ? transition.trueState : transition.falseState;
    // The loop goes on after a change of state, so the later decisions still run, along with their
    // side effects.
    if (next) monster.TransitionToState(next);
  }
}

MonsterBehaviour::~MonsterBehaviour() {
  // States that refer to each other would never be freed.
  for (const Shared<AIState>& state : States) {
    // Clearing the transitions breaks the cycles of shared references. This reaches only the
    // states listed in States, so a state that is part of a cycle must be listed there.
    if (state) state->transitions.clear();
  }
}

Shared<MonsterBehaviour> GetMonsterBehaviour(const std::string& behaviourName) {
  return GetMonsterBehaviour(behaviourName, framework::AppliesRules());
}

Shared<MonsterBehaviour> GetMonsterBehaviour(const std::string& behaviourName, bool isServerSet) {
  const std::string folder =
      std::string("ScriptableObject/MonsterAI/Behavior/") + (isServerSet ? "Server/" : "Client/");
  Shared<MonsterBehaviour>& behaviour =
      engine::Local<LoadedBehaviours>().ByPath[folder + behaviourName];
  if (!behaviour) {
    engine::Assets& assets = engine::Assets::Current();
    const bool isKnown = !behaviourName.empty() && assets.Exists(folder + behaviourName);
    // The fallback is stored under the requested name, so an unknown name is looked up only once.
    // If loading gives nothing, the entry stays empty and the next call tries again.
    behaviour = assets.Load<MonsterBehaviour>(folder + (isKnown ? behaviourName : "Passive"));
  }
  return behaviour;
}

}  // namespace battle

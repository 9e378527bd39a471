#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace battle {

class VornActorMonster;
class AIState;

// What a monster does in each frame of a state. All monsters share the asset, so it must keep no
// state of its own: VornActorMonster holds that.
class Action : public engine::Asset {
 public:
  virtual void Act(VornActorMonster& monster) = 0;
};

class Decision : public engine::Asset {
 public:
  virtual bool Decide(VornActorMonster& monster) = 0;
};

// Leads to trueState or falseState, as the decision says. If that one is missing, the monster keeps
// its state, and so it does for the behaviour's remain state.
struct Transition {
  engine::Shared<Decision> decision;
  engine::Shared<AIState> trueState;
  engine::Shared<AIState> falseState;
  FIELDS(decision, trueState, falseState)
};

class AIState : public engine::Asset {
 public:
  std::vector<engine::Shared<Action>> actions;
  std::vector<Transition> transitions;
  FIELDS(actions, transitions)

  // Runs all actions, then all transitions. If several transitions name a state, the last one wins.
  void UpdateState(VornActorMonster& monster);
};

// The state machine that controls a monster.
class MonsterBehaviour : public engine::Asset {
 public:
  engine::Shared<AIState> DefaultState;
  engine::Shared<AIState> remainState;
  std::vector<engine::Shared<AIState>> States;  // all states, in the order of the file
  FIELDS(DefaultState, remainState, States)

  ~MonsterBehaviour() override;
};

// Finds a behaviour by name. The server has its own set, which makes decisions; the client's set
// only walks to the positions that it receives. An unknown name gives "Passive".
engine::Shared<MonsterBehaviour> GetMonsterBehaviour(const std::string& behaviourName);
// Offline, monsters that should fight use the server's set.
engine::Shared<MonsterBehaviour> GetMonsterBehaviour(const std::string& behaviourName,
                                                     bool isServerSet);

}  // namespace battle

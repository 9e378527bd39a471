#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace battle {

class VornActorMonster;
class AIState;

// What a monster does each frame while it is in a state. All monsters share the asset, so whatever
// differs between them is kept by the monster.
class Action : public engine::Asset {
 public:
  virtual void Act(VornActorMonster& monster) = 0;
};

class Decision : public engine::Asset {
 public:
  virtual bool Decide(VornActorMonster& monster) = 0;
};

// A state that is left out keeps the monster where it is, as the behaviour's remain state does.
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

  // Runs all actions, then all transitions; the last one that names a state wins.
  void UpdateState(VornActorMonster& monster);
};

// A monster's mind: a small state machine.
class MonsterBehaviour : public engine::Asset {
 public:
  engine::Shared<AIState> DefaultState;
  engine::Shared<AIState> remainState;
  std::vector<engine::Shared<AIState>> States;  // All its states, as its file lists them.
  FIELDS(DefaultState, remainState, States)

  ~MonsterBehaviour() override;
};

// The behaviour of that name from the set of this process's role: the server's set thinks, the
// client's walks where it is told. "Passive" stands in for an unknown name.
engine::Shared<MonsterBehaviour> GetMonsterBehaviour(const std::string& behaviourName);
// Offline, monsters that are to fight take the server's set.
engine::Shared<MonsterBehaviour> GetMonsterBehaviour(const std::string& behaviourName,
                                                     bool isServerSet);

}  // namespace battle

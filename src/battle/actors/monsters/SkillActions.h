#pragma once

#include "battle/actors/BattleTypes.h"
#include "battle/actors/monsters/MonsterBehaviour.h"
#include "data/tables/CharacterTables.h"

// The actions by which a monster chooses a skill and uses it.
namespace battle {

// The direction that a skill command needs to hit the target: for a circle that is thrown, as a
// share of the skill's reach.
Vector3 AimAt(const VornActorBase& caster, const VornActorBase& target, const data::Skill& skill,
              const data::SkillLevel& level);

// Selects the first skill of a state's list that the monster could use now.
class SkillSelectAction : public Action {
 public:
  data::CharacterMonsterState TargetState = {};
  FIELDS(TargetState)

  void Act(VornActorMonster& monster) override;
};

// Uses the selected skill, or walks until the target is within its reach.
class AttackAction : public Action {
 public:
  void Act(VornActorMonster& monster) override;
};

}  // namespace battle

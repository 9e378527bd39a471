#pragma once

#include "battle/actors/BattleTypes.h"
#include "battle/actors/monsters/MonsterBehaviour.h"
#include "data/tables/CharacterTables.h"

// The actions that choose a monster's skill and use it.
namespace battle {

// The direction that a skill command needs in order to hit the target. For a thrown circle, its
// length is the share of the skill's reach.
Vector3 AimAt(const VornActorBase& caster, const VornActorBase& target, const data::Skill& skill,
              const data::SkillLevel& level);

// Selects the first skill in the state's list that the monster can use now.
class SkillSelectAction : public Action {
 public:
  data::CharacterMonsterState TargetState = {};
  FIELDS(TargetState)

  void Act(VornActorMonster& monster) override;
};

// Uses the selected skill, or walks towards the target until it is in reach.
class AttackAction : public Action {
 public:
  void Act(VornActorMonster& monster) override;
};

}  // namespace battle

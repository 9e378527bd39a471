#pragma once

#include "battle/actors/BattleTypes.h"
#include "engine/core/Callback.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/List.h"

namespace engine {
class Object;
}

namespace battle {

// The operations of CombatSystem that concern only the player of this device. The client's aiming
// fills them in, with operations of the same names; on a server they do nothing.
struct PlayerCombat {
  // Gestures on a skill button. An index counts from 0, and a pull has -1 to 1 on each axis.
  // Index, combo step, whether the button repeats its own press for its next step, pull.
  engine::Callback<int, int, bool, engine::Vector2> OnSkillStart;
  engine::Callback<int, int, engine::Vector2> OnSkillDrag;  // index, combo step, pull
  // Index, combo step, and the caster; none is the local character.
  engine::Callback<int, int, CharacterRef> OnSkillUse;
  engine::Callback<int> OnSkillCancel;
  engine::Callback<bool> OnSkillEnterCancel;  // whether the finger is over the cancel area

  // The aim.
  engine::Callback<> InterruptAim;             // cancels it
  engine::Callback<> OnCancelCurrentAimSkill;  // makes the screen let go of its button
  engine::Callback<> ResetAimSkill;
  // Whether the area indicator is shown, and whether the aim's markers go.
  engine::Callback<bool, bool> SetActiveCombatSystemUI;

  // Targets.
  engine::Callback<int32_t, Ref<engine::Object>> SetTargetIndicator;  // a player's id and new body
  engine::Callback<> ClearCachedTargetting;                           // removes the aim's markers
  engine::Callback<ActorRef> CheckUnTargetOnTargetWarp;

  // What the buttons show. They follow the local character, or the one that an observer watches;
  // other actors are ignored.
  // Sequence, combo step, skill id, cooldown and interval of a use that counts.
  engine::Callback<int, int, int32_t, float, float> UpdateCombatControllerAfterUseSkill;
  // Actor id, and the state of each button; none asks the character's own skills.
  engine::Callback<int32_t, engine::List<Shared<net::CurrentDataUseSkill>>>
      UpdateCombatControllerFromDataUseSkill;
  engine::Callback<ActorRef, int32_t, float> UpdateCombatControllerSkillCooldown;  // skill, seconds
  engine::Callback<int32_t, bool, float> UpdateChargeGauge;  // actor id, is shown, 0 to 1
  engine::Callback<int32_t> ResetAllSkillButton;             // actor id
};

}  // namespace battle

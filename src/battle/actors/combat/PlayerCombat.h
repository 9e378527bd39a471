#pragma once

#include "battle/actors/BattleTypes.h"
#include "engine/core/Callback.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/List.h"

namespace battle {

// The operations of CombatSystem that only concern the local player. On a client, the aiming code
// sets them to its own operations of the same names. On a server, they do nothing.
struct PlayerCombat {
  // The gestures on a skill button. The arguments are the button's index from 0, the combo step,
  // whether the button repeats the press by itself for the next step, and how far it is dragged,
  // from -1 to 1 on each axis.
  engine::Callback<int, int, bool, engine::Vector2> OnSkillStart;
  engine::Callback<int, int, engine::Vector2> OnSkillDrag;  // index, combo step, drag
  // Gets the index, the combo step and the caster. None stands for the local character.
  engine::Callback<int, int, CharacterRef> OnSkillUse;
  engine::Callback<int> OnSkillCancel;
  engine::Callback<bool> OnSkillEnterCancel;  // whether the finger is over the cancel area

  // These concern the current aim.
  engine::Callback<> InterruptAim;             // cancels the aim
  engine::Callback<> OnCancelCurrentAimSkill;  // makes the screen release the button
  engine::Callback<> ResetAimSkill;
  // Gets whether to show the area indicator, and whether to remove the markers.
  engine::Callback<bool, bool> SetActiveCombatSystemUI;

  // These concern targets.
  engine::Callback<> ClearCachedTargetting;  // removes the markers
  engine::Callback<ActorRef> CheckUnTargetOnTargetWarp;

  // What the buttons show. They follow the local character, or the one that an observer watches;
  // other actors are ignored.
  engine::Callback<const net::SkillCommandBroadcast&> UpdateCombatControllerAfterUseSkill;
  // Gets the id of the actor and the state of each button. Without a list, the data of the
  // character's own skills are used.
  engine::Callback<int32_t, engine::List<Shared<net::CurrentDataUseSkill>>>
      UpdateCombatControllerFromDataUseSkill;
  engine::Callback<int32_t, bool, float> UpdateChargeGauge;  // actor id, is shown, 0 to 1
  engine::Callback<int32_t> ResetAllSkillButton;             // actor id
};

}  // namespace battle

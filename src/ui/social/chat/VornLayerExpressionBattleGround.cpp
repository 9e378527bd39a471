/*
 * Lets an emote through to the base class only if the local character exists, is ready and is not
 * incapacitated.
 */
#include "ui/social/chat/VornLayerExpressionBattleGround.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(VornLayerExpressionBattleGround,
               "Zarn.Vorn.Layer.BattleGround.VornLayerExpressionBattleGround");

void VornLayerExpressionBattleGround::OnSelectEmote(int32_t id) {
  const battle::CharacterRef self = battle::LocalCharacter();
  // Checked before readiness, so that a downed player is told why; otherwise the choice is dropped
  // silently.
  if (self && self->GetIsIncapacitated()) return Toast("YOU_DOWN");
  if (self && self->IsReady()) VornLayerExpression::OnSelectEmote(id);
}

}  // namespace ui

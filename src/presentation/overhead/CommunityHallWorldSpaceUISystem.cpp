/*
 * Adds the user's state to the name plate that the base system creates and places. The base calls
 * SetCharacterUI for each visible avatar in every frame, so a changed state appears without a
 * notification.
 */
#include "presentation/overhead/CommunityHallWorldSpaceUISystem.h"

#include "battle/actors/VornActorCharacter.h"
#include "engine/reflect/Describe.h"
#include "presentation/overhead/panels/VornActorCharacterStatusCommunityHallUI.h"

namespace presentation {

REGISTER_CLASS(CommunityHallWorldSpaceUISystem,
               "Zarn.Vorn.Common.WorldSpaceUI.CommunityHallWorldSpaceUISystem");

VornBaseStatusUI& CommunityHallWorldSpaceUISystem::SetCharacterUI(net::eActorType type,
                                                                  battle::VornActorBase& actor) {
  VornBaseStatusUI& panel = WorldSpaceUISystem::SetCharacterUI(type, actor);
  // AsCharacter needs no check, because the base's update passes only characters.
  const auto& detail = actor.AsCharacter()->UserDetail;
  // The details may be absent; the plate then keeps its state.
  if (detail && detail->Data) {
    dynamic_cast<VornActorCharacterStatusCommunityHallUI&>(panel).UpdateState(
        detail->Data->UserState);
  }
  return panel;
}

}  // namespace presentation

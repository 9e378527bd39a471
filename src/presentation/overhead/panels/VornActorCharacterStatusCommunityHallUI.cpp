/*
 * Fills an avatar's name plate from the user's details, or leaves name and state empty when there
 * are none.
 */
#include "presentation/overhead/panels/VornActorCharacterStatusCommunityHallUI.h"

#include "battle/actors/VornActorCharacter.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(VornActorCharacterStatusCommunityHallUI,
               "Zarn.Vorn.Actor.VornActorCharacterStatusCommunityHallUI");

void VornActorCharacterStatusCommunityHallUI::SetupStatusUI() {
  VornBaseStatusUI::SetupStatusUI();
  // The base call sets the height from the body, so the factor must come after it: 2.0 becomes
  // 2.2.
  m_ActorHeight *= CharacterHeadRoom;
  const auto& detail = m_Actor->AsCharacter()->UserDetail;
  const bool isKnown = detail && detail->Data;
  SetName(isKnown ? detail->Data->UserName : "");
  UpdateState(isKnown ? detail->Data->UserState : 0);
}

void VornActorCharacterStatusCommunityHallUI::Clear() {
  m_ActorState->Clear();
  VornBaseStatusUI::Clear();
}

}  // namespace presentation

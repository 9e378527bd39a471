/*
 * Reads the class from the local avatar's appearance, which can differ from the selected
 * Wardrobe::ClassId.
 */
#include "ui/wardrobe/Wardrobe.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"

namespace ui {

int32_t LoadoutClass() {
  const auto own = battle::LocalCharacter();
  return own ? own->UserDetail->UserAppearance->LoadoutClassId : 0;
}

}  // namespace ui

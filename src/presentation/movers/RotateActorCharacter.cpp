/*
 * Registers the class; its one override stands in the header.
 */
#include "presentation/movers/RotateActorCharacter.h"

#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(RotateActorCharacter, "Zarn.Vorn.Actor.RotateActorCharacter");

}  // namespace presentation

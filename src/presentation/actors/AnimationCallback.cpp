/*
 * Registers the class under the name that reflection uses for it.
 */
#include "presentation/actors/AnimationCallback.h"

#include "engine/reflect/Describe.h"

REGISTER_CLASS(presentation::AnimationCallback, "Zarn.Vorn.Actor.AnimationCallback");

/*
 * Registers the bone cache for reflection under its full class name.
 */
#include "presentation/actors/parts/VornActorCacheBone.h"

#include "engine/reflect/Describe.h"

REGISTER_CLASS(presentation::VornActorCacheBone, "Zarn.Vorn.Actor.VornActorCacheBone");

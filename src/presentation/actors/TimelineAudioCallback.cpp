/*
 * Registers the component that reports its sound on being enabled.
 */
#include "presentation/actors/TimelineAudioCallback.h"

#include "engine/reflect/Describe.h"

REGISTER_CLASS(presentation::TimelineAudioCallback, "Zarn.Vorn.Actor.TimelineAudioCallback");

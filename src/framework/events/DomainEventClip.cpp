/*
 * Registers the event track class with the engine under its full name.
 */
#include "framework/events/DomainEventClip.h"

#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(DomainEventTrack, "Zarn.Core.Event.DomainEventTrack");

}  // namespace framework

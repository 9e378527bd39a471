#include "presentation/actors/AnimationEvent.h"

#include <algorithm>

#include "engine/reflect/Describe.h"

namespace presentation {

// The full name is used because a design table has the same short name.
REGISTER_CLASS(AnimationEvent::Event, "Zarn.Vorn.Actor.AnimationEventEntry");
REGISTER_CLASS(AnimationEvent, "Zarn.Vorn.Actor.AnimationEvent");

void AnimationEvent::Add(float time, TYPE type) {
  const Event event{.index = int32_t(events.size()), .time = time, .type = type};
  events.insert(std::ranges::upper_bound(events, time, {}, &Event::time), event);
}

const AnimationEvent::Event* AnimationEvent::GetEvent(TYPE type) const {
  const auto found = std::ranges::find(events, type, &Event::type);
  return found != events.end() ? &*found : nullptr;
}

}  // namespace presentation

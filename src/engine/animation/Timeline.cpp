/*
 * Tidies a loaded timeline and works out its length if the file gives none.
 */
#include "engine/animation/Timeline.h"

#include <algorithm>

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(TimelineClip, "Engine.TimelineClip");
REGISTER_CLASS(TimelineTrack, "Engine.TimelineTrack");
REGISTER_CLASS(Timeline, "Engine.Timeline");

void Timeline::OnLoaded() {
  std::erase(Tracks, nullptr);  // entries with errors in the file
  for (const Shared<TimelineTrack>& track : Tracks) std::erase(track->Clips, nullptr);
  if (Duration > 0) return;
  // Clips from 0 to 1 and from 1.5 to 3.5 give a Duration of 3.5. Null entries must be gone by
  // now, because this reads through each pointer.
  for (const Shared<TimelineTrack>& track : Tracks) {
    for (const Shared<TimelineClip>& clip : track->Clips) {
      Duration = std::max(Duration, clip->Start + clip->Duration);
    }
  }
}

}  // namespace engine

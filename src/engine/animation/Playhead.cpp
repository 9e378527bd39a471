/*
 * Moves a clip's time forward and raises the events that each step passes. Seek and Advance share
 * two values: the present time and the mark up to which events have been called. Repetitions are
 * worked out from the total time.
 */
#include "engine/animation/Playhead.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Playhead::Seek(double time) {
  m_Time = time;
  m_Passed = time - 2 * Tolerance;  // so that an event at exactly this time is still called
}

bool Playhead::Advance(Shared<AnimationClip> clip, double seconds, Object& object,
                       const uint32_t& changes) {
  m_Time += seconds;
  // The mark moves before any event is raised, so events skipped by an early return are not called
  // later.
  const double from = std::exchange(m_Passed, m_Time);
  const double until = m_Time;
  if (!clip || clip->EventList().empty()) return true;
  const uint32_t before = changes;
  const double length = clip->Length;
  // With Length 2 and a step from 3.9 to 4.1, loops 0 to 2 are searched, and an event at 0.05 is
  // found in loop 2 at 4.05.
  const double first = Loops(*clip) ? std::max(0.0, std::floor(from / length) - 1) : 0;
  const double last = Loops(*clip) ? std::floor(until / length + Tolerance) : 0;
  for (double loop = first; loop <= last; ++loop) {
    for (const ClipEvent& event : clip->EventList()) {
      const double time = loop * length + event.Time() - Tolerance;
      if (time <= from || time > until) continue;
      event.Raise(object);
      if (changes != before) return false;
    }
  }
  return true;
}

float Playhead::TimeIn(const AnimationClip& clip) const {
  if (!Loops(clip)) return float(std::min(m_Time, double(clip.Length)));
  return float(std::fmod(m_Time, double(clip.Length)));
}

bool Playhead::HasEnded(const AnimationClip& clip) const {
  return !Loops(clip) && m_Time >= clip.Length - Tolerance;
}

}  // namespace engine

#pragma once

#include <cstdint>

#include "engine/animation/AnimationClip.h"

namespace engine {

// The progress of a playing clip.
class Playhead {
 public:
  explicit Playhead(bool isLoop = false) : m_IsLoop(isLoop) {}

  // Seconds since the start, over all repetitions.
  double Time() const { return m_Time; }
  void Seek(double time);
  // Advances the time, and calls each of the clip's events on the way once and in order. An event
  // may stop or replace the clip, which increases `changes`. The remaining events are then skipped,
  // and the result is false.
  bool Advance(Shared<AnimationClip> clip, double seconds, Object& object, const uint32_t& changes);

  // The time within the clip.
  float TimeIn(const AnimationClip& clip) const;
  bool HasEnded(const AnimationClip& clip) const;

  // Added frame times can be slightly below the exact sum.
  static constexpr double Tolerance = 1e-6;

 private:
  bool Loops(const AnimationClip& clip) const { return m_IsLoop && clip.Length > 0; }

  bool m_IsLoop;
  double m_Time = 0;
  double m_Passed = -1;  // events up to this time have been called
};

}  // namespace engine

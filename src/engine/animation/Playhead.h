#pragma once

#include <cstdint>

#include "engine/animation/AnimationClip.h"

namespace engine {

// Where the playing of a clip has got to.
class Playhead {
 public:
  explicit Playhead(bool isLoop = false) : m_IsLoop(isLoop) {}

  // Seconds since the start, all loops counted.
  double Time() const { return m_Time; }
  void Seek(double time);
  // Goes on and calls the clip's events on the way, each once and in order. An event may end or
  // change what plays the clip, which then counts a change: the rest is not called, and the answer
  // is false.
  bool Advance(Shared<AnimationClip> clip, double seconds, Object& object, const uint32_t& changes);

  // The place within the clip.
  float TimeIn(const AnimationClip& clip) const;
  bool HasEnded(const AnimationClip& clip) const;

  // Sums of frame times fall a little short of a round time.
  static constexpr double Tolerance = 1e-6;

 private:
  bool Loops(const AnimationClip& clip) const { return m_IsLoop && clip.Length > 0; }

  bool m_IsLoop;
  double m_Time = 0;
  double m_Passed = -1;  // events up to here have been called
};

}  // namespace engine

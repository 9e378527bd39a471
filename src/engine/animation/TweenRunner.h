#pragma once

#include <deque>
#include <vector>

#include "engine/animation/Tween.h"

namespace engine {

// How to read and set what a tween moves; up to three numbers.
struct TweenProperty {
  Vector3 (*Get)(Tracked& target);
  void (*Set)(Tracked& target, const Vector3& value);
  bool IsAngles = false;
};

// All tweens of one application.
class TweenRunner {
 public:
  struct Run {
    Ref<Tracked> Target;
    const Tracked* Body = nullptr;  // the target's object; only compared
    // What it moves: one of these.
    const TweenProperty* Property = nullptr;
    float* Number = nullptr;
    std::function<void(float)> Set = nullptr;
    Vector3 From;
    Vector3 To;
    float Seconds = 0;

    Easing Way = Easing::EaseOutQuad;
    float Delay = 0;
    double Since = 0;  // when its delay begins; never, while another comes first
    bool IsRelative = false;
    bool HasBegun = false;
    bool IsEnded = false;
    uint32_t Serial = 0;
    Tween Next;
    std::function<void()> Done;
  };

  static TweenRunner& Current();

  Tween Add(Run run);
  // None once it has ended.
  Run* Find(Tween tween);
  void Stop(Tween tween);
  void StopAll(const Tracked& target);
  // Reads where the value stands and sets out from there, or towards it.
  static void Begin(Run& run, bool isReversed);
  void Step();

 private:
  void Advance(Run& run);
  // Ends it and what was to follow it.
  void Drop(Run& run);

  std::deque<Run> m_Runs;  // stay in place while callbacks add others
  std::vector<uint32_t> m_Free;
  std::vector<uint32_t> m_Running;  // in order of adding
  uint32_t m_LastSerial = 0;
};

}  // namespace engine

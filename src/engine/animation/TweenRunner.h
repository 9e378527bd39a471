#pragma once

#include <deque>
#include <vector>

#include "engine/animation/Tween.h"

namespace engine {

// Reads and writes the value of a tween, which has up to three numbers.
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
    const Tracked* Body = nullptr;  // object of the target; used only for comparison
    // The value that changes, as one of these three.
    const TweenProperty* Property = nullptr;
    float* Number = nullptr;
    std::function<void(float)> Set = nullptr;
    Vector3 From;
    Vector3 To;
    float Seconds = 0;

    Easing Way = Easing::EaseOutQuad;
    float Delay = 0;
    double Since = 0;  // time at which the delay begins; infinite while it waits for another tween
    bool HasBegun = false;
    bool IsEnded = false;
    uint32_t Serial = 0;
    Tween Next;
    std::function<void()> Done;
  };

  static TweenRunner& Current();

  Tween Add(Run run);
  // None if the tween has ended.
  Run* Find(Tween tween);
  void Stop(Tween tween);
  void StopAll(const Tracked& target);
  // Reads the present value, which becomes the start or, if reversed, the end.
  static void Begin(Run& run, bool isReversed);
  void Step();

 private:
  void Advance(Run& run);
  // Ends the tween and all tweens that would follow it.
  void Drop(Run& run);

  std::deque<Run> m_Runs;  // a deque, so that runs keep their address while callbacks add others
  std::vector<uint32_t> m_Free;
  std::vector<uint32_t> m_Running;  // in the order in which they were added
  uint32_t m_LastSerial = 0;
};

}  // namespace engine

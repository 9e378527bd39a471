#pragma once

#include <memory>
#include <vector>

#include "engine/animation/Motion.h"
#include "engine/animation/Timeline.h"
#include "engine/core/Event.h"
#include "engine/core/Time.h"

namespace engine {

// Plays a timeline on its object and the children.
class Director : public MovingComponent {
 public:
  Shared<engine::Timeline> Timeline;
  // The time at which playing starts after a stop.
  float StartTime = 0;
  FIELDS(Timeline, StartTime)

  // Raised at the end of the timeline, and when a playing director is stopped or disabled.
  Event<Director&> Stopped;

  // Starts or continues at the present time.
  void Play();
  void Pause();
  // Returns to the start time. All clips end.
  void Stop();
  bool IsPlaying() const { return m_IsPlaying; }

  double Time() const { return m_Time < 0 ? StartTime : m_Time; }
  // The change takes effect in the next frame.
  void SetTime(double seconds);

  void OnDisable() override { Stop(); }

 protected:
  void Advance(float seconds) override;
  bool IsTimeline() const override { return true; }

 private:
  struct Part {
    const TimelineTrack* Track;
    const TimelineClip* Clip;
    Ref<Object> Target;
    std::unique_ptr<TimelineBehaviour> Behaviour;
    bool IsInside = false;
    double ShownAt = -1;

    double End() const;
    bool Contains(double time) const;
    double NextDue(double now) const;
  };
  // The clips of one timeline. The timeline itself is kept alive too.
  struct Parts {
    Shared<engine::Timeline> Source;
    std::vector<Part> All;
  };

  void Prepare();
  // Enters and leaves all clips up to this time, in order. False if one of them has stopped the
  // director or changed its time.
  bool MoveTo(double time);
  void Enter(Part& part);
  void Show(Part& part);
  void Leave(Part& part);
  void Call(Part& part, void (TimelineBehaviour::*hook)(const TimelineMoment&));

  std::shared_ptr<Parts> m_Parts;
  double m_Time = -1;  // below 0: at the start time
  bool m_IsPlaying = false;
  bool m_IsPaused = false;
  int64_t m_PlayedIn = 0;  // frame of the last Play
  uint32_t m_Changes = 0;  // increases with each change other than the passing of time
};

}  // namespace engine

#pragma once

#include <memory>
#include <vector>

#include "engine/animation/Motion.h"
#include "engine/animation/Timeline.h"
#include "engine/core/Event.h"
#include "engine/core/Time.h"

namespace engine {

// Plays a timeline on its object and those below.
class Director : public MovingComponent {
 public:
  Shared<engine::Timeline> Timeline;
  // Where playing begins after a stop.
  float StartTime = 0;
  FIELDS(Timeline, StartTime)

  // At the end of the timeline, and when something stops or disables a director that was playing.
  Event<Director&> Stopped;

  // From where the time stands.
  void Play();
  void Pause();
  // Back to the start time; all clips are left.
  void Stop();
  bool IsPlaying() const { return m_IsPlaying; }

  double Time() const { return m_Time < 0 ? StartTime : m_Time; }
  // Clips are entered and left in the next frame, or by Evaluate.
  void SetTime(double seconds);
  // Shows everything as it is at the present time, without playing.
  void Evaluate();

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
    bool HasPlayed = false;  // since it was entered
    double ShownAt = -1;

    double End() const;
    bool Contains(double time) const;
    double NextDue(double now, bool isPlaying) const;
  };
  // Of one timeline, which they keep.
  struct Parts {
    Shared<engine::Timeline> Source;
    std::vector<Part> All;
  };

  void Prepare();
  // Enters and leaves clips up to that time in their order. False when one of them, or anybody, has
  // taken the director elsewhere.
  bool MoveTo(double time, bool isPlaying);
  void Enter(Part& part, bool isPlaying);
  void Show(Part& part, bool isPlaying);
  void Leave(Part& part);
  void Call(Part& part, void (TimelineBehaviour::*hook)(const TimelineMoment&), bool isPlaying);

  std::shared_ptr<Parts> m_Parts;
  double m_Time = -1;  // below 0: at the start time
  bool m_IsPlaying = false;
  bool m_IsPaused = false;
  int64_t m_PlayedIn = 0;  // the frame
  uint32_t m_Changes = 0;  // by anything but the passing of time
};

}  // namespace engine

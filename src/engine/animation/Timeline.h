#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace engine {

class Director;
class TimelineTrack;

// The arguments of every call to a clip's behaviour.
struct TimelineMoment {
  Director& Player;
  const TimelineTrack& Track;
  Object& Target;  // object of the track
  double Time;     // seconds into the clip
};

// The behaviour of a clip. Each director creates it once, so it is reused when the timeline is
// played again.
class TimelineBehaviour : public Tracked {
 public:
  // The time is now within the clip, because it has advanced or was set.
  virtual void OnEnter(const TimelineMoment& moment) {}
  // Called in each frame, and at least once even if the clip is shorter than a frame.
  virtual void OnFrame(const TimelineMoment& moment) {}
  virtual void OnLeave(const TimelineMoment& moment) {}
};

// A part of a timeline, as written in its file. Derived classes add their own members:
//   <SoundClip Start="1.5" Sound="Audio/Whoosh"/>
class TimelineClip : public Tracked {
 public:
  float Start = 0;
  float Duration = 1;
  FIELDS(Start, Duration)

  virtual std::unique_ptr<TimelineBehaviour> CreateBehaviour() const = 0;
};

// Clips that apply to one object.
class TimelineTrack : public Tracked {
 public:
  std::string On;  // path or name below the director's object; empty for that object itself
  std::vector<Shared<TimelineClip>> Clips;
  FIELDS(On, Clips)
};

// A sequence of clips on several objects:
//   <Timeline>
//     <Tracks>
//       <Track On="Card/Glow">
//         <Clips><ActivateClip Start="1" Duration="2"/></Clips>
//       </Track>
//     </Tracks>
//   </Timeline>
class Timeline : public Asset {
 public:
  float Duration = 0;  // by default up to the end of the last clip
  std::vector<Shared<TimelineTrack>> Tracks;
  FIELDS(Duration, Tracks)

  void OnLoaded() override;
};

}  // namespace engine

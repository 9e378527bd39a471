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

// What a clip's behaviour is told whenever it is called.
struct TimelineMoment {
  Director& Player;
  const TimelineTrack& Track;
  Object& Target;  // the track's
  double Time;     // seconds into the clip
  // The timeline is playing for real, not only being looked at in one place.
  bool IsPlaying;
};

// What a clip does. A director makes it once, so it survives every rewind.
class TimelineBehaviour : public Tracked {
 public:
  // The time has come into the clip, by playing or by being set.
  virtual void OnEnter(const TimelineMoment& moment) {}
  // The clip starts playing for real: as OnEnter, but never when the timeline is only evaluated.
  virtual void OnPlay(const TimelineMoment& moment) {}
  // Each frame, and at least once however long a frame is.
  virtual void OnFrame(const TimelineMoment& moment) {}
  virtual void OnLeave(const TimelineMoment& moment) {}
};

// A stretch of a timeline, as its file describes it. Derived classes add what they need to know:
//   <SoundClip Start="1.5" Sound="Audio/Whoosh"/>
class TimelineClip : public Tracked {
 public:
  float Start = 0;
  float Duration = 1;
  FIELDS(Start, Duration)

  virtual std::unique_ptr<TimelineBehaviour> CreateBehaviour() const = 0;
};

// Clips that act on one object.
class TimelineTrack : public Tracked {
 public:
  std::string On;  // the object, by path or name below the director's; empty: that one
  std::vector<Shared<TimelineClip>> Clips;
  FIELDS(On, Clips)
};

// A cinematic:
//   <Timeline>
//     <Tracks>
//       <Track On="Card/Glow">
//         <Clips><ActivateClip Start="1" Duration="2"/></Clips>
//       </Track>
//     </Tracks>
//   </Timeline>
class Timeline : public Asset {
 public:
  float Duration = 0;  // not given: up to the end of the last clip
  std::vector<Shared<TimelineTrack>> Tracks;
  FIELDS(Duration, Tracks)

  void OnLoaded() override;
};

}  // namespace engine

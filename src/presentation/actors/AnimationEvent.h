#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace presentation {

// The events of one clip that matter to the game. The asset is in "AnimationEvents/" and has the
// clip's name.
class AnimationEvent : public engine::Asset {
 public:
  MEMBER_ENUM(TYPE, int32_t, ATTACKBEGIN, ATTACKEND, ATTACKFIRE, ATTACKHIT, ANIMATIONEND, CAST, DIE,
              SKILLCOOLTIMEEND, SOUND, ATTACKTIMEEND, MAX);
  struct Event {
    int32_t index = 0;  // number of events when this one was added
    float time = 0;
    TYPE type = {};
    std::string strParam;
    FIELDS(index, time, type, strParam)

    bool operator==(const Event&) const = default;
  };

  std::vector<Event> events;  // in order of time
  std::string animationName;
  float animationLength = 0;
  FIELDS(events, animationName, animationLength)

  void Add(float time, TYPE type);
  void Remove(Event event) { std::erase(events, event); }
  // The first of its type, or null.
  const Event* GetEvent(TYPE type) const;
  // Both limits are included.
  static bool Check(const Event& event, float currentTime, float lastTime) {
    return lastTime <= event.time && event.time <= currentTime;
  }
};

}  // namespace presentation

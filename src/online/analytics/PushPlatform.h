#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "online/OutsideService.h"

namespace online {

// Messages that reach players outside the game, and reports of crashes; all calls back come on the
// main thread. This one is for builds without such a service, and never becomes available.
class PushPlatform : public OutsideService<PushPlatform> {
 public:
  engine::Event<const std::string&> TokenReceived;
  engine::Event<bool> MessageReceived;  // whether its notification has opened the program

  virtual void CheckDependencies(engine::Callback<bool> onChecked) { onChecked(false); }
  virtual void CollectCrashReports() {}
};

}  // namespace online

#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "online/OutsideService.h"

namespace online {

// Wraps the SDK for push notifications and crash reports; its callbacks run on the main thread.
// This base class is the fallback for builds without the SDK and never becomes available.
class PushPlatform : public OutsideService<PushPlatform> {
 public:
  engine::Event<const std::string&> TokenReceived;
  engine::Event<bool> MessageReceived;  // whether its notification has opened the program

  virtual void CheckDependencies(engine::Callback<bool> onChecked) { onChecked(false); }
  virtual void CollectCrashReports() {}
};

}  // namespace online

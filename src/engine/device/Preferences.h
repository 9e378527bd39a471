#pragma once

#include "engine/device/TextStore.h"

namespace engine {

// What the program remembers on this device from one run to the next. Nothing secret: that goes to
// the ProtectedStore.
class Preferences : public TextStore {
 public:
  Preferences();
  static Preferences& Current();
};

}  // namespace engine

#pragma once

#include "engine/device/TextStore.h"

namespace engine {

// Settings that are kept on this device between runs. Use ProtectedStore for secrets.
class Preferences : public TextStore {
 public:
  Preferences();
  static Preferences& Current();
};

}  // namespace engine

#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Object;
}

namespace framework {

// Beside a button: the back key presses it while its screen is the foremost one.
class BackKeyButton : public engine::Component {
 public:
  // Presses the foremost one of a screen; false where it has none that can be used.
  static bool PressIn(const engine::Object& screen);
  FIELDS()
};

}  // namespace framework

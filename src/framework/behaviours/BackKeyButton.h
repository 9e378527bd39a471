#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Object;
}

namespace framework {

// Makes the back key press the button on the same object while its screen is the foremost one.
class BackKeyButton : public engine::Component {
 public:
  bool OpensMenu = false;  // pressed only if the key has nothing to close

  // Presses the foremost back button of a screen. Returns false if it has no usable one.
  static bool PressIn(const engine::Object& screen, bool opensMenu);
  FIELDS(OpensMenu)
};

}  // namespace framework

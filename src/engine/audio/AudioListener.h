#pragma once

#include "engine/core/Component.h"

namespace engine {

// The position from which sounds are heard. If there are several listeners, the last one enabled is
// used. Without a listener, only sounds without a position are heard.
class AudioListener : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
  // Mutes the program while it is in the background.
  void OnPause(bool isPaused) override;
};

}  // namespace engine

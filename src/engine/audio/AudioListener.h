#pragma once

#include "engine/core/Component.h"

namespace engine {

// The ears: placed sounds are heard from where its object is. The one enabled last counts; without
// any, only sounds without a place are heard.
class AudioListener : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
  // A program in the background is silent.
  void OnPause(bool isPaused) override;
};

}  // namespace engine

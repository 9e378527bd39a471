#pragma once

#include <functional>
#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"

namespace framework {
class ScreenSet;
}

namespace social {
class VoiceChatManager;
}

namespace ui {

class VornLayerVoiceChat;
class VornLayerVoIPConfirmation;

// Connects voice buttons to the voice manager, in the hall and in a match. The first press asks for
// the player's consent.
class VoiceControls : public engine::Tracked {
 public:
  engine::Callback<const std::string&> OnMessage;  // the scene shows it as a toast

  // Adds the screen that asks for consent. From now on, voice stops when the player leaves the
  // party.
  void AddScreens(framework::ScreenSet& screens);
  void Bind(VornLayerVoiceChat& buttons);
  // Adds buttons for places that have none, so that the player can always turn the microphone off.
  // They are only visible while voice is connected and the condition is true.
  void AddButtonsAside(framework::ScreenSet& screens, std::function<bool()> isNeeded);
  // Call it when the condition may have changed.
  void UpdateButtonsAside();

 private:
  using Toggle = void (social::VoiceChatManager::*)();

  void Press(Toggle toggle);

  engine::Ref<VornLayerVoIPConfirmation> m_LayerVoIPConfirmation;
  engine::Ref<VornLayerVoiceChat> m_ButtonsAside;
  std::function<bool()> m_IsAsideNeeded;
};

}  // namespace ui

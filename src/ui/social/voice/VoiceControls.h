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

// Joins voice buttons to the voice manager, in the hall and in a match alike. The buttons work only
// in a party, and the first press asks for the player's consent.
class VoiceControls : public engine::Tracked {
 public:
  engine::Callback<const std::string&> OnMessage;  // The scene shows it as a toast.

  // Adds the consent screen. From now on, leaving the party stops voice.
  void AddScreens(framework::ScreenSet& screens);
  void Bind(VornLayerVoiceChat& buttons);
  // A pair for places that have no buttons of their own, so that an open microphone can always be
  // closed: it shows only while voice is connected and the condition holds.
  void AddButtonsAside(framework::ScreenSet& screens, std::function<bool()> isNeeded);
  // The condition may have changed.
  void UpdateButtonsAside();

 private:
  using Toggle = void (social::VoiceChatManager::*)();

  void Press(Toggle toggle);

  engine::Ref<VornLayerVoIPConfirmation> m_LayerVoIPConfirmation;
  engine::Ref<VornLayerVoiceChat> m_ButtonsAside;
  std::function<bool()> m_IsAsideNeeded;
};

}  // namespace ui

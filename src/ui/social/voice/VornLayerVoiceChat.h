#pragma once

#include <functional>
#include <vector>

#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
class Image;
class Sprite;
}  // namespace engine

namespace ui {

// The buttons for microphone and speaker. They show the state of the voice manager. Without a
// party, there are none.
class VornLayerVoiceChat : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnClickMicrophone;
  engine::Callback<> OnClickSpeakerphone;
  std::function<bool()> IsNeeded = [] { return true; };

  void Init();
  void CheckButtonState();
  void SetActiveUI(bool isActive);

  void OnFocus(bool hasFocus) override;

  FIELDS(BASE(ZarnBaseDialog), m_MicrophoneButton, m_SpeakerphoneButton, m_MicrophoneIcon,
         m_SpeakerphoneIcon, m_MicrophoneSpriteList, m_SpeakerphoneSpriteList)

 private:
  engine::Ref<engine::Button> m_MicrophoneButton;
  engine::Ref<engine::Button> m_SpeakerphoneButton;
  engine::Ref<engine::Image> m_MicrophoneIcon;
  engine::Ref<engine::Image> m_SpeakerphoneIcon;
  std::vector<engine::Shared<engine::Sprite>> m_MicrophoneSpriteList;  // both: off, on
  std::vector<engine::Shared<engine::Sprite>> m_SpeakerphoneSpriteList;
};

}  // namespace ui

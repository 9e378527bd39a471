/*
 * Copies the state of the voice manager onto two buttons, and passes their taps on to the
 * callbacks. Nothing here changes that state or listens for changes, so the icons are only as
 * fresh as the last CheckButtonState, which runs from Init and when the layer gains focus.
 */
#include "ui/social/voice/VornLayerVoiceChat.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "social/voice/VoiceChatManager.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(VornLayerVoiceChat, "Zarn.Vorn.Layer.VornLayerVoiceChat");

void VornLayerVoiceChat::Init() {
  // The old handlers go first, so that a second Init does not make one tap fire twice.
  m_MicrophoneButton->OnClick.RemoveAll(this);
  m_MicrophoneButton->OnClick.Add(this, [this] { OnClickMicrophone(); });
  m_SpeakerphoneButton->OnClick.RemoveAll(this);
  m_SpeakerphoneButton->OnClick.Add(this, [this] { OnClickSpeakerphone(); });
  CheckButtonState();
}

void VornLayerVoiceChat::CheckButtonState() {
  const social::VoiceChatManager& voice = social::VoiceChatManager::I();
  SetActiveUI(voice.IsInParty() && IsNeeded());
  // Without a connection both icons use entry 0, even if the manager is not muted.
  ShowSprite(m_MicrophoneIcon,
             ElementAt(m_MicrophoneSpriteList, voice.IsConnected() && !voice.IsMute()));
  ShowSprite(m_SpeakerphoneIcon,
             ElementAt(m_SpeakerphoneSpriteList, voice.IsConnected() && voice.IsSpeaker()));
}

void VornLayerVoiceChat::SetActiveUI(bool isActive) {
  SetShown(m_MicrophoneButton, isActive);
  SetShown(m_SpeakerphoneButton, isActive);
}

void VornLayerVoiceChat::OnFocus(bool hasFocus) {
  if (hasFocus) CheckButtonState();
}

}  // namespace ui

/*
 * Links voice buttons and the consent screen to the voice manager. A press on a bound button goes
 * through Press, which either runs the manager's toggle at once or hands it to the consent screen
 * to run later. State changes of the manager come back to the buttons through its event.
 * AddScreens should come before the first press that needs consent, since without that screen such
 * a press does nothing.
 */
#include "ui/social/voice/VoiceControls.h"

#include "framework/cache/ZarnCacheSystem.h"
#include "framework/layers/ScreenSet.h"
#include "social/party/PartySetupManager.h"
#include "social/voice/VoiceChatManager.h"
#include "social/voice/VornVoiceChatLocalCache.h"
#include "ui/social/voice/VornLayerVoIPConfirmation.h"
#include "ui/social/voice/VornLayerVoiceChat.h"

namespace ui {

using social::PartySetupManager;
using social::VoiceChatManager;

void VoiceControls::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerVoIPConfirmation", framework::Hidden, m_LayerVoIPConfirmation,
              &VornLayerVoIPConfirmation::Init);
  PartySetupManager::I().OnPartyLeft.Add(this, [this] {
    if (m_LayerVoIPConfirmation) m_LayerVoIPConfirmation->DialogHide();
    VoiceChatManager::I().StopClient();
  });
  VoiceChatManager::I().OnError.Add(this, [this](const std::string& text) { OnMessage(text); });
}

void VoiceControls::Bind(VornLayerVoiceChat& buttons) {
  // The buttons hold a reference that is tested at each press, so they may outlive this object.
  buttons.OnClickMicrophone = [self = engine::Ref(this)] {
    if (self) self->Press(&VoiceChatManager::ToggleMute);
  };
  buttons.OnClickSpeakerphone = [self = engine::Ref(this)] {
    if (self) self->Press(&VoiceChatManager::ToggleSpeaker);
  };
  buttons.Init();
  VoiceChatManager::I().OnToggleState.Add(&buttons, &VornLayerVoiceChat::CheckButtonState);
}

void VoiceControls::AddButtonsAside(framework::ScreenSet& screens, std::function<bool()> isNeeded) {
  // The condition is stored before the screen is added, because the buttons call it whenever they
  // check IsNeeded.
  m_IsAsideNeeded = std::move(isNeeded);
  screens.Add("Common/VornLayerVoiceChatAside", framework::Shown, m_ButtonsAside,
              [this](VornLayerVoiceChat& buttons) {
                buttons.IsNeeded = [self = engine::Ref(this)] {
                  // The condition is only asked while voice is connected.
                  return self && VoiceChatManager::I().IsConnected() && self->m_IsAsideNeeded();
                };
                Bind(buttons);
              });
}

void VoiceControls::UpdateButtonsAside() {
  if (m_ButtonsAside) m_ButtonsAside->CheckButtonState();
}

void VoiceControls::Press(Toggle toggle) {
  const auto consent = framework::ZarnCacheSystem::GetCacheLocal<social::VornVoiceChatLocalCache>();
  if (consent == nullptr || consent->Data.VoipEnable) return (VoiceChatManager::I().*toggle)();
  if (!m_LayerVoIPConfirmation) return;
  // Consent is saved before the toggle runs, so later presses skip the question. If the player
  // cancels, nothing is saved and the next press asks again.
  m_LayerVoIPConfirmation->SetDailogEnable([consent, toggle] {
    consent->Data.VoipEnable = true;
    consent->Save();
    (VoiceChatManager::I().*toggle)();
  });
}

}  // namespace ui

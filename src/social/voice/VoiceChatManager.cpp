/*
 * Turns presses of the microphone and speaker switches into calls of the native voice library.
 * Toggle starts voice if needed: it checks the server address, the library and the permission,
 * then connects and starts the polling thread. While the permission is requested, the press waits
 * in OnGrantedPermission until the game gets focus. The atomic m_IsConnected tells the polling
 * thread when to end. Stopping goes through Release, which also resets both switches.
 */
#include "social/voice/VoiceChatManager.h"

#include <chrono>
#include <utility>

#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "framework/sound/VornSoundSystem.h"
#include "net/protocol/social/VoiceRecords.h"
#include "online/device/VornNativeAndroidUtility.h"
#include "online/requests/Requests.h"

namespace social {

using online::VornNativeAndroidUtility;

REGISTER_CLASS(VoiceChatManager, "Zarn.Vorn.VoiceChat.VoiceChatManager");

namespace {
constexpr std::chrono::milliseconds PollingPause{5};
}

VoiceChatManager::VoiceChatManager() = default;

// Release joins the polling thread, because destroying a std::thread that is still joinable ends
// the program.
VoiceChatManager::~VoiceChatManager() {
  Release();
  VoiceChatCallbacks::Remove(this);
}

void VoiceChatManager::Init() {
  GetObject().KeepAcrossScenes();
  VoiceChatCallbacks::Add(this, &HandleConnectStatusCallback);
  m_Party = framework::ZarnCacheSystem::GetCacheMemory<data::VornPartySetupCache>();
  if (const auto sound = framework::ZarnFramework::GetSystem<framework::VornSoundSystem>()) {
    m_VolumeGroup = sound->GetAudioMixerGroup(framework::SoundType::VoiceChat);
  }
  if (const auto manager = online::ManagerOf<net::VoiceChat::Manager>()) {
    manager->SetCallBack(net::VoiceChat::MessageId::SendVoiceBroadcast, this,
                         &VoiceChatManager::OnSendVoiceBroadcast);
  }
}

void VoiceChatManager::OnSendVoiceBroadcast(
    const engine::Shared<net::SendVoiceBroadcast>& broadcast) {
  // A connection needs an address from an earlier broadcast, so former is set whenever
  // m_IsConnected is true.
  const auto former = std::exchange(m_SendVoiceBroadcast, broadcast);
  if (!m_IsConnected) return;
  if (former->ExternalIP == broadcast->ExternalIP && former->Port == broadcast->Port) return;
  // Voice starts again at the new address, with the same switches.
  const bool isTalking = !m_IsMute;
  // Read before StopClient, because Release resets both switches.
  const bool isListening = m_IsSpeaker;
  StopClient();
  // After the reset, ToggleMute turns on both switches and ToggleSpeaker only the speaker, so one
  // call restores either state. If both were off, voice stays stopped until the next press.
  if (isListening) isTalking ? ToggleMute() : ToggleSpeaker();
}

// Nothing to do: the buttons show what the player has switched on, not the state of the connection.
void VoiceChatManager::HandleConnectStatusCallback(int32_t /*status*/) {}

// Checked every frame, because a party can end without an event, for example at a logout.
void VoiceChatManager::FollowParty() {
  const bool isInParty = m_Party && m_Party->IsInParty();
  if (std::exchange(m_IsInParty, isInParty) == isInParty) return;
  if (isInParty) return OnToggleState();
  StopClient();
}

void VoiceChatManager::OnUpdate() {
  FollowParty();
  // The voice library does not use the game's mixer, so it needs the volume of the voice slider.
  if (m_IsConnected && m_VolumeGroup && m_Library->SetVolume)
    m_Library->SetVolume(m_VolumeGroup->Gain());
}

void VoiceChatManager::OnFocus(bool hasFocus) {
  // Moved out before the call, so a later focus does not flip the switch again.
  if (hasFocus) std::exchange(OnGrantedPermission, {})();
}

void VoiceChatManager::OnQuit() {
  StopClient();
  ZarnSingleton::OnQuit();
}

void VoiceChatManager::ToggleMute() {
  Toggle(&VoiceChatManager::FlipMicrophone);
}

void VoiceChatManager::ToggleSpeaker() {
  Toggle(&VoiceChatManager::FlipSpeaker);
}

void VoiceChatManager::StopClient() {
  // Drops a start that still waits for the permission. Otherwise it would open the microphone after
  // the party has ended.
  OnGrantedPermission = {};
  Release();
  OnToggleState();
}

bool VoiceChatManager::HasUserAuthorizedPermission() {
  return VornNativeAndroidUtility::IsAndroidRecordAudioPermission();
}

// A stopped client is muted with its speaker off, so the flip after a start turns the switch on.
// The speaker button then gives m_IsSpeaker true and m_IsMute true, the microphone button true and
// false. The flip comes last because it needs the loaded library.
void VoiceChatManager::Toggle(Switch flip) {
  if (!m_IsConnected) {
    if (!CanStart()) return OnError(data::LocalizeSystem::Get("VOICE_UNAVAILABLE"));
    if (!HasUserAuthorizedPermission()) return AskForPermission(flip);
    InitClient();
    StartClient();
  }
  (this->*flip)();
  OnToggleState();
}

void VoiceChatManager::AskForPermission(Switch flip) {
  const auto goOn = [self = engine::Ref(this), flip] {
    // Another press may have started voice in the meantime. A flip could then undo that press.
    if (HasUserAuthorizedPermission() && !self->m_IsConnected) self->Toggle(flip);
  };
  VornNativeAndroidUtility::AskForAndroidRecordAudioPermission(
      [self = engine::Ref(this), goOn](bool isGranted) {
        if (self && isGranted) self->OnGrantedPermission = goOn;
      });
}

bool VoiceChatManager::CanStart() {
  const auto& server = m_SendVoiceBroadcast;
  if (!server || server->ExternalIP.empty() || server->Port == 0) return false;
  // A failed load leaves this empty, so the next press tries again.
  if (!m_Library) m_Library = VoiceChatInterface::Load();
  if (!m_Library)
    engine::LogWarning(
        "Voice chat is off, because libtq7client.so cannot be loaded. It must be next to the "
        "program.");
  return m_Library.has_value();
}

void VoiceChatManager::InitClient() {
  if (!std::exchange(m_IsInitialized, true)) m_Library->InitClientLib(&m_ClientUIFunctions);
}

void VoiceChatManager::StartClient() {
  m_Library->StartConnection(m_SendVoiceBroadcast->ExternalIP.c_str(), m_SendVoiceBroadcast->Port,
                             data::UserCache()->OwnUserId());
  // Set before the thread starts, or its loop would end at once.
  m_IsConnected = true;
  m_Thread = std::thread([this] {
    while (m_IsConnected) {
      m_Library->UpdateClient();
      std::this_thread::sleep_for(PollingPause);
    }
  });
}

void VoiceChatManager::Release() {
  if (m_IsConnected) {
    m_Library->StopConnection();
    // Cleared before the join, which would otherwise wait forever for the loop.
    m_IsConnected = false;
    SetMute(true);
    SetSpeaker(false);
    m_Thread.join();
  }
  // Comes after the join, so that UpdateClient cannot run on a destroyed client.
  if (std::exchange(m_IsInitialized, false)) m_Library->DestroyClientLib();
}

void VoiceChatManager::FlipMicrophone() {
  SetMute(!m_IsMute);
  if (!m_IsMute) SetSpeaker(true);
}

// Turning the speaker off also mutes, while muting alone leaves the speaker on.
void VoiceChatManager::FlipSpeaker() {
  SetSpeaker(!m_IsSpeaker);
  if (!m_IsSpeaker) SetMute(true);
}

void VoiceChatManager::SetMute(bool isMute) {
  m_IsMute = isMute;
  m_Library->SetMute(isMute);
}

void VoiceChatManager::SetSpeaker(bool isOn) {
  m_IsSpeaker = isOn;
  m_Library->SetSpeaker(isOn);
}

}  // namespace social

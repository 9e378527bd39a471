#pragma once

#include <atomic>
#include <optional>
#include <string>
#include <thread>

#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "engine/reflect/Shared.h"
#include "framework/core/ZarnSingleton.h"
#include "social/voice/VoiceChatInterface.h"

namespace data {
class VornPartySetupCache;
}

namespace engine {
class AudioMixerGroup;
}

namespace net {
struct SendVoiceBroadcast;
}

namespace social {

// Starts, drives and stops the voice library, and keeps the two switches. An open microphone always
// comes with the speaker on. It outlives every scene, so a party talks on into its match. Voice
// ends with the party, whichever scene is running then.
class VoiceChatManager : public framework::ZarnSingleton<VoiceChatManager> {
 public:
  // After every change that the buttons must show.
  engine::Event<> OnToggleState;
  // Tells the player why voice does not start.
  engine::Event<const std::string&> OnError;

  VoiceChatManager();
  ~VoiceChatManager() override;

  bool IsInitialized() const { return m_IsInitialized; }
  bool IsConnected() const { return m_IsConnected; }
  bool IsMute() const { return m_IsMute; }
  bool IsSpeaker() const { return m_IsSpeaker; }

  // Both start voice where it is stopped. Without the permission to record they ask for it, and
  // the start follows when the game is in front again. Without a voice server or the library they
  // raise OnError.
  void ToggleMute();
  void ToggleSpeaker();
  void StopClient();

  // In place of the native library, before the first start.
  void UseLibrary(VoiceChatInterface library) { m_Library = std::move(library); }

  void Init() override;
  void OnUpdate() override;
  void OnFocus(bool hasFocus) override;
  void OnQuit() override;

 private:
  using Switch = void (VoiceChatManager::*)();

  void OnSendVoiceBroadcast(const engine::Shared<net::SendVoiceBroadcast>& broadcast);
  static void HandleConnectStatusCallback(int32_t status);
  void FollowParty();
  bool CanStart();
  static bool HasUserAuthorizedPermission();
  void Toggle(Switch flip);
  void AskForPermission(Switch flip);
  void InitClient();
  void StartClient();
  void Release();
  void FlipMicrophone();
  void FlipSpeaker();
  void SetMute(bool isMute);
  void SetSpeaker(bool isOn);

  std::optional<VoiceChatInterface> m_Library;
  ClientUIFunctions m_ClientUIFunctions;  // It stays empty, since no status is shown.
  // The party's voice server; none until the lobby has named one.
  engine::Shared<net::SendVoiceBroadcast> m_SendVoiceBroadcast;
  engine::Ref<data::VornPartySetupCache> m_Party;
  engine::Shared<engine::AudioMixerGroup> m_VolumeGroup;
  engine::Callback<> OnGrantedPermission;
  std::thread m_Thread;
  std::atomic<bool> m_IsConnected = false;  // The polling thread runs while it is set.
  bool m_IsInParty = false;
  bool m_IsInitialized = false;
  bool m_IsMute = true;
  bool m_IsSpeaker = false;
};

}  // namespace social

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

// Starts, updates and stops the voice library, and stores whether the microphone and the speaker
// are on. The speaker is always on while the microphone is. It exists in every scene, so voice
// continues from the party into its match. It stops when the party ends.
class VoiceChatManager : public framework::ZarnSingleton<VoiceChatManager> {
 public:
  // Raised after every change that affects the buttons.
  engine::Event<> OnToggleState;
  // Raised with the reason why voice cannot start.
  engine::Event<const std::string&> OnError;

  VoiceChatManager();
  ~VoiceChatManager() override;

  bool IsInitialized() const { return m_IsInitialized; }
  bool IsConnected() const { return m_IsConnected; }
  bool IsMute() const { return m_IsMute; }
  bool IsSpeaker() const { return m_IsSpeaker; }
  bool IsInParty() const { return m_IsInParty; }

  // Both start voice if it is stopped. Without the permission to record, they request it, and voice
  // starts when the game is in the foreground again. Without a voice server or the library, they
  // raise OnError.
  void ToggleMute();
  void ToggleSpeaker();
  void StopClient();

  // Replaces the native library. Call it before the first start.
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
  ClientUIFunctions m_ClientUIFunctions;  // empty, because the game shows no status
  // The party's voice server; none until the lobby has sent one.
  engine::Shared<net::SendVoiceBroadcast> m_SendVoiceBroadcast;
  engine::Ref<data::VornPartySetupCache> m_Party;
  engine::Shared<engine::AudioMixerGroup> m_VolumeGroup;
  engine::Callback<> OnGrantedPermission;
  std::thread m_Thread;
  std::atomic<bool> m_IsConnected = false;  // the polling thread runs while this is set
  bool m_IsInParty = false;
  bool m_IsInitialized = false;
  bool m_IsMute = true;
  bool m_IsSpeaker = false;
};

}  // namespace social

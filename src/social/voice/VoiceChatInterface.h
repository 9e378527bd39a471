#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

#include "social/voice/VoiceChatCallbacks.h"

namespace engine {
class NativeLibrary;
}

namespace social {

// The functions of the voice library, which records, sends and plays speech. The polling thread
// calls UpdateClient, and the main thread calls all others.
struct VoiceChatInterface {
  static constexpr const char* DLL_PATH = "tq7client";

  // None if the library or one of its functions is missing.
  static std::optional<VoiceChatInterface> Load();

  std::function<void(void* clientUIFunctions)> InitClientLib;
  std::function<void()> DestroyClientLib;
  std::function<void()> UpdateClient;
  std::function<void(const char* address, unsigned port, int32_t userId)> StartConnection;
  std::function<void()> StopConnection;
  std::function<void(int32_t)> SetMute;
  std::function<void(int32_t)> SetSpeaker;
  std::function<void(float gain)> SetVolume;  // empty if the library has no volume control
  std::shared_ptr<engine::NativeLibrary> Library;
};

}  // namespace social

/*
 * Loads the voice library at run time and binds its functions by name. The result is empty if the
 * library or a required function is missing.
 */
#include "social/voice/VoiceChatInterface.h"

#include <string>

#include "engine/device/NativeLibrary.h"

namespace social {
namespace {

template <class... Arguments>
bool Bind(std::function<void(Arguments...)>& operation, const engine::NativeLibrary& library,
          const char* name) {
  // If DLL_PATH were "voice", setMute would be looked up as "voice_setMute".
  const std::string symbol = VoiceChatInterface::DLL_PATH + std::string("_") + name;
  // The library's functions return an int32_t, which the void signature of the operation discards.
  operation = library.Find<int32_t(Arguments...)>(symbol.c_str());
  return bool(operation);
}

}  // namespace

std::optional<VoiceChatInterface> VoiceChatInterface::Load() {
  VoiceChatInterface voice{.Library = engine::NativeLibrary::Open(DLL_PATH)};
  if (!voice.Library) return {};
  const auto bind = [&](auto& operation, const char* name) {
    return Bind(operation, *voice.Library, name);
  };
  const bool isWhole = bind(voice.InitClientLib, "initClientLib") &&
                       bind(voice.DestroyClientLib, "destroyClientLib") &&
                       bind(voice.UpdateClient, "updateClient") &&
                       bind(voice.StartConnection, "startConnection") &&
                       bind(voice.StopConnection, "stopConnection") &&
                       bind(voice.SetMute, "setMute") && bind(voice.SetSpeaker, "setSpeaker");
  if (!isWhole) return {};
  // Volume is optional and its absence does not fail the load, so check that SetVolume is set
  // before calling it.
  bind(voice.SetVolume, "setVolume");
  return voice;
}

}  // namespace social

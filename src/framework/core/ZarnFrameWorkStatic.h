#pragma once

#include <cstdint>

#include "engine/core/Application.h"
#include "engine/reflect/Enum.h"

namespace framework {

ENUM(ZarnBuildMode, int32_t, Production, Staging, Dev, Design, Qa, OfficialDevelop);
ENUM(ZarnServerMode, int32_t, Server, Client);
ENUM(TestMode, int32_t, Normal, Local);
ENUM(ZarnLanguageMode, int32_t, Korea, English, Max);

inline constexpr int32_t PlatformAndroid = 11;

// Global facts about the program, above all its role. There is one object for each application.
struct ZarnFrameWorkStatic {
  bool SystemInit = false;       // the services have been created and initialised
  bool SystemAvailable = false;  // the services have been restored
  int32_t ScreenWidth = 1280;
  int32_t ScreenHeight = 720;
  ZarnBuildMode ModeBuild = ZarnBuildMode::Dev;
  ZarnLanguageMode ModeLanguage = ZarnLanguageMode::Korea;
  int32_t PlatformRuntime = PlatformAndroid;
  bool IsServer = false;      // headless battle server
  bool IsLocal = false;       // client under local test
  bool IsStandalone = false;  // the client applies the rules itself, without a server
  bool ShowLocalSetting = false;

  static ZarnFrameWorkStatic& Current() { return engine::Local<ZarnFrameWorkStatic>(); }
};

inline bool IsServer() {
  return ZarnFrameWorkStatic::Current().IsServer;
}
inline bool IsLocal() {
  return ZarnFrameWorkStatic::Current().IsLocal;
}
inline bool IsStandalone() {
  return ZarnFrameWorkStatic::Current().IsStandalone;
}
// Whether this process applies the game's rules instead of waiting for the server.
inline bool AppliesRules() {
  return IsServer() || IsStandalone();
}
// Debug features are available in every build mode except production.
inline bool IsProduction() {
  return ZarnFrameWorkStatic::Current().ModeBuild == ZarnBuildMode::Production;
}

}  // namespace framework

#pragma once

#include "engine/device/Device.h"

namespace framework {

// Says what only a debug build of the game would want to hear: here it costs nothing and does
// nothing. What the program must report goes to engine::LogMessage, LogWarning and LogError.
struct ZarnLog {
  template <class... Args>
  static void Log(const Args&...) {}
  template <class... Args>
  static void LogChannel(const Args&...) {}
  template <class... Args>
  static void LogWarning(const Args&...) {}
  template <class... Args>
  static void LogError(const Args&...) {}
  static bool IsDebugBuild() { return engine::Device::IsDebugBuild(); }
};

}  // namespace framework

#pragma once

#include "engine/device/Device.h"

namespace framework {

// Debug-only logging, which does nothing in this build. Anything that the program must report goes
// to engine::LogMessage, LogWarning or LogError.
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

#pragma once

#include <string>

#include "engine/reflect/Enum.h"

namespace engine {

ENUM(PlatformKind, int32_t, MacOS = 1, Windows = 2, IPhone = 8, Android = 11, Linux = 13);
ENUM(FormFactor, uint8_t, Unknown, Handheld, Console, Desktop);

// What the program runs on.
struct Device {
  static PlatformKind Platform();
  static FormFactor Form();
  static std::string Name();
  static std::string Model();
  static std::string SystemText();
  // Random, made at the first run and kept with the program's files. Whoever knows it can sign in
  // as this device's guest: it is no name to show around.
  static std::string Id();

  // From 0 to 1; -1 where it is unknown.
  static float BatteryLevel();
  static bool IsCharging();  // or full
  // Only a handheld device does.
  static void Vibrate(int milliseconds = 400);

  static std::string Clipboard();
  static void SetClipboard(const std::string& text);

  static bool IsDebugBuild();
};

}  // namespace engine

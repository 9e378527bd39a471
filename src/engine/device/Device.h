#pragma once

#include <string>

#include "engine/reflect/Enum.h"

namespace engine {

ENUM(PlatformKind, int32_t, MacOS = 1, Windows = 2, IPhone = 8, Android = 11, Linux = 13);
ENUM(FormFactor, uint8_t, Unknown, Handheld, Console, Desktop);

// The device on which the program runs.
struct Device {
  static PlatformKind Platform();
  static FormFactor Form();
  static std::string Name();
  static std::string Model();
  static std::string SystemText();
  // A random id, created at the first start and stored with the program's files. It must stay
  // secret, because it is enough to sign in as this device's guest.
  static std::string Id();
  // False if the id will be lost with this run, because the disk is full or cannot be written.
  static bool KeepsId();

  // From 0 to 1, or -1 if unknown.
  static float BatteryLevel();
  static bool IsCharging();  // or fully charged
  // Works only on handheld devices.
  static void Vibrate(int milliseconds = 400);

  static std::string Clipboard();
  static void SetClipboard(const std::string& text);

  // What the player's keyboard shows on the key that has this letter on an American one.
  static std::string KeyCap(char letter);

  static bool IsDebugBuild();
};

}  // namespace engine

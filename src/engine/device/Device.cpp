/*
 * Answers questions about the device through SDL, uname and a system file, with a fallback where a
 * source gives nothing. State that must last between calls, such as the vibrator, the clipboard
 * text and the id store, is kept with Local. Clipboard and key names depend on SDL's video part,
 * which HasDisplay checks.
 */
#include "engine/device/Device.h"

#include <SDL.h>
#include <sys/utsname.h>

#include "engine/core/Application.h"
#include "engine/device/Files.h"
#include "engine/device/ProtectedStore.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

utsname System() {
  // Zeroed, so the fields are empty texts if uname fails.
  utsname system{};
  uname(&system);
  return system;
}

// A phone's vibrator is its first haptic device.
struct Vibrator {
  Vibrator() {
    // Motor stays null if there is no haptic device, and Vibrate then does nothing.
    if (SDL_InitSubSystem(SDL_INIT_HAPTIC) != 0) return;
    Motor = SDL_HapticOpen(0);
    if (Motor) SDL_HapticRumbleInit(Motor);
  }
  ~Vibrator() {
    // The device must be closed before its subsystem ends.
    if (Motor) SDL_HapticClose(Motor);
    SDL_QuitSubSystem(SDL_INIT_HAPTIC);
  }

  SDL_Haptic* Motor = nullptr;
};

// Without a display there is no system clipboard, so the text stays in the application.
struct OwnClipboard {
  std::string Text;
};

// A separate store, because deleting accounts must not change the device's id.
struct OwnId : ProtectedStore {
  OwnId() : ProtectedStore("device") {}
};

bool HasDisplay() {
  return SDL_WasInit(SDL_INIT_VIDEO) != 0;
}

}  // namespace

PlatformKind Device::Platform() {
#if defined(__ANDROID__)
  return PlatformKind::Android;
#else
  return PlatformKind::Linux;
#endif
}

FormFactor Device::Form() {
  return Platform() == PlatformKind::Android ? FormFactor::Handheld : FormFactor::Desktop;
}

std::string Device::Name() {
  return System().nodename;
}

std::string Device::Model() {
  const std::string model = ReadWholeFile("/sys/class/dmi/id/product_name").value_or("");
  // Without a product name, this is the processor type, such as x86_64.
  return Trim(model).empty() ? System().machine : std::string(Trim(model));
}

std::string Device::SystemText() {
  const utsname system = System();
  return Format("{0} {1} {2}", system.sysname, system.release, system.machine);
}

std::string Device::Id() {
  ProtectedStore& store = Local<OwnId>();
  std::string id = store.Get("id");
  if (!id.empty()) return id;
  // Gives 32 digits. Without the cast to uint8_t, a byte such as 0xA0 could become the negative
  // number -96.
  for (const char byte : RandomBytes(16)) id += Format("{0:x2}", int(uint8_t(byte)));
  store.Set("id", id);
  store.Save();
  return id;
}

bool Device::KeepsId() {
  return Local<OwnId>().Save();
}

float Device::BatteryLevel() {
  int percent = -1;
  SDL_GetPowerInfo(nullptr, &percent);
  // SDL reports -1 if the level is unknown; 57 becomes 0.57.
  return percent < 0 ? -1.0f : float(percent) / 100;
}

bool Device::IsCharging() {
  const SDL_PowerState state = SDL_GetPowerInfo(nullptr, nullptr);
  // A full battery on the charger counts too.
  return state == SDL_POWERSTATE_CHARGING || state == SDL_POWERSTATE_CHARGED;
}

void Device::Vibrate(int milliseconds) {
  if (Form() != FormFactor::Handheld || Application::Current().IsHeadless()) return;
  if (SDL_Haptic* motor = Local<Vibrator>().Motor)
    SDL_HapticRumblePlay(motor, 1, uint32_t(milliseconds));
}

std::string Device::Clipboard() {
  if (!HasDisplay()) return Local<OwnClipboard>().Text;
  char* text = SDL_GetClipboardText();
  // Copied first, because SDL's text must be freed here.
  const std::string copy = text;
  SDL_free(text);
  return copy;
}

void Device::SetClipboard(const std::string& text) {
  if (HasDisplay()) {
    SDL_SetClipboardText(text.c_str());
  } else {
    Local<OwnClipboard>().Text = text;
  }
}

std::string Device::KeyCap(char letter) {
  constexpr SDL_Keycode EndOfLatin = 0x250;
  // The letter must be a capital from A to Z. It names the place on an American keyboard: on a
  // French one, Q gives A.
  const SDL_Keycode code =
      HasDisplay() ? SDL_GetKeyFromScancode(SDL_Scancode(SDL_SCANCODE_A + letter - 'A')) : 0;
  // Keyboards for other scripts also have the American letters.
  return code > ' ' && code < EndOfLatin ? SDL_GetKeyName(code) : std::string(1, letter);
}

bool Device::IsDebugBuild() {
#if defined(NDEBUG)
  return false;
#else
  return true;
#endif
}

}  // namespace engine

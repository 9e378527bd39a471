#include "engine/device/OpenAddress.h"

#include <SDL.h>

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

bool IsWebAddress(const std::string& address) {
  const bool isWeb =
      StartsWithIgnoreCase(address, "http://") || StartsWithIgnoreCase(address, "https://");
  return isWeb && std::none_of(address.begin(), address.end(),
                               [](char c) { return (c >= 0 && c <= ' ') || c == 0x7f; });
}

}  // namespace

bool OpenAddress(const std::string& address) {
  if (!IsWebAddress(address)) {
    LogWarning("not opened, because it is no web address: " + address);
    return false;
  }
  // The opener gets the address as an argument, without a shell in between.
  return !Application::Current().IsHeadless() && SDL_OpenURL(address.c_str()) == 0;
}

}  // namespace engine

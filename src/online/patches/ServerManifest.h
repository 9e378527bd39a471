#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "online/patches/PatchFile.h"

namespace online {

// Startfresh: everything on the device goes when the version changes.
ENUM(PatcherAction, int32_t, None, Startfresh);

// What the patch host offers for one platform.
struct ServerManifest {
  std::string Project;
  PatcherAction Action = PatcherAction::None;
  uint32_t Version = 0;  // of all content together
  std::vector<PatchFile> Files;

  // Throws std::runtime_error where any part of it cannot be used.
  static ServerManifest Read(const std::string& xml);
};

}  // namespace online

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "online/patches/PatchFile.h"

namespace online {

// With Startfresh, all downloaded files are deleted when the version changes.
ENUM(PatcherAction, int32_t, None, Startfresh);

// What the patch host offers for one platform.
struct ServerManifest {
  std::string Project;
  PatcherAction Action = PatcherAction::None;
  uint32_t Version = 0;  // One number for all content together.
  std::vector<PatchFile> Files;

  // Throws std::runtime_error if any part of the document is invalid.
  static ServerManifest Read(const std::string& xml);
};

}  // namespace online

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "online/patches/PatchFile.h"
#include "online/patches/ServerManifest.h"
#include "online/patches/ZarnPatcherSymbol.h"

namespace online {

// What this device has of the patch host's files, and what it still has to download.
struct ClientManifest {
  std::string ToolVersion = ZarnPatcherSymbol::TOOL_VERSION;
  std::string Project;
  uint32_t Version = 0;
  bool Valid = false;  // no file is missing
  std::vector<PatchFile> Files;

  // Takes over what the host offers: new and changed files are not valid any more, and those that
  // it does not offer are forgotten. Returns the relative names of the files that it has withdrawn.
  std::vector<std::string> Merge(const ServerManifest& server);
  // Of the files that are not valid.
  double MissingBytes() const;

  // Throws std::runtime_error where any part of it cannot be used.
  static ClientManifest Read(const std::string& xml);
  std::string Write() const;
};

}  // namespace online

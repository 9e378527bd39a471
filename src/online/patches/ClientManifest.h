#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "online/patches/PatchFile.h"
#include "online/patches/ServerManifest.h"
#include "online/patches/ZarnPatcherSymbol.h"

namespace online {

// The files from the patch host that this device has, and those that it still has to download.
struct ClientManifest {
  std::string ToolVersion = ZarnPatcherSymbol::TOOL_VERSION;
  std::string Project;
  uint32_t Version = 0;
  bool Valid = false;  // no file is missing
  std::vector<PatchFile> Files;

  // Merges the host's manifest: new and changed files become invalid, and unlisted ones are
  // dropped.
  void Merge(const ServerManifest& server);
  // Returns the total size of the files that are not valid.
  double MissingBytes() const;

  // Throws std::runtime_error if any part of the document is invalid.
  static ClientManifest Read(const std::string& xml);
  std::string Write() const;
};

}  // namespace online

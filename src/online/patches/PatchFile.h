#pragma once

#include <cstdint>
#include <string>

#include "engine/reflect/Enum.h"

namespace pugi {
class xml_node;
}

namespace online {

// A file's state in the host's manifest. Max stands for an unknown state, which is ignored.
ENUM(FileStatus, int32_t, Basic, Update, Delete, Max);

// One downloadable file, as both manifests describe it.
struct PatchFile {
  std::string Path;  // its folder: segments joined by "/", empty for the top one
  std::string Name;
  uint32_t Version = 0;
  int64_t Byte = 0;
  uint32_t Crc = 0;                      // CRC-32; 0 is unchecked
  FileStatus State = FileStatus::Basic;  // on the host
  bool Valid = false;                    // the copy on this device is complete and up to date

  // Returns the path below the patch folder, which is also the name of the bundle.
  std::string RelativeName() const { return Path.empty() ? Name : Path + "/" + Name; }

  // Throws std::runtime_error where an attribute is missing or makes no sense, or where the file
  // would lie outside the folder of patches or over one of the manifests.
  static PatchFile Read(const pugi::xml_node& element);
};

// Reads an integer from 0 to max. Throws std::runtime_error if it is missing or out of range.
int64_t ReadPatchNumber(const pugi::xml_node& element, const char* attribute, int64_t max);

}  // namespace online

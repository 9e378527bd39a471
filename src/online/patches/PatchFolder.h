#pragma once

#include <optional>
#include <string>

#include "online/patches/ClientManifest.h"

namespace online {

// The downloaded files of one platform on this device, with both manifests. Any thread, but only
// one at a time may change it.
class PatchFolder {
 public:
  PatchFolder() = default;
  // A cache keeps the files that the host has withdrawn.
  explicit PatchFolder(std::string path, bool isCache = false) : m_Path(std::move(path)), m_IsCache(isCache) {}

  const std::string& Path() const { return m_Path; }

  // Compares the files with what the host offers, deletes those that it has withdrawn, and keeps
  // the result. Changes nothing and throws std::runtime_error where the host's manifest cannot be
  // used.
  ClientManifest Compare(const std::string& serverXml) const;
  // None where there is none that can be used.
  std::optional<ClientManifest> ReadManifest() const;
  bool SaveManifest(const ClientManifest& manifest) const;

  // Where a file grows while it is downloaded. It has a name of its own for each content.
  std::string PartOf(const PatchFile& file) const;
  // Moves a complete download to its place. Returns why not, or an empty text.
  std::string Accept(const PatchFile& file) const;
  // Forgets what interrupted downloads have left.
  void DropParts() const;
  // Whether the file lies here with the checksum; 0 accepts any content.
  bool Holds(const std::string& relativeName, uint32_t crc) const;
  // Deletes everything. Throws std::runtime_error where that fails.
  void Wipe() const;

 private:
  std::string ServerFile() const;
  std::string ClientFile() const;

  std::string m_Path;
  bool m_IsCache = false;
};

}  // namespace online

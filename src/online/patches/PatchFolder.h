#pragma once

#include <optional>
#include <string>

#include "online/patches/ClientManifest.h"

namespace online {

// The downloaded files of one platform on this device, with both manifests. It may be used on any
// thread, but only one thread at a time may change it.
class PatchFolder {
 public:
  PatchFolder() = default;
  // A cache keeps the files that the host no longer offers.
  explicit PatchFolder(std::string path, bool isCache = false)
      : m_Path(std::move(path)), m_IsCache(isCache) {}

  const std::string& Path() const { return m_Path; }

  // Compares the files with the host's manifest, deletes those that it does not offer, because they
  // would hide newer files of the game, and stores the result. If the manifest is invalid, it
  // throws std::runtime_error and changes nothing.
  ClientManifest Compare(const std::string& serverXml) const;
  // Returns nothing if the client manifest is missing or invalid.
  std::optional<ClientManifest> ReadManifest() const;
  bool SaveManifest(const ClientManifest& manifest) const;

  // Returns the temporary path of a running download, which differs for each version and checksum.
  std::string PartOf(const PatchFile& file) const;
  // Verifies a finished download and moves it into place. Returns an error, or an empty text.
  std::string Accept(const PatchFile& file) const;
  // Deletes the temporary files of interrupted downloads.
  void DropParts() const;
  // Returns whether the file exists and has this checksum; 0 accepts any content.
  bool Holds(const std::string& relativeName, uint32_t crc) const;
  // Deletes everything. Throws std::runtime_error where that fails.
  void Wipe() const;

 private:
  // Throws std::runtime_error if the list cannot be written.
  void Keep(const std::string& file, const std::string& list) const;
  void DeleteAllBut(const ClientManifest& manifest) const;
  std::string ServerFile() const;
  std::string ClientFile() const;

  std::string m_Path;
  bool m_IsCache = false;
};

}  // namespace online

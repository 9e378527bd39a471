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
  explicit PatchFolder(std::string path) : m_Path(std::move(path)) {}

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

 private:
  std::string ServerFile() const;
  std::string ClientFile() const;
  void Wipe() const;

  std::string m_Path;
};

}  // namespace online

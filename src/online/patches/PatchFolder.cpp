#include "online/patches/PatchFolder.h"

#include <filesystem>
#include <fstream>
#include <set>
#include <stdexcept>
#include <vector>

#include "engine/device/Files.h"
#include "engine/text/Format.h"
#include "engine/text/Hash.h"
#include "online/patches/ZarnPatcherSymbol.h"

namespace online {
namespace {

namespace fs = std::filesystem;

// Returns nothing if the file is missing or invalid.
template <class Manifest>
std::optional<Manifest> TryRead(const std::string& file) {
  const std::optional<std::string> xml = engine::ReadWholeFile(file);
  if (!xml) return std::nullopt;
  try {
    return Manifest::Read(*xml);
  } catch (const std::runtime_error&) {
    return std::nullopt;
  }
}

uint32_t ChecksumOf(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  std::string bytes(1 << 18, 0);
  uint32_t checksum = 0;
  while (file) {
    file.read(bytes.data(), std::streamsize(bytes.size()));
    checksum = engine::Crc32({bytes.data(), std::size_t(file.gcount())}, checksum);
  }
  return checksum;
}

}  // namespace

ClientManifest PatchFolder::Compare(const std::string& serverXml) const {
  const ServerManifest server = ServerManifest::Read(serverXml);
  if (server.Action == PatcherAction::Startfresh) {
    const auto previous = TryRead<ServerManifest>(ServerFile());
    if (previous && previous->Version != server.Version) Wipe();
  }
  std::error_code error;
  fs::create_directories(m_Path, error);

  ClientManifest client = ReadManifest().value_or(ClientManifest{.Project = server.Project});
  client.Merge(server);
  // The client manifest is saved before files are deleted, so that a missing file never counts as
  // valid. The host's manifest is saved last, so that an interrupted Startfresh is repeated.
  Keep(ClientFile(), client.Write());
  if (!m_IsCache) DeleteAllBut(client);
  Keep(ServerFile(), serverXml + "\n");
  return client;
}

// On a full disk, a list that has not changed is left alone, and interrupted downloads make room
// for one that has.
void PatchFolder::Keep(const std::string& file, const std::string& list) const {
  if (engine::ReadWholeFile(file) == list || engine::ReplaceFile(file, list)) return;
  DropParts();
  if (!engine::ReplaceFile(file, list)) throw std::runtime_error("cannot write " + file);
}

void PatchFolder::DeleteAllBut(const ClientManifest& manifest) const {
  std::set<fs::path> named = {ServerFile(), ClientFile()};
  for (const PatchFile& file : manifest.Files) named.insert(fs::path(m_Path) / file.RelativeName());
  std::error_code error;
  std::vector<fs::path> others;
  for (const auto& entry : fs::recursive_directory_iterator(m_Path, error)) {
    if (!entry.is_directory() && !named.contains(entry.path())) others.push_back(entry.path());
  }
  for (const fs::path& other : others) fs::remove(other, error);
}

std::optional<ClientManifest> PatchFolder::ReadManifest() const {
  return TryRead<ClientManifest>(ClientFile());
}

bool PatchFolder::SaveManifest(const ClientManifest& manifest) const {
  return engine::ReplaceFile(ClientFile(), manifest.Write());
}

std::string PatchFolder::PartOf(const PatchFile& file) const {
  return engine::Format("{0}.part/{1}@{2}-{3}", m_Path, file.RelativeName(), file.Version,
                        file.Crc);
}

std::string PatchFolder::Accept(const PatchFile& file) const {
  const std::string part = PartOf(file);
  const fs::path place = fs::path(m_Path) / file.RelativeName();
  std::error_code error;
  std::string problem;
  if (int64_t(fs::file_size(part, error)) != file.Byte) {
    problem = "the size is not that in the manifest";
  } else if (file.Crc != 0 && ChecksumOf(part) != file.Crc) {
    problem = "the checksum is not that in the manifest";
  } else {
    fs::create_directories(place.parent_path(), error);
    if (!engine::MoveIntoPlace(part, place)) problem = "cannot write " + place.string();
  }
  if (!problem.empty()) fs::remove(part, error);
  return problem;
}

bool PatchFolder::Holds(const std::string& relativeName, uint32_t crc) const {
  const fs::path file = fs::path(m_Path) / relativeName;
  return fs::is_regular_file(file) && (crc == 0 || ChecksumOf(file) == crc);
}

void PatchFolder::DropParts() const {
  std::error_code ignored;
  fs::remove_all(m_Path + ".part", ignored);
}

std::string PatchFolder::ServerFile() const {
  return m_Path + "/" + ZarnPatcherSymbol::FILE_PATCHER_SERVER;
}

std::string PatchFolder::ClientFile() const {
  return m_Path + "/" + ZarnPatcherSymbol::FILE_PATCHER_CLIENT;
}

// The client manifest is deleted first, so that an interrupted wipe lists no missing file as valid.
void PatchFolder::Wipe() const {
  std::error_code error;
  fs::remove(ClientFile(), error);
  if (!error) fs::remove_all(m_Path, error);
  if (error) throw std::runtime_error("cannot delete " + m_Path + ": " + error.message());
  DropParts();
}

}  // namespace online

#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct zip;

namespace engine {

struct ZipEntry {
  std::string Name;   // as the archive writes it, which may be anything
  uint64_t Size = 0;  // as the archive claims
  bool IsFolder = false;
  bool IsLink = false;
};

// Reads a ZIP archive, whoever made it. One thread at a time.
class ZipArchive {
 public:
  // None, and the problem told, where there is no readable archive.
  static std::unique_ptr<ZipArchive> Open(const std::string& file, std::string& problem);
  static std::unique_ptr<ZipArchive> OpenBytes(std::string bytes, std::string& problem);
  ~ZipArchive();

  const std::vector<ZipEntry>& Entries() const { return m_Entries; }
  // False where there is no such entry, or it is damaged or bigger than allowed.
  bool Read(std::string_view name, std::string& bytes, uint64_t maxBytes = MaxEntryBytes) const;
  bool Read(std::size_t index, std::string& bytes, uint64_t maxBytes = MaxEntryBytes) const;

  static constexpr uint64_t MaxEntryBytes = 1 << 30;

 private:
  explicit ZipArchive(zip* archive);

  zip* m_Archive;
  std::unique_ptr<std::string> m_Bytes;  // where it was not opened from a file
  std::vector<ZipEntry> m_Entries;
};

struct UnpackLimits {
  uint64_t MaxBytes = uint64_t(4) << 30;
  std::size_t MaxEntries = 200000;
};

// Unpacks all of an archive into a folder, over what is there. The whole archive is read and
// checked before the first file takes its place: nothing leaves the folder, and a bad archive
// changes nothing. Returns what is wrong, or an empty text. Any thread: StartTask([=] { return
// UnpackZip(file, folder); })
std::string UnpackZip(const std::string& file, const std::string& folder,
                      const UnpackLimits& limits = {});

}  // namespace engine

#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct zip;

namespace engine {

struct ZipEntry {
  std::string Name;   // as written in the archive; do not trust it
  uint64_t Size = 0;  // as stated in the archive; do not trust it
  bool IsFolder = false;
  bool IsLink = false;
};

// Reads ZIP archives, including untrusted ones. Use it on one thread at a time.
class ZipArchive {
 public:
  // None if there is no readable archive, which `problem` then explains.
  static std::unique_ptr<ZipArchive> Open(const std::string& file, std::string& problem);
  static std::unique_ptr<ZipArchive> OpenBytes(std::string bytes, std::string& problem);
  ~ZipArchive();

  const std::vector<ZipEntry>& Entries() const { return m_Entries; }
  // False if the entry is missing, damaged or larger than allowed.
  bool Read(std::string_view name, std::string& bytes, uint64_t maxBytes = MaxEntryBytes) const;
  bool Read(std::size_t index, std::string& bytes, uint64_t maxBytes = MaxEntryBytes) const;

  static constexpr uint64_t MaxEntryBytes = 1 << 30;

 private:
  explicit ZipArchive(zip* archive);

  zip* m_Archive;
  std::unique_ptr<std::string> m_Bytes;  // the content, unless it was opened from a file
  std::vector<ZipEntry> m_Entries;
};

struct UnpackLimits {
  uint64_t MaxBytes = uint64_t(4) << 30;
  std::size_t MaxEntries = 200000;
};

// Unpacks an archive into a folder and overwrites existing files. The whole archive is checked
// before the first file is replaced, so an invalid archive changes nothing. Files cannot leave the
// folder. Returns the error, or an empty text. It may run on any thread: StartTask([=] { return
// UnpackZip(file, folder); })
std::string UnpackZip(const std::string& file, const std::string& folder,
                      const UnpackLimits& limits = {});

}  // namespace engine

/*
 * Builds zip files for tests from a list of names and texts, including entries marked as symbolic
 * links. PackZip replaces an existing file and throws if the archive cannot be opened or written.
 */
#pragma once

#include <sys/stat.h>
#include <zip.h>

#include <stdexcept>
#include <string>
#include <vector>

namespace engine {

struct PackedFile {
  std::string Name;
  std::string Text;
  // For a link, Text holds the path it points to.
  bool IsLink = false;
};

// Creates an archive. The names of its entries may be invalid.
inline void PackZip(const std::string& file, const std::vector<PackedFile>& entries) {
  zip_t* archive = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  if (archive == nullptr) throw std::runtime_error("cannot make " + file);
  for (const PackedFile& entry : entries) {
    // The source refers to the text without copying it, and libzip reads it only in zip_close, so
    // the entries must live until then.
    zip_source_t* source = zip_source_buffer(archive, entry.Text.data(), entry.Text.size(), 0);
    const zip_int64_t index = zip_file_add(archive, entry.Name.c_str(), source, 0);
    const zip_uint32_t mode = (entry.IsLink ? S_IFLNK : S_IFREG) | 0644;
    // Unix archives keep the file mode, which marks a link, in the upper 16 bits.
    zip_file_set_external_attributes(archive, zip_uint64_t(index), 0, ZIP_OPSYS_UNIX, mode << 16);
  }
  if (zip_close(archive) != 0) throw std::runtime_error(zip_strerror(archive));
}

}  // namespace engine

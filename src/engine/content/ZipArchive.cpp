/*
 * Wraps a libzip handle that either factory opens for reading and the destructor closes. The
 * constructor copies the name, size and kind of the entries into a list whose positions are
 * libzip's indices, so a name is looked up there and then read by index. An archive opened from
 * memory also keeps its bytes, because libzip reads them in place.
 */
#include "engine/content/ZipArchive.h"

#include <sys/stat.h>
#include <zip.h>

#include <algorithm>

namespace engine {
namespace {

std::string Explain(int code) {
  zip_error_t error;
  zip_error_init_with_code(&error, code);
  const std::string text = zip_error_strerror(&error);
  zip_error_fini(&error);
  return text;
}

}  // namespace

std::unique_ptr<ZipArchive> ZipArchive::Open(const std::string& file, std::string& problem) {
  int code = 0;
  zip* archive = zip_open(file.c_str(), ZIP_RDONLY, &code);
  if (archive != nullptr) return std::unique_ptr<ZipArchive>(new ZipArchive(archive));
  problem = Explain(code);
  return nullptr;
}

std::unique_ptr<ZipArchive> ZipArchive::OpenBytes(std::string bytes, std::string& problem) {
  // The string object lives on the heap, so its characters stay put when the pointer moves into
  // the archive.
  auto kept = std::make_unique<std::string>(std::move(bytes));
  zip_error_t error;
  zip_error_init(&error);
  zip_source_t* source = zip_source_buffer_create(kept->data(), kept->size(), 0, &error);
  zip* archive = source ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr;
  if (archive == nullptr) {
    problem = zip_error_strerror(&error);
    // An opened archive owns its source, but after a failure the source still has to be freed
    // here.
    if (source != nullptr) zip_source_free(source);
  }
  zip_error_fini(&error);
  if (archive == nullptr) return nullptr;
  std::unique_ptr<ZipArchive> opened(new ZipArchive(archive));
  opened->m_Bytes = std::move(kept);
  return opened;
}

ZipArchive::ZipArchive(zip* archive) : m_Archive(archive) {
  const zip_int64_t count = zip_get_num_entries(archive, 0);
  m_Entries.resize(std::size_t(std::max<zip_int64_t>(count, 0)));
  for (std::size_t i = 0; i < m_Entries.size(); ++i) {
    ZipEntry& entry = m_Entries[i];
    zip_stat_t stat;
    // An entry without details stays blank instead of being left out, which would shift the
    // indices.
    if (zip_stat_index(archive, i, 0, &stat) != 0) continue;
    if (stat.valid & ZIP_STAT_NAME) entry.Name = stat.name;
    if (stat.valid & ZIP_STAT_SIZE) entry.Size = stat.size;
    entry.IsFolder = entry.Name.ends_with('/');
    zip_uint8_t system = 0;
    zip_uint32_t attributes = 0;
    zip_file_get_external_attributes(archive, i, 0, &system, &attributes);
    // For Unix the upper 16 bits hold the file mode: 0xA1FF0000 gives 0120777, a link.
    entry.IsLink = system == ZIP_OPSYS_UNIX && S_ISLNK(attributes >> 16);
  }
}

ZipArchive::~ZipArchive() {
  zip_discard(m_Archive);
}

bool ZipArchive::Read(std::string_view name, std::string& bytes, uint64_t maxBytes) const {
  const auto found = std::find_if(m_Entries.begin(), m_Entries.end(),
                                  [&](const ZipEntry& entry) { return entry.Name == name; });
  return found != m_Entries.end() && Read(std::size_t(found - m_Entries.begin()), bytes, maxBytes);
}

bool ZipArchive::Read(std::size_t index, std::string& bytes, uint64_t maxBytes) const {
  bytes.clear();
  zip_file_t* file = zip_fopen_index(m_Archive, index, 0);
  if (file == nullptr) return false;
  // Counts the bytes that are really read, because the size in the archive may be wrong.
  char part[1 << 16];
  zip_int64_t count = 0;
  while ((count = zip_fread(file, part, sizeof part)) > 0 && bytes.size() <= maxBytes) {
    bytes.append(part, std::size_t(count));
  }
  // With a limit of 100000, two full parts make 131072 bytes and end the loop. If the entry ends
  // just there, count is 0, so the size must be checked again.
  return zip_fclose(file) == 0 && count == 0 && bytes.size() <= maxBytes;
}

}  // namespace engine

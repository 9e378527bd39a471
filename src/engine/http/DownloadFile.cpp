/*
 * Collects a download in a ".part" file next to its target, with the server's mark in a second
 * file. The constructor finds out what is left from before, then Continue or StartOver opens the
 * part file for Write, and Finish moves it into place.
 */
#include "engine/http/DownloadFile.h"

#include <filesystem>

#include "engine/device/Files.h"

namespace engine {

DownloadFile::DownloadFile(std::string path) : m_Path(std::move(path)) {
  std::error_code error;
  std::filesystem::create_directories(std::filesystem::path(m_Path).parent_path(), error);
  const uintmax_t size = std::filesystem::file_size(PartPath(), error);
  if (error || size < 2) return;
  m_Mark = ReadWholeFile(MarkPath()).value_or("");
  // The last byte is requested again, because servers reject a range that starts at the end.
  if (!m_Mark.empty()) m_Size = int64_t(size) - 1;
}

bool DownloadFile::Continue() {
  std::error_code error;
  // Cuts off the byte that is requested again: of 1000 bytes, 999 stay, and new ones are appended
  // from there.
  std::filesystem::resize_file(PartPath(), uintmax_t(m_Size), error);
  m_Part.open(PartPath(), std::ios::binary | std::ios::app);
  return !error && m_Part.good();
}

bool DownloadFile::StartOver(const std::string& mark) {
  Discard();
  m_Part.open(PartPath(), std::ios::binary | std::ios::trunc);
  if (!mark.empty()) std::ofstream(MarkPath(), std::ios::binary) << mark;
  return m_Part.good();
}

bool DownloadFile::Write(std::string_view bytes) {
  return m_Part.write(bytes.data(), std::streamsize(bytes.size())).good();
}

bool DownloadFile::Finish() {
  // Closing writes out buffered bytes, so a full disk may show only now.
  m_Part.close();
  if (m_Part.fail() || !MoveIntoPlace(PartPath(), m_Path)) return false;
  std::error_code ignored;
  std::filesystem::remove(MarkPath(), ignored);
  return true;
}

void DownloadFile::Discard() {
  m_Part.close();
  m_Size = 0;
  std::error_code ignored;
  std::filesystem::remove(PartPath(), ignored);
  std::filesystem::remove(MarkPath(), ignored);
}

}  // namespace engine

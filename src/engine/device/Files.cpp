/*
 * Reads and replaces whole files on a POSIX system and picks the folders where a program keeps its
 * data. New content goes to a file beside the old one, reaches the disk and is then renamed over
 * it, so ReplaceFile relies on MoveIntoPlace for the last step. TakeDataFolder tries numbered
 * folders until TakeFolder accepts one of them.
 */
#include "engine/device/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "engine/core/Application.h"

namespace engine {
namespace {

// Returns when all data are on the disk.
bool Sync(const std::string& path) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return false;
  const bool isSynced = fsync(file) == 0;
  close(file);
  return isSynced;
}

bool WriteAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t written = write(file, bytes.data(), bytes.size());
    if (written < 0) return false;
    // A write may take only a part of the bytes, so the rest goes into the next round.
    bytes.remove_prefix(std::size_t(written));
  }
  return true;
}

// The folder for programs' data in the user's home; empty if there is no home.
std::filesystem::path DataHome() {
  const char* folder = std::getenv("XDG_DATA_HOME");
  if (folder != nullptr && *folder != 0) return folder;
  const char* home = std::getenv("HOME");
  return home != nullptr ? std::filesystem::path(home) / ".local/share" : std::filesystem::path();
}

}  // namespace

std::optional<std::string> ReadWholeFile(const std::string& path) {
  std::error_code error;  // for whatever is no file
  const std::uintmax_t size = std::filesystem::file_size(path, error);
  std::ifstream file(path, std::ios::binary);
  if (error || !file) return std::nullopt;
  std::string bytes(size, 0);
  file.read(bytes.data(), std::streamsize(size));
  bytes.resize(std::size_t(file.gcount()));  // files of the system say too much
  return bytes;
}

bool ReplaceFile(const std::string& path, std::string_view bytes, FileAccess access) {
  std::error_code ignored;
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
  const std::string aside = path + ".new";
  const mode_t mode = access == FileAccess::OwnerOnly ? 0600 : 0644;
  unlink(aside.c_str());  // a file from before a crash may have other permissions
  const int file = open(aside.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode);
  if (file < 0) return false;
  const bool isWritten = WriteAll(file, bytes);
  // The file is closed even after a failed write, and close itself can report a write error that
  // came late.
  const bool isClosed = close(file) == 0;
  if (isWritten && isClosed && MoveIntoPlace(aside, path)) return true;
  unlink(aside.c_str());
  return false;
}

bool MoveIntoPlace(const std::string& written, const std::string& path) {
  // The data must be on the disk before the rename; otherwise a crash could leave the new name
  // with incomplete content.
  if (!Sync(written) || std::rename(written.c_str(), path.c_str()) != 0) return false;
  const std::string folder = std::filesystem::path(path).parent_path().string();
  // The rename itself is stored in the folder, which needs its own sync. Its failure is not
  // reported, because the old file is already replaced.
  Sync(folder.empty() ? "." : folder);
  return true;
}

std::string DataFolder(const std::string& name) {
  const std::filesystem::path base = DataHome();
  return base.empty() ? std::string() : (base / name).string();
}

bool TakeFolder(const std::string& folder) {
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  const std::string lock = folder + "/lock";
  int file = open(lock.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  // A lock file that cannot be written may still be readable, and that is enough for flock.
  if (file < 0) file = open(lock.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return true;
  // Stays open, which keeps the lock until the process ends.
  if (flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return true;
  close(file);
  return false;
}

std::string TakeDataFolder(const std::string& name) {
  constexpr int Most = 1000;
  // The name "game" gives game, game-2, game-3 and so on up to game-1000.
  for (int number = 1; number <= Most; ++number) {
    const std::string folder = DataFolder(number == 1 ? name : name + "-" + std::to_string(number));
    if (folder.empty() || TakeFolder(folder)) return folder;
  }
  return {};
}

std::string InstallationFolder() {
  // If the program is /game/build/app and /game/build/content does not exist, the result is /game.
  const auto programs = std::filesystem::canonical("/proc/self/exe").parent_path();
  return std::filesystem::is_directory(programs / "content") ? programs : programs.parent_path();
}

std::string StreamingFolder() {
  const std::vector<std::string>& folders = Application::Current().Options().ContentFolders;
  // The last content folder counts; a relative one starts at the working directory.
  const std::string common = folders.empty() ? "content" : folders.back();
  return std::filesystem::absolute(common + "/Streaming").string();
}

}  // namespace engine

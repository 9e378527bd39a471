/*
 * Unpacks a zip archive into a folder in three steps. All entries are checked before anything is
 * written, their content then goes to a side folder, and only when that is complete are the files
 * moved to their places. A damaged entry is therefore found before existing files are replaced.
 * Each step returns an empty text on success and otherwise the problem, which ends the work.
 */
#include <filesystem>
#include <fstream>

#include "engine/content/ZipArchive.h"
#include "engine/device/Files.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// True for a path that stays below the folder on every supported system.
bool IsSafe(const std::string& name) {
  if (name.empty() || name.starts_with('/')) return false;
  for (const char c : name) {
    // On Windows a backslash separates folders and a colon follows a drive letter, even where
    // other systems allow both in names.
    if (c == '\\' || c == ':' || static_cast<unsigned char>(c) < 0x20) return false;
  }
  // Whole parts are compared, so "a..b" passes and "a/../b" does not.
  for (const fs::path& part : fs::path(name)) {
    if (part == ".." || part == ".") return false;
  }
  return true;
}

// False if a part of the path is a link that leads elsewhere.
bool StaysBelow(const fs::path& folder, const std::string& name) {
  fs::path path = folder;
  for (const fs::path& part : fs::path(name)) {
    path /= part;
    std::error_code missing;
    // A part that does not exist yet is no link and passes; the error code keeps the query from
    // throwing.
    if (fs::is_symlink(fs::symlink_status(path, missing))) return false;
  }
  return true;
}

std::string Check(const ZipArchive& archive, const fs::path& folder, const UnpackLimits& limits) {
  if (archive.Entries().size() > limits.MaxEntries) return "it has too many entries";
  uint64_t size = 0;
  for (const ZipEntry& entry : archive.Entries()) {
    if (!IsSafe(entry.Name) || entry.IsLink || !StaysBelow(folder, entry.Name)) {
      return "the entry \"" + entry.Name + "\" leads out of the folder";
    }
    // Subtracting avoids an overflow of the sum, and size never exceeds the limit. With a limit of
    // 100 and 60 used, an entry of 41 fails.
    if (entry.Size > limits.MaxBytes - size) return "it holds too much";
    size += entry.Size;
  }
  return {};
}

std::string UnpackAside(const ZipArchive& archive, const fs::path& aside, uint64_t maxBytes) {
  for (std::size_t i = 0; i < archive.Entries().size(); ++i) {
    const ZipEntry& entry = archive.Entries()[i];
    const fs::path path = aside / entry.Name;
    if (entry.IsFolder) {
      fs::create_directories(path);
      continue;
    }
    std::string bytes;
    if (!archive.Read(i, bytes, std::min(maxBytes, ZipArchive::MaxEntryBytes))) {
      return "the entry \"" + entry.Name + "\" is damaged or too big";
    }
    // Counts the bytes really read, so the limit does not rest on the sizes that Check added up.
    maxBytes -= bytes.size();
    fs::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    file.write(bytes.data(), std::streamsize(bytes.size()));
    // Flushing brings out write errors, such as a full disk, while they can still be returned.
    if (!file.flush()) return "the disk does not take " + entry.Name;
  }
  return {};
}

// Moves the files in the order of the archive. The last file can therefore mark a complete
// unpacking.
std::string MoveAll(const ZipArchive& archive, const fs::path& aside, const fs::path& folder) {
  // If two entries share a name, the later content has replaced the earlier one, and the second
  // turn finds nothing left to move.
  for (const ZipEntry& entry : archive.Entries()) {
    const fs::path place = folder / entry.Name;
    fs::create_directories(entry.IsFolder ? place : place.parent_path());
    // The archive may have two entries with this name.
    const bool isMoved = entry.IsFolder || !fs::exists(aside / entry.Name) ||
                         MoveIntoPlace(aside / entry.Name, place);
    if (!isMoved) return entry.Name + " cannot take its place";
  }
  return {};
}

}  // namespace

std::string UnpackZip(const std::string& file, const std::string& folder,
                      const UnpackLimits& limits) {
  std::string problem;
  const auto archive = ZipArchive::Open(file, problem);
  if (!archive) return problem;
  problem = Check(*archive, folder, limits);
  if (!problem.empty()) return problem;
  const fs::path aside = fs::path(folder) / ".unpacking";
  try {
    // Removes what an interrupted run may have left, so that it cannot mix with the new files.
    fs::remove_all(aside);
    fs::create_directories(aside);
    problem = UnpackAside(*archive, aside, limits.MaxBytes);
    if (problem.empty()) problem = MoveAll(*archive, aside, folder);
  } catch (const fs::filesystem_error& error) {
    problem = error.what();
  }
  std::error_code ignored;
  // Runs after success and failure alike. An error here does not change the result.
  fs::remove_all(aside, ignored);
  return problem;
}

}  // namespace engine

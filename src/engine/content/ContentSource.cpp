/*
 * Indexes the files of a folder or archive by a normalised path without extension, so that lookups
 * ignore letter case and extensions. Refresh fills the index from the virtual ListFiles, and the
 * lookups consult just this index, so a file added later stays unseen until the next Refresh.
 * Lookups that return a file give the spelling of the source, which Read needs.
 */
#include "engine/content/ContentSource.h"

#include <algorithm>
#include <filesystem>

#include "engine/content/ZipArchive.h"
#include "engine/device/Files.h"
#include "engine/text/Strings.h"

namespace engine {

// A dot counts only behind the last slash: "v1.2/Panel" has its dot at 2 and its slash at 4, so it
// is returned whole. The result is a view into the argument and must not outlive it.
std::string_view WithoutEnding(std::string_view path) {
  const std::size_t dot = path.rfind('.');
  const std::size_t slash = path.rfind('/');
  const bool hasEnding =
      dot != std::string_view::npos && (slash == std::string_view::npos || dot > slash);
  return hasEnding ? path.substr(0, dot) : path;
}

std::string PathKey(std::string_view path) {
  while (path.starts_with('/')) path.remove_prefix(1);
  while (path.ends_with('/')) path.remove_suffix(1);
  std::string key = ToLower(path);
  std::replace(key.begin(), key.end(), '\\', '/');
  return key;
}

const std::vector<std::string>& ContentSource::Find(std::string_view pathWithoutEnding) const {
  // The result is a reference, so a miss needs an empty list that outlives the call. A reference
  // to a found list is valid until the next Refresh.
  static const std::vector<std::string> none;
  const auto found = m_Files.find(PathKey(pathWithoutEnding));
  return found == m_Files.end() ? none : found->second;
}

std::string ContentSource::FindFile(std::string_view path) const {
  const std::string key = PathKey(path);
  for (const std::string& file : Find(WithoutEnding(path))) {
    if (PathKey(file) == key) return file;
  }
  return {};
}

void ContentSource::List(std::string_view folder, std::map<std::string, std::string>& paths) const {
  std::string start = PathKey(folder);
  // The slash keeps "ui" from matching "uikit/panel". The map is sorted, so the matching keys form
  // one run and the loop can stop at the first other key.
  if (!start.empty()) start += '/';
  for (auto at = m_Files.lower_bound(start); at != m_Files.end(); ++at) {
    if (!at->first.starts_with(start)) break;
    // A key that is already in `paths` keeps its value, so when several sources fill one map, the
    // first one wins.
    paths.emplace(at->first, WithoutEnding(at->second.front()));
  }
}

void ContentSource::Refresh() {
  m_Files.clear();
  for (std::string& file : ListFiles()) {
    m_Files[PathKey(WithoutEnding(file))].push_back(std::move(file));
  }
  // XML files come first, because they describe the files next to them. The others are sorted by
  // name, because the order of the file system differs between machines.
  const auto isEarlier = [](const std::string& a, const std::string& b) {
    const bool aIsXml = EndsWithIgnoreCase(a, ".xml");
    return aIsXml != EndsWithIgnoreCase(b, ".xml") ? aIsXml : a < b;
  };
  for (auto& [key, files] : m_Files) std::sort(files.begin(), files.end(), isEarlier);
}

std::string ContentSource::FindNamed(std::string_view name) const {
  const std::string key = PathKey(name);
  for (const auto& [path, files] : m_Files) {
    // The match must begin at a folder boundary: "panel" fits "ui/panel", where place 8 - 5 - 1 =
    // 2 is the slash, but not "ui/sidepanel".
    const bool isNamed = path.ends_with(key) &&
                         (path.size() == key.size() || path[path.size() - key.size() - 1] == '/');
    if (isNamed) return std::string(WithoutEnding(files.front()));
  }
  return {};
}

ContentFolder::ContentFolder(const std::string& folder) : ContentSource(folder) {
  // The base constructor cannot do this, because a virtual call made there would not reach the
  // ListFiles of this class.
  Refresh();
}

bool ContentFolder::Read(const std::string& file, std::string& bytes) const {
  std::optional<std::string> read = ReadWholeFile(Name() + "/" + file);
  if (read) bytes = std::move(*read);
  return read.has_value();
}

std::vector<std::string> ContentFolder::ListFiles() const {
  namespace fs = std::filesystem;
  std::vector<std::string> files;
  std::error_code error;
  // With an error code, a folder that is missing gives an empty list instead of an exception.
  fs::recursive_directory_iterator entry(Name(), fs::directory_options::skip_permission_denied,
                                         error);
  for (; !error && entry != fs::recursive_directory_iterator(); entry.increment(error)) {
    if (entry->is_regular_file(error)) {
      files.push_back(entry->path().lexically_relative(Name()).generic_string());
    }
  }
  return files;
}

ContentArchive::ContentArchive(std::string name, std::unique_ptr<ZipArchive> archive)
    : ContentSource(std::move(name)), m_Archive(std::move(archive)) {
  Refresh();
}

// Stands here because the header only declares ZipArchive, and unique_ptr needs the complete type
// to delete it.
ContentArchive::~ContentArchive() = default;

bool ContentArchive::Read(const std::string& file, std::string& bytes) const {
  return m_Archive->Read(file, bytes);
}

std::vector<std::string> ContentArchive::ListFiles() const {
  std::vector<std::string> files;
  for (const ZipEntry& entry : m_Archive->Entries()) {
    if (!entry.IsFolder) files.push_back(entry.Name);
  }
  return files;
}

}  // namespace engine

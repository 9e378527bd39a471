#include "framework/core/StartOptions.h"

#include <filesystem>
#include <stdexcept>

#include "engine/content/ContentSource.h"
#include "engine/device/Files.h"
#include "engine/text/Strings.h"
#include "framework/core/ZarnClassUtility.h"

namespace framework {
namespace {

constexpr const char* Usage =
    "royale [-package FOLDER]...\n"
    "  -package  files that replace the game's content; the first one wins\n"
    "Battle servers have further options; see docs/server.md.";

bool IsServerContent(const std::vector<std::string>& folders) {
  for (const std::string& folder : folders) {
    const engine::ContentFolder source(folder);
    std::string text;
    const std::string file = source.FindFile("ZarnFrameworkConfig.txt");
    if (file.empty() || !source.Read(file, text)) continue;
    return ReadServerMode(text) == ZarnServerMode::Server;
  }
  return false;
}

}  // namespace

std::optional<ZarnServerMode> ReadServerMode(std::string_view text) {
  const auto values = ZarnClassUtility::DeserializeConfigFile(text);
  const std::string* mode = values.Find("ServerMode");
  if (mode == nullptr) return std::nullopt;
  const auto parsed = engine::ParseEnum<ZarnServerMode>(engine::Trim(*mode), false);
  if (!parsed) throw std::runtime_error("ZarnFrameworkConfig names no such ServerMode: " + *mode);
  return parsed;
}

std::vector<std::string> FindContentFolders(const std::vector<std::string>& arguments) {
  const std::filesystem::path installation = engine::InstallationFolder();
  std::vector<std::string> folders;
  for (std::size_t i = 0; i + 1 < arguments.size(); ++i) {
    if (arguments[i] != "-package") continue;
    const std::filesystem::path folder = arguments[i + 1];
    folders.push_back(std::filesystem::is_directory(folder) ? folder : installation / folder);
  }
  folders.push_back(installation / "content");
  for (const std::string& folder : folders) {
    if (!std::filesystem::is_directory(folder)) {
      throw std::runtime_error("there is no folder " + folder + ", and none with this name in " +
                               std::filesystem::current_path().string());
    }
  }
  return folders;
}

engine::ApplicationOptions ReadStartOptions(std::vector<std::string> arguments) {
  engine::ApplicationOptions options;
  options.ContentFolders = FindContentFolders(arguments);
  options.IsHeadless = IsServerContent(options.ContentFolders);
  for (std::size_t i = 0; i < arguments.size() && !options.IsHeadless; i += 2) {
    const bool isKnown = arguments[i] == "-package" && i + 1 < arguments.size();
    if (!isKnown) throw std::invalid_argument(Usage);
  }
  options.Arguments = std::move(arguments);
  options.Version = GameVersion;
  options.PersistentFolder =
      engine::TakeDataFolder(options.IsHeadless ? "royale-server" : "royale");
  return options;
}

}  // namespace framework

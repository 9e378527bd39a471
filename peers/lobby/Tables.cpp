/*
 * Loads the text of all design tables at once and derives a version from it, and tells whether
 * goods exist.
 */
#include "Tables.h"

#include <filesystem>

#include "Belongings.h"
#include "engine/device/Files.h"
#include "engine/text/Hash.h"

namespace peer {

TableFiles::TableFiles() {
  const auto& folders = engine::Application::Current().Options().ContentFolders;
  const std::string folder = (folders.empty() ? "content" : folders.back()) + "/MasterData";
  for (const auto& entry : std::filesystem::directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    const auto text = engine::ReadWholeFile(entry.path().string());
    Texts[entry.path().stem().string()] = text.value_or("");
  }
  std::string all;
  // The map is sorted by name, so the version does not depend on the order in which the folder
  // lists its files.
  for (const auto& [name, text] : Texts) all += name + text;
  Version = engine::Md5(all);
}

bool HasGoods(const std::string& kind, int32_t id) {
  // CheckGoods reports unknown goods by an exception, which becomes false here. Exceptions of
  // other types pass through.
  try {
    CheckGoods(Goods(kind, id));
    return true;
  } catch (const std::invalid_argument&) {
    return false;
  }
}

}  // namespace peer

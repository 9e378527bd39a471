/*
 * Gathers the text keys that the program, the assets and the peers use, and looks each of them up
 * in the English and Thai tables. Keys written out in full are found by patterns. Of keys put
 * together at run time, the patterns find only the beginning, and KeyFamilies supplies the names
 * that can follow it.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>

#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "engine/device/Files.h"
#include "engine/text/Strings.h"

namespace boot {
namespace {

std::map<std::string, std::string> ReadTexts(const std::string& file) {
  std::map<std::string, std::string> texts;
  for (const auto& row : nlohmann::json::parse(engine::ReadWholeFile(file).value())) {
    // If a key occurs twice, the last row wins.
    texts[row["localize_key"]] = row["localize_value"];
  }
  return texts;
}

// Returns all matches of the pattern's first group in the files below a folder.
std::set<std::string> FindAll(const std::string& folder, const std::string& ending,
                              const std::regex& pattern) {
  std::set<std::string> found;
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    if (file.path().extension() != ending) continue;
    const std::string text = engine::ReadWholeFile(file.path().string()).value();
    for (std::sregex_iterator next(text.begin(), text.end(), pattern), end; next != end; ++next) {
      found.insert((*next)[1]);
    }
  }
  return found;
}

template <class Enum>
void AddMembers(std::set<std::string>& keys, const std::string& prefix) {
  // The value passed to EnumTableOf only selects the enum. A member Boss with the prefix MONSTER_
  // becomes MONSTER_BOSS.
  for (const auto& [name, value] : EnumTableOf(Enum()).Members()) {
    keys.insert(prefix + engine::ToUpper(name));
  }
}

// Keys that the game builds from a fixed beginning and a name.
std::map<std::string, std::set<std::string>> KeyFamilies() {
  std::map<std::string, std::set<std::string>> families;
  AddMembers<data::CharacterMonsterType>(families["MONSTER_"], "MONSTER_");
  // Both enums add to the same family, so the names of both need texts.
  AddMembers<data::CharacterMonsterAggressiveType>(families["MONSTER_"], "MONSTER_");
  AddMembers<net::ItemRarity>(families["RARITY_"], "RARITY_");
  const auto equipment = engine::ReadWholeFile("content/MasterData/Equipment.json").value();
  for (const auto& row : nlohmann::json::parse(equipment)) {
    const std::string part = row.value("sub_type", "");
    if (row.value("type", "") == "Card") families["PART_"].insert("PART_" + engine::ToUpper(part));
  }
  return families;
}

// Marks such as "{0}" and "<b>" must be the same in every language.
std::multiset<std::string> Marks(const std::string& text) {
  // A placeholder is compared together with its format, so {0} and {0:N1} differ, while a tag is
  // compared without its attributes. The multiset ignores the order of the marks but counts
  // repeated ones.
  static const std::regex mark("\\{\\d[^}]*\\}|</?[a-z]+");
  return {std::sregex_token_iterator(text.begin(), text.end(), mark), {}};
}

TEST(TextsTest, EveryTextThatTheGameShowsIsThereInEnglishAndThai) {
  const auto english = ReadTexts("content/MasterData/Localization.json");
  const auto thai = ReadTexts("content/MasterData/th/Localization.json");
  // Leaves out texts followed by a plus sign, which are only beginnings of keys and are handled
  // below.
  std::set<std::string> keys =
      FindAll("src", ".cpp", std::regex("\\bGet\\(\\s*\"([A-Z0-9_]{2,})\"(?!\\s*\\+)"));
  const auto families = KeyFamilies();
  for (const std::string& prefix :
       FindAll("src", ".cpp", std::regex("\\bGet\\(\\s*\"([A-Z0-9_]{2,})\"\\s*\\+"))) {
    ASSERT_TRUE(families.contains(prefix)) << "nothing says which keys begin with " << prefix;
    keys.insert(families.at(prefix).begin(), families.at(prefix).end());
  }
  // Texts that are shown before the tables are loaded are written next to their key.
  keys.merge(FindAll("content", ".xml", std::regex("\\bKey=\"([A-Z0-9_]{2,})\"(?!\\s+Eng)")));
  keys.merge(FindAll("peers", ".cpp", std::regex("\"(MAIL_[A-Z_]+)")));
  // With the keys of both tables, a text that only one language has is found even if nothing uses
  // it.
  for (const auto& [key, text] : english) keys.insert(key);
  for (const auto& [key, text] : thai) keys.insert(key);
  for (const std::string& key : keys) {
    // at() throws for a missing key, so the marks are compared only when both texts are there.
    if (!english.contains(key) || !thai.contains(key)) {
      ADD_FAILURE() << key << " lacks a text";
    } else {
      EXPECT_EQ(Marks(english.at(key)), Marks(thai.at(key))) << key;
    }
  }
}

}  // namespace
}  // namespace boot

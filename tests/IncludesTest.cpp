/*
 * Checks the layers of the source tree: a file may include headers only from its own row of the
 * table or an earlier one. The test walks through the files below src and compares the row of each
 * with the rows of its headers. The path is relative, so the test must start in the folder that
 * contains src.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <string>
#include <vector>

namespace {

// The table in docs/architecture.md. Folders in the same row may include each other.
const std::vector<std::vector<std::string>> Rows = {
    {"engine/"},
    {"framework/"},
    {"net/"},
    {"data/"},
    {"online/"},
    {"battle/actors/", "battle/skills/", "battle/world/"},
    {"battle/server/"},
    {"battle/client/"},
    {"ui/widgets/"},
    {"presentation/"},
    {"social/", "economy/"},
    {"ui/common/"},
    {"ui/hall/"},
    {"ui/inventory/"},
    {"ui/wardrobe/"},
    {"ui/social/"},
    {"ui/progression/"},
    {"ui/shop/"},
    {"ui/hud/"},
    {"tutorial/flow/"},
    {"battleground/"},
    {"hall/"},
    {"tutorial/"},
    {"boot/"},
    {"debug/"},
    {"main.cpp"}};

// Returns the row of the innermost listed folder that contains the path. -1 if there is none.
int RowOf(const std::string& path) {
  int found = -1;
  std::size_t longest = 0;
  for (int row = 0; row < std::ssize(Rows); ++row) {
    for (const std::string& folder : Rows[row]) {
      // The longest match wins, whatever the order of the rows: a path in "tutorial/flow/" also
      // starts with "tutorial/", but gets the row of the longer name.
      if (!path.starts_with(folder) || folder.size() <= longest) continue;
      found = row;
      longest = folder.size();
    }
  }
  return found;
}

TEST(IncludesTest, FollowTheOrderOfTheLayers) {
  const std::regex directive(R"(\s*#\s*include\s*(["<])([^">]*).*)");
  const int server = RowOf("battle/server/");
  for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
    if (!entry.is_regular_file()) continue;
    const std::string file = entry.path().lexically_relative("src").string();
    const int row = RowOf(file);
    EXPECT_GE(row, 0) << file << " lies in no row of the table";
    std::ifstream source(entry.path());
    for (std::string line; std::getline(source, line);) {
      std::smatch match;
      // The plain search comes first because it is cheaper than the regular expression.
      if (line.find("include") == line.npos || !std::regex_match(line, match, directive)) continue;
      // Normalised, so that "ui/../net/A.h" is judged as "net/A.h".
      const std::filesystem::path header = std::filesystem::path(match.str(2)).lexically_normal();
      // Angle brackets can also refer to our own headers.
      if (match[1] == "<" && !exists("src" / header)) continue;
      const int included = RowOf(header.string());
      // The server's row is closed to later rows except debug/. So battle/client/ may include
      // battle/world/, but not battle/server/, although both come earlier.
      const bool seesServer = row == server || file.starts_with("debug/");
      EXPECT_TRUE(included >= 0 && included <= row && (included != server || seesServer))
          << file << ": " << line;
    }
  }
}

}  // namespace

/*
 * Builds all tables in memory, checks them, and only then writes them below the target folder. A
 * failure at any step is thrown as an exception, printed, and ends the program with 1, while wrong
 * arguments end it with 2.
 */
#include <cstdio>
#include <exception>
#include <filesystem>

#include "../../peers/web/MasterData.h"
#include "../../peers/web/TableLinks.h"
#include "engine/device/Files.h"

// Writes the design tables in the form in which a web server publishes them.
int main(int count, char** arguments) {
  // A leading dash shows the usage, so an option such as --help does not become the name of a
  // folder.
  if (count < 2 || count > 3 || arguments[1][0] == '-') {
    std::fputs(
        "Usage: royale_tables TARGET [SOURCE]\n"
        "Writes all tables into the folder TARGET, for a web server, beside the earlier ones "
        "there. "
        "SOURCE\ncontains the edited ones; the default is content/MasterData.\n",
        stderr);
    return 2;
  }
  const std::filesystem::path target = arguments[1];
  const std::string source =
      count > 2 ? arguments[2] : engine::InstallationFolder() + "/content/MasterData";
  try {
    const auto tables = peer::PublishMasterData(source);
    // The second check is given the target folder, so it must run before the loop below replaces
    // files there.
    const std::string problems =
        peer::FindBrokenLinks(tables) + peer::FindChangeWithinTerm(tables, target);
    if (!problems.empty()) throw std::runtime_error(problems + "Nothing has been written.");
    for (const auto& [address, text] : tables) {
      // An address may contain folders of its own, hence the parent of each file is created and
      // not just the target.
      std::filesystem::create_directories((target / address).parent_path());
      if (!engine::ReplaceFile(target / address, text))
        throw std::runtime_error("cannot write " + (target / address).string());
    }
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}

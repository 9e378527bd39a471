/*
 * Checks how command-line arguments become folders and a role. The relative package paths require
 * the test to start in the project folder, and the data folder is redirected to a temporary one
 * that is emptied beforehand.
 */
#include "framework/core/StartOptions.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace framework {
namespace {

TEST(StartOptionsTest, ThePackageDecidesAboutTheRole) {
  const std::filesystem::path project = std::filesystem::current_path();
  const std::string home = testing::TempDir() + "start-options";
  std::filesystem::remove_all(home);
  setenv("XDG_DATA_HOME", home.c_str(), 1);
  // The options are read from left to right, so the client takes the plain folder and the second
  // start has to take a numbered one.
  const engine::ApplicationOptions client = ReadStartOptions({}), second = ReadStartOptions({}),
                                   server = ReadStartOptions({"-package", "packages/server"});
  unsetenv("XDG_DATA_HOME");
  EXPECT_FALSE(client.IsHeadless);
  EXPECT_TRUE(server.IsHeadless);
  EXPECT_EQ(server.ContentFolders,
            (std::vector<std::string>{"packages/server", project / "content"}));
  EXPECT_EQ(client.PersistentFolder, home + "/royale");
  EXPECT_EQ(second.PersistentFolder, home + "/royale-2");
  EXPECT_EQ(server.PersistentFolder, home + "/royale-server");
  EXPECT_THROW(ReadStartOptions({"-package", "packages/none"}), std::runtime_error);
  // The option -package is refused here because its value is missing.
  for (const char* unknown : {"--help", "-package", "-cheats"})
    EXPECT_THROW(ReadStartOptions({unknown}), std::invalid_argument) << unknown;

  // A service manager starts programs in another folder.
  std::filesystem::current_path("/");
  // From the root folder the relative package must still be found, now as an absolute path. The
  // project folder is restored before the checks.
  const auto folders = FindContentFolders({"-package", "packages/server"});
  std::filesystem::current_path(project);
  EXPECT_EQ(folders, (std::vector<std::string>{project / "packages/server", project / "content"}));
  EXPECT_THROW(ReadServerMode("ServerMode=Neither"), std::runtime_error);
}

}  // namespace
}  // namespace framework

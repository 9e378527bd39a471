/*
 * Runs the built lobby program with options and folders that it must refuse, and checks its exit
 * code, its message and that the folder keeps its content.
 */
#include <gmock/gmock.h>

#include <cstdio>
#include <filesystem>

#include "engine/device/Files.h"

namespace peer {
namespace {

using testing::HasSubstr;

// Starts the program with invalid arguments and returns what it prints.
std::string Refuse(const std::string& arguments) {
  const std::string programs = std::filesystem::canonical("/proc/self/exe").parent_path();
  FILE* program = popen((programs + "/peer_lobby " + arguments + " 2>&1").c_str(), "r");
  std::string text;
  for (int byte = fgetc(program); byte != EOF; byte = fgetc(program)) text += char(byte);
  // pclose() returns a wait status with the exit code in its second byte, so 1 << 8, or 256, means
  // an exit with code 1 and no death by a signal.
  EXPECT_EQ(pclose(program), 1 << 8) << arguments;
  return text;
}

TEST(LobbyProgramTest, StartsWithSoundOptionsOnly) {
  EXPECT_THAT(Refuse("-port 70000"), HasSubstr("-port takes a number from 1 to 65535"));
  EXPECT_THAT(Refuse("-loginport abc"), HasSubstr("and not \"abc\""));
  EXPECT_THAT(Refuse("-countdown -5"), HasSubstr("-countdown takes"));
  for (const char* unknown : {"-port", "-prot 5", "7100"}) {
    EXPECT_THAT(Refuse(unknown), HasSubstr("peer_lobby [-loginport 7300]"));
  }
}

TEST(LobbyProgramTest, NamesADamagedOrOccupiedFolderAndLeavesIt) {
  std::string folder = std::filesystem::temp_directory_path() / "lobby-XXXXXX";
  ASSERT_TRUE(mkdtemp(folder.data()));
  engine::ReplaceFile(folder + "/books.json", "{\"Accounts\": {");
  EXPECT_THAT(Refuse("-folder " + folder), HasSubstr(folder + "/books.json is damaged"));
  EXPECT_EQ(engine::ReadWholeFile(folder + "/books.json"), "{\"Accounts\": {");
  // From here this test process holds the folder. The damaged books are still in it, and yet the
  // program has to report the other user.
  ASSERT_TRUE(engine::TakeFolder(folder));
  EXPECT_THAT(Refuse("-folder " + folder), HasSubstr("Another peer_lobby uses the accounts"));
  std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace peer

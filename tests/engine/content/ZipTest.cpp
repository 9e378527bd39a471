/*
 * Packs archives with PackZip, unpacks them with UnpackZip into a target folder and compares what
 * that folder holds afterwards. An empty result means success and any other text is the error. The
 * refused archives must leave the folder as it was, even if only one of their entries is at fault.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "ContentTest.h"
#include "ZipFile.h"
#include "engine/content/ZipArchive.h"
#include "engine/device/Files.h"

namespace engine {
namespace {

class ZipTest : public ContentTest {
 protected:
  std::string Target() const { return m_Folder + "/target"; }
  std::string Unpack(const std::vector<PackedFile>& entries, const UnpackLimits& limits = {}) {
    const std::string file = m_Folder + "/data.zip";
    PackZip(file, entries);
    return UnpackZip(file, Target(), limits);
  }
  // Returns the files in the target folder.
  std::vector<std::string> Files() const {
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Target())) {
      // A link to a folder counts as a folder here and is not followed, so "out" in the test below
      // is not listed.
      if (!entry.is_directory()) {
        files.push_back(entry.path().lexically_relative(Target()).string());
      }
    }
    // The iterator gives no fixed order, while the tests compare a fixed one.
    std::sort(files.begin(), files.end());
    return files;
  }
};

TEST_F(ZipTest, UnpacksOverWhatIsThere) {
  Write("target/a/old.txt", "old");
  Write("target/a/kept.txt", "kept");
  // "b/" is a folder only by its final slash, as PackZip marks it as a regular file.
  EXPECT_EQ(Unpack({{"a/old.txt", "new"}, {"b/"}, {"b/c/deep.txt", std::string(200000, 'x')}}), "");
  EXPECT_THAT(Files(), testing::ElementsAre("a/kept.txt", "a/old.txt", "b/c/deep.txt"));
  EXPECT_EQ(*ReadWholeFile(Target() + "/a/old.txt"), "new");
  EXPECT_EQ(ReadWholeFile(Target() + "/b/c/deep.txt")->size(), 200000u);
}

TEST_F(ZipTest, AnArchiveWithUnsafeEntriesChangesNothing) {
  Write("target/old.txt", "old");
  // Points back to the folder above the target, so writing out/up.txt through it would create the
  // up.txt that is checked for below.
  std::filesystem::create_directory_symlink(m_Folder, Target() + "/out");
  const std::vector<PackedFile> evil = {
      {"../up.txt", "x"},          {"a/../../up.txt", "x"},
      {"/tmp/royale-up.txt", "x"}, {"a\\..\\up.txt", "x"},
      {"C:up.txt", "x"},           {"link", "/etc/passwd", true},
      {"out/up.txt", "x"},         {"big", std::string(2000, 0)},
  };
  for (const PackedFile& entry : evil) {
    // The good entry comes first, so unpacking one by one would already have changed old.txt
    // before the bad entry is met. MaxBytes applies to the unpacked size: 2000 zero bytes take far
    // less room in the archive.
    EXPECT_NE(Unpack({{"old.txt", "new"}, entry}, {.MaxBytes = 1000}), "") << entry.Name;
    EXPECT_THAT(Files(), testing::ElementsAre("old.txt")) << entry.Name;
    EXPECT_EQ(*ReadWholeFile(Target() + "/old.txt"), "old") << entry.Name;
    EXPECT_FALSE(std::filesystem::exists(m_Folder + "/up.txt")) << entry.Name;
  }
}

TEST_F(ZipTest, ADamagedArchiveChangesNothing) {
  const std::string file = m_Folder + "/data.zip";
  PackZip(file, {{"first.txt", "intact"}, {"second.txt", std::string("0123456789")}});
  std::string bytes = *ReadWholeFile(file);
  // Ten different digits do not shrink, so they stand in the archive as they are and can be found.
  // The changed byte no longer fits the entry's checksum.
  bytes[bytes.find("0123456789")] = 'x';
  Write("data.zip", bytes);
  EXPECT_NE(UnpackZip(file, Target()), "");
  EXPECT_THAT(Files(), testing::IsEmpty());
  // The directory of a zip file stands at its end, so half a file has none.
  Write("data.zip", bytes.substr(0, bytes.size() / 2));
  EXPECT_NE(UnpackZip(file, Target()), "");
}

}  // namespace
}  // namespace engine

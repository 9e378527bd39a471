/*
 * Checks how the patch archive that comes with the program is unpacked into the persistent folder:
 * once, going on after an interruption, and not at all if an entry leads outside. Bring() packs
 * the archive, Unpack() runs the coroutine to its end, and Read() shows what arrived.
 */
#include "boot/start/BundledPatch.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "../../engine/content/ContentTest.h"
#include "../../engine/content/ZipFile.h"
#include "engine/core/Object.h"
#include "engine/device/Files.h"

namespace boot {
namespace {

using testing::Contains;
using testing::HasSubstr;

class BundledPatchTest : public engine::ContentTest {
 protected:
  const std::string Folder = m_Application.PersistentFolder() + "/";
  const std::string Manifest = Folder + "Download/Android/PatcherClient.xml";

  void Bring(const std::vector<engine::PackedFile>& files) {
    std::filesystem::create_directories(m_Folder + "/Streaming");
    engine::PackZip(m_Folder + "/Streaming/data.zip", files);
  }
  void Unpack() {
    const auto host = engine::Object::Create("Host")->AddComponent<engine::Component>();
    const auto unpacking = host->StartRoutine(UnpackBundledPatch(Manifest));
    EXPECT_TRUE(WaitFor([&] { return !unpacking.IsRunning(); }));
  }
  std::string Read(const std::string& name) {
    return engine::ReadWholeFile(Folder + name).value_or("nothing");
  }
};

TEST_F(BundledPatchTest, ComesOnceAndNeverOverLaterPatches) {
  Unpack();  // a program without an archive
  EXPECT_FALSE(std::filesystem::exists(Manifest));

  Bring({{"Download/Android/PatcherClient.xml", "first"}, {"Download/Android/ui/shop", "shop"}});
  Unpack();
  EXPECT_EQ(Read("Download/Android/ui/shop"), "shop");
  EXPECT_EQ(Read("data.zip"), "nothing");

  // The archive is still there, but a manifest without a leftover copy of data.zip means that
  // unpacking was finished.
  engine::ReplaceFile(Manifest, "patched");
  Unpack();
  EXPECT_EQ(Read("Download/Android/PatcherClient.xml"), "patched");
}

TEST_F(BundledPatchTest, GoesOnWhereItWasInterrupted) {
  Bring({{"Download/Android/PatcherClient.xml", "manifest"}, {"Download/Android/ui/shop", "shop"}});
  // The previous attempt stopped after the manifest.
  std::filesystem::create_directories(Folder + "Download/Android");
  // The copy of data.zip in the persistent folder tells this state from a finished one. Unpacking
  // must go on although the manifest exists, and remove the copy at the end.
  engine::ReplaceFile(Manifest, "manifest");
  std::filesystem::copy(m_Folder + "/Streaming/data.zip", Folder + "data.zip");
  Unpack();
  EXPECT_EQ(Read("Download/Android/ui/shop"), "shop");
  EXPECT_EQ(Read("data.zip"), "nothing");
}

TEST_F(BundledPatchTest, ChangesNothingWhenAnEntryLeadsOutOfTheFolder) {
  Bring({{"Download/Android/PatcherClient.xml", "manifest"}, {"../evil", "evil"}});
  Unpack();
  // The manifest precedes the bad entry in the archive, yet it must not stay behind either.
  EXPECT_FALSE(std::filesystem::exists(Manifest));
  EXPECT_FALSE(std::filesystem::exists(Folder + "../evil"));
  EXPECT_THAT(Logged, Contains(HasSubstr("../evil")));
}

}  // namespace
}  // namespace boot

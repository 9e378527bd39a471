/*
 * Checks where bundles come from and how their assets live. The tests pack small archives into the
 * fixture's folder and fetch them through a BundleRequest, from a file address or from a local web
 * server, or open them directly by path. Requests advance with the application's steps, so a
 * result is read only after stepping. The rest covers closing, checksums, error texts and the
 * dependencies listed in a manifest.
 */
#include "engine/content/Bundle.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <chrono>
#include <thread>

#include "ContentTest.h"
#include "ZipFile.h"
#include "engine/content/BundleManifest.h"
#include "engine/content/TextAsset.h"
#include "engine/device/Files.h"
#include "engine/text/Hash.h"

namespace engine {
namespace {

class BundleTest : public ContentTest {
 protected:
  // For file addresses: the request must be open when it is made and finished after a single step.
  // A checksum of 0 means that none is compared.
  std::shared_ptr<BundleRequest> Fetch(const std::string& address, uint32_t checksum = 0) {
    auto request = BundleRequest::Get(address, checksum);
    EXPECT_FALSE(request->IsDone());
    m_Application.Step(0.02);
    EXPECT_TRUE(request->IsDone());
    return request;
  }
  std::string File() const { return m_Folder + "/ui.bundle"; }
};

TEST_F(BundleTest, ItsAssetsAreAvailableWhileItIsOpen) {
  // The same name exists in the folder and in the bundle with different texts, which shows later
  // where an asset came from.
  Write("Texts/Common.txt", "from the folder");
  PackZip(File(), {{"Prefab/Popup.xml", "<object><object from='prefab/part'/></object>"},
                   {"Prefab/Part.xml", "<object tag='Actor'/>"},
                   {"Texts/Common.txt", "from the bundle"},
                   {"Hall.xml", "<scene><object name='hall'/></scene>"}});
  const std::string bytes = *ReadWholeFile(File());
  const auto request = Fetch("file:///" + File(), Crc32(bytes));
  EXPECT_EQ(request->Error(), "");
  std::shared_ptr<Bundle> bundle = request->Result();
  ASSERT_TRUE(bundle);

  // A bare name is enough and its case does not matter. The part inside the popup is found in the
  // bundle as well.
  Ref<Object> popup = bundle->LoadTemplate("popup");
  EXPECT_EQ(popup->Child(0)->Tag(), "Actor");
  // Both ways lead to the same template, not to two copies.
  EXPECT_EQ(popup, Assets::Current().LoadTemplate("Prefab/Popup"));
  const auto later = bundle->LoadLater<TextAsset>("Common");
  EXPECT_FALSE(later->IsDone());
  const auto scene = bundle->LoadScene("Hall", SceneMode::Additive);
  m_Application.Step(0.02);
  EXPECT_EQ(later->Result()->Text, "from the bundle");
  EXPECT_TRUE(Scenes::Current().IsLoaded("hall"));
  // An asset asked for as the wrong type gives null.
  EXPECT_EQ(bundle->Load<BundleManifest>("Common"), nullptr);

  // A plain Close keeps what was loaded but ends the search in the bundle, so the folder's text is
  // found again.
  bundle->Close();
  EXPECT_TRUE(popup);
  EXPECT_EQ(Assets::Current().Load<TextAsset>("Texts/Common")->Text, "from the folder");
  EXPECT_FALSE(Assets::Current().Exists("Prefab/Popup"));
  std::string problem;
  bundle = Bundle::Open(File(), problem);
  // The opened bundle takes up the template that is still alive instead of loading another.
  EXPECT_EQ(bundle->LoadTemplate("Prefab/Popup"), popup);
  // With true the loaded objects go too, and the reference becomes empty.
  bundle->Close(true);
  EXPECT_FALSE(popup);
}

TEST_F(BundleTest, AFolderMayStandInForOne) {
  Write("ui/Texts/Greeting.txt", "hello");
  std::string problem;
  const auto bundle = Bundle::Open(m_Folder + "/ui", problem);
  EXPECT_EQ(bundle->Load<TextAsset>("greeting")->Text, "hello");
  const auto missing = bundle->LoadScene("Nowhere", SceneMode::Additive);
  m_Application.Step(0.02);
  EXPECT_TRUE(missing->HasFailed());
}

TEST_F(BundleTest, ComesFromAServerToo) {
  PackZip(File(), {{"Greeting.txt", "hello"}});
  httplib::Server server;
  server.set_mount_point("/", m_Folder);
  server.set_keep_alive_max_count(1);
  // The port is bound before the thread starts, so the address is known and requests can already
  // connect.
  const std::string address =
      "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1")) + "/";
  std::thread serving([&] { server.listen_after_bind(); });
  const auto fetch = [&](const std::string& name, uint32_t checksum) {
    const auto request = BundleRequest::Get(address + name, checksum);
    // The server answers in real time on another thread, hence the sleep. The limit of 10000
    // rounds keeps a lost answer from hanging the test.
    for (int i = 0; i < 10000 && !request->IsDone(); ++i) {
      m_Application.Step(0.001);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return request;
  };
  const uint32_t checksum = Crc32(*ReadWholeFile(File()));
  const auto request = fetch("ui.bundle", checksum);
  const auto damaged = fetch("ui.bundle", checksum + 1);
  const auto missing = fetch("no.bundle", 0);
  server.stop();
  // Must come before the ASSERT below: that returns on failure, and destroying a thread that was
  // not joined ends the program.
  serving.join();
  ASSERT_TRUE(request->Result()) << request->Error();
  EXPECT_EQ(request->Result()->Load<TextAsset>("greeting")->Text, "hello");
  EXPECT_EQ(damaged->Error(), "the checksum is wrong");
  EXPECT_NE(missing->Error(), "");
}

TEST_F(BundleTest, ReportsWhyABundleCannotBeLoaded) {
  Write("ui.bundle", "no archive");
  EXPECT_EQ(Fetch("file:///" + File())->Result(), nullptr);
  // The file was fetched without trouble, so there is no error; that it is no archive shows only
  // in the null result.
  EXPECT_EQ(Fetch("file:///" + File())->Error(), "");
  EXPECT_EQ(Fetch("file:///" + File(), 1)->Error(), "the checksum is wrong");
  EXPECT_EQ(Fetch("file:///" + File() + "x")->Error(), "there is no file " + File() + "x");
}

TEST_F(BundleTest, TheManifestKnowsWhatABundleNeeds) {
  Write("AssetBundleManifest.xml", R"(
<BundleManifest><Bundles>
  <item Name="shop" Needs="common,fonts.hd"/><item Name="common" Needs="fonts.hd,base,shop"/>
  <item Name="fonts.hd"/><item Name="base.sd"/>
</Bundles></BundleManifest>)");
  const auto manifest = Assets::Current().Load<BundleManifest>("AssetBundleManifest");
  // Each name appears once, and "shop" is left out although "common" needs it in turn. "base" is
  // listed without having an entry of its own.
  EXPECT_THAT(manifest->AllDependencies("shop"),
              testing::ElementsAre("common", "fonts.hd", "base"));
  EXPECT_THAT(manifest->AllDependencies("unknown"), testing::IsEmpty());
  // A variant is the part after the dot in a name.
  EXPECT_THAT(manifest->AllWithVariant(), testing::ElementsAre("fonts.hd", "base.sd"));
}

}  // namespace
}  // namespace engine

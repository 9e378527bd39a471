#include "engine/content/Bundle.h"

#include <gmock/gmock.h>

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
  std::shared_ptr<BundleRequest> Fetch(const std::string& address, uint32_t checksum = 0) {
    auto request = BundleRequest::Get(address, checksum);
    EXPECT_FALSE(request->IsDone());
    m_Application.Step(0.02);
    EXPECT_TRUE(request->IsDone());
    return request;
  }
  std::string File() const { return m_Folder + "/ui.bundle"; }
};

TEST_F(BundleTest, WhatItHoldsIsThereWhileItIsOpen) {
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

  Ref<Object> popup = bundle->LoadTemplate("popup");
  EXPECT_EQ(popup->Child(0)->Tag(), "Actor");
  EXPECT_EQ(popup, Assets::Current().LoadTemplate("Prefab/Popup"));
  const auto later = bundle->LoadLater<TextAsset>("Common");
  EXPECT_FALSE(later->IsDone());
  const auto scene = bundle->LoadScene("Hall", SceneMode::Additive);
  m_Application.Step(0.02);
  EXPECT_EQ(later->Result()->Text, "from the bundle");
  EXPECT_TRUE(Scenes::Current().IsLoaded("hall"));
  EXPECT_EQ(bundle->Load<BundleManifest>("Common"), nullptr);

  bundle->Close();
  EXPECT_TRUE(popup);
  EXPECT_EQ(Assets::Current().Load<TextAsset>("Texts/Common")->Text, "from the folder");
  EXPECT_FALSE(Assets::Current().Exists("Prefab/Popup"));
  std::string problem;
  bundle = Bundle::Open(File(), problem);
  EXPECT_EQ(bundle->LoadTemplate("Prefab/Popup"), popup);
  bundle->Close(true);
  EXPECT_FALSE(popup);
}

TEST_F(BundleTest, SaysWhyNothingCame) {
  Write("ui.bundle", "no archive");
  EXPECT_EQ(Fetch("file:///" + File())->Result(), nullptr);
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
  EXPECT_THAT(manifest->AllDependencies("shop"),
              testing::ElementsAre("common", "fonts.hd", "base"));
  EXPECT_THAT(manifest->AllDependencies("unknown"), testing::IsEmpty());
  EXPECT_THAT(manifest->AllWithVariant(), testing::ElementsAre("fonts.hd", "base.sd"));
}

}  // namespace
}  // namespace engine

/*
 * Tests how the resource system opens bundles, counts their users and closes them. A request picks
 * a variant, opens the bundle with those it needs and then takes the asset from it, either at once
 * or over some frames. Each request adds a user that UnloadAssetBundle must release, and the count
 * of a needed bundle includes the bundles that hold it. A failed request ends with an error text
 * and leaves the way open for a later one.
 */
#include "framework/resources/ZarnResourceSystem.h"

#include <gmock/gmock.h>

#include "ResourceTest.h"
#include "engine/content/TextAsset.h"
#include "engine/text/Strings.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnAssetBundleContentOperation.h"

namespace framework {
namespace {

using engine::TextAsset;

class ZarnResourceSystemTest : public ResourceTest {
 protected:
  std::string TextOf(const AnyAsset& asset) const {
    const auto text = asset.As<TextAsset>();
    return text ? text->Text : "none";
  }
  // Bundle and asset share one name here, which fits the bundles that Pack makes.
  std::string LoadNow(const std::string& name) {
    return TextOf(m_System->LoadAssetImmediately(name, name, AssetKind::Of<TextAsset>()));
  }
  auto LoadLater(const std::string& name) {
    return m_System->LoadAssetAsync(name, name, AssetKind::Of<TextAsset>());
  }
  // Returns the number of the bundle's users. 0 if it is not open.
  int Users(const std::string& name) const {
    std::string error;
    const auto loaded = m_System->GetLoadedAssetBundle(name, error);
    return loaded ? loaded->m_ReferencedCount : 0;
  }
};

TEST_F(ZarnResourceSystemTest, ABundleStaysOpenWithWhatItNeedsUntilItsLastUserReleasesIt) {
  for (const char* name : {"shop", "common", "fonts"}) Pack(name);
  LoadManifest("shop:common common:fonts fonts");
  // Both ways of loading must give the same counts. The second round also relies on the first
  // having released everything.
  for (const bool isLater : {false, true}) {
    const auto load = [&](const std::string& name) {
      if (isLater) {
        LoadLater(name);
      } else {
        EXPECT_EQ(LoadNow(name), "bundled");
      }
    };
    load("shop");
    load("shop");
    load("common");
    Step(3);
    EXPECT_EQ(Users("shop"), 2);
    // Two loads of shop hold common only once; its own load is the second user. Fonts, needed
    // through common, also reaches 2.
    EXPECT_EQ(Users("common"), 2);
    EXPECT_EQ(Users("fonts"), 2);
    m_System->UnloadAssetBundle("shop");
    // Shop still has one user, so what it needs stays held. The next release closes shop and takes
    // one user from common and one from fonts.
    EXPECT_EQ(Users("common"), 2);
    m_System->UnloadAssetBundle("Shop");
    EXPECT_EQ(Users("shop"), 0);
    EXPECT_EQ(Users("fonts"), 1);
    m_System->UnloadAssetBundle("common");
    EXPECT_EQ(Users("common"), 0);
    EXPECT_EQ(Users("fonts"), 0);
  }
}

TEST_F(ZarnResourceSystemTest, ASynchronousLoadCompletesOneThatIsRunning) {
  Pack("shop");
  Pack("common");
  LoadManifest("shop:common common");
  const auto later = LoadLater("shop");
  // The immediate load opens the bundles that the running one waits for. The earlier operation
  // still reports no progress until a frame has passed, and common is counted once, not twice.
  EXPECT_EQ(LoadNow("shop"), "bundled");
  EXPECT_EQ(later->GetProgress(), 0);
  Step(2);
  EXPECT_EQ(TextOf(later->GetAsset()), "bundled");
  EXPECT_EQ(Users("shop"), 2);
  EXPECT_EQ(Users("common"), 1);

  // If a user is destroyed during loading, no bundle must stay open.
  const auto unwanted = LoadLater("common");
  // Shop has two users, so its second release also frees its hold on common. The release after
  // that belongs to the load that is still running.
  for (int i = 0; i < 2; ++i) m_System->UnloadAssetBundle("shop");
  m_System->UnloadAssetBundle("common");
  Step(2);
  EXPECT_TRUE(unwanted->IsDone());
  EXPECT_EQ(Users("common"), 0);
}

TEST_F(ZarnResourceSystemTest, TakesTheVariantThatIsActive) {
  for (const char* name : {"ui.hd", "ui.sd"}) PackFiles(name, {{"ui.txt", name}});
  LoadManifest("ui.hd ui.sd");
  // The order of the active variants decides: with "4k", "sd", "hd" there is no 4k bundle, so "sd"
  // wins. If none is active, ui.hd is taken.
  const std::pair<std::vector<std::string>, std::string> cases[] = {
      {{}, "ui.hd"}, {{"sd"}, "ui.sd"}, {{"4k", "sd", "hd"}, "ui.sd"}, {{"hd"}, "ui.hd"}};
  for (const auto& [active, expected] : cases) {
    m_System->ActiveVariants = active;
    // Even a name with a variant in it is mapped to the active one, so "ui.hd" opens ui.sd while
    // "sd" is active.
    for (const char* name : {"ui", "ui.hd"}) {
      const auto text = m_System->LoadAssetImmediately(name, "ui", AssetKind::Of<TextAsset>());
      EXPECT_EQ(TextOf(text), expected) << name;
    }
    // The player changes the quality while the bundle is in use.
    m_System->ActiveVariants = {"hd"};
    // The two releases must reach the variant that was opened. If the name were resolved anew, a
    // case that opened ui.sd would release ui.hd instead.
    m_System->UnloadAssetBundle("ui");
    m_System->UnloadAssetBundle("ui");
    EXPECT_EQ(Users(expected), 0);
  }
}

TEST_F(ZarnResourceSystemTest, WhatDoesNotComeEndsWithAReasonAndMayComeLater) {
  const std::string path = m_Patches + "/shop";
  // No manifest is loaded yet, so the request ends after one frame without an asset instead of
  // waiting.
  const auto early = LoadLater("shop");
  Step(1);
  EXPECT_TRUE(early->IsDone());
  EXPECT_EQ(LoadNow("shop"), "none");

  LoadManifest("shop:common");
  const auto missing = LoadLater("shop");
  Step(2);
  EXPECT_TRUE(missing->IsDone());
  EXPECT_EQ(missing->Error(),
            "Failed downloading bundle shop from file:///" + path + ": there is no file " + path);
  std::ofstream(path) << "no archive";
  const auto broken = LoadLater("shop");
  Step(2);
  EXPECT_THAT(broken->Error(), testing::EndsWith(": shop is not a valid asset bundle."));

  // The bundles that it depends on are still missing.
  Pack("shop");
  const auto fetched = LoadLater("shop");
  Step(2);
  // A missing dependency does not hold back the asset. It is only named in the error.
  EXPECT_EQ(TextOf(fetched->GetAsset()), "bundled");
  EXPECT_THAT(fetched->Error(), testing::HasSubstr("common"));
}

TEST_F(ZarnResourceSystemTest, FetchesFromTheServerWhereTheConfigurationSaysSo) {
  auto config = engine::New<ZarnPatcherConfig>();
  config->modeCache = CacheMode::Web;
  ZarnFramework::I().CachedConfig.Add(config);
  // Runs Init again, now that the configuration with the Web mode is registered.
  m_System->Init(nullptr);
  m_System->Server = "file:///" + m_Patches + "/";
  // This folder does not exist, so the bundles that load next must come from Server.
  m_System->PatchFolder = "/nowhere";
  Pack("shop");
  LoadManifest("shop");
  // Set only after the manifest has loaded, because the value applies to each bundle name. With 0,
  // the same file is accepted again below.
  m_System->Checksum = 1;
  const auto damaged = LoadLater("shop");
  Step(2);
  EXPECT_THAT(damaged->Error(), testing::EndsWith("the checksum is wrong"));
  m_System->Checksum = 0;
  const auto shop = LoadLater("shop");
  Step(2);
  EXPECT_EQ(TextOf(shop->GetAsset()), "bundled");

  m_System->Server = "RES://";
  // The failed start must leave no trace of hall, or the later request would wait for a download
  // that never began.
  EXPECT_THROW(LoadLater("hall"), std::runtime_error);
  std::string error;
  EXPECT_FALSE(m_System->GetLoadedAssetBundle("hall", error));
  EXPECT_THAT(error, testing::HasSubstr("neither open nor on its way"));

  m_System->PatchFolder = m_Patches;
  m_System->Checksum = 1;  // of a later version, which the next patch will bring
  Pack("hall");
  const auto hall = LoadLater("hall");
  Step(2);
  EXPECT_EQ(TextOf(hall->GetAsset()), "bundled") << "a patch has brought it";
}

TEST_F(ZarnResourceSystemTest, ALaterManifestBringsItsOwnVariants) {
  Pack("ui.hd");
  LoadManifest("ui");
  // The manifest lists a plain "ui" for which there is no file. The next one lists only ui.hd, and
  // the same request must then find that variant.
  EXPECT_EQ(LoadNow("ui"), "none");
  std::filesystem::remove(m_Patches + "/Platform");
  LoadManifest("ui.hd");
  EXPECT_EQ(LoadNow("ui"), "bundled");
}

TEST_F(ZarnResourceSystemTest, ResetEndsAllThatCameFromBundles) {
  PackFiles("shop", {{"shop.xml", "<object name='shop'/>"}});
  LoadManifest("shop");
  const auto load = [this] {
    return m_System->LoadAssetAsync("shop", "shop", AssetKind::Of<engine::Object>());
  };
  const auto first = load();
  Step(2);
  const auto shop = first->GetAsset().As<engine::Object>();
  ASSERT_TRUE(shop);
  m_System->UnloadAssetBundle("shop");
  // Closing a bundle leaves the objects that came from it alive. Reset ends them as well, even
  // those from an earlier opening.
  EXPECT_TRUE(shop);
  load();
  Step(2);
  const auto waiting = m_System->LoadAssetAsync("other", "a", AssetKind::Of<TextAsset>());
  m_System->Reset();
  EXPECT_FALSE(shop);
  EXPECT_TRUE(waiting->IsDone());
  // The bundle can be loaded again after Reset without another LoadManifest.
  const auto again = load();
  Step(2);
  EXPECT_TRUE(again->GetAsset());
}

TEST_F(ZarnResourceSystemTest, ProgressCountsWhatIsLoadedSinceWatchOn) {
  Pack("shop");
  LoadManifest("shop");
  ZarnResourceProgress& progress = m_System->Progress();
  LoadLater("shop");
  Step(2);
  // The load before WatchOn is not counted.
  EXPECT_EQ(progress.Percent(), 0);
  progress.WatchOn();
  LoadLater("shop");
  m_System->LoadSceneAsync("missing", "missing", true);
  Step(2);
  // Percent gives a fraction such as 2/3, not a number up to 100. The failed scene is named in the
  // notice.
  EXPECT_FLOAT_EQ(progress.Percent(), 2.0f / 3);
  EXPECT_THAT(progress.Notice(), testing::EndsWith("missing"));
}

}  // namespace
}  // namespace framework

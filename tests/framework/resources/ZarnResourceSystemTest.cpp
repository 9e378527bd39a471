#include "framework/resources/ZarnResourceSystem.h"

#include <gmock/gmock.h>

#include "ResourceTest.h"
#include "engine/content/TextAsset.h"
#include "engine/text/Strings.h"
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
  std::string LoadNow(const std::string& name) {
    return TextOf(m_System->LoadAssetImmediately(name, name, AssetKind::Of<TextAsset>()));
  }
  auto LoadLater(const std::string& name) {
    return m_System->LoadAssetAsync(name, name, AssetKind::Of<TextAsset>());
  }
  // The number of its users; 0 where it is not open.
  int Users(const std::string& name) const {
    std::string error;
    const auto loaded = m_System->GetLoadedAssetBundle(name, error);
    return loaded ? loaded->m_ReferencedCount : 0;
  }
};

TEST_F(ZarnResourceSystemTest, ABundleStaysOpenWithWhatItNeedsUntilItsLastUserReleasesIt) {
  for (const char* name : {"shop", "common", "fonts"}) Pack(name);
  LoadManifest("shop:common common:fonts fonts");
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
    EXPECT_EQ(Users("common"), 2);
    EXPECT_EQ(Users("fonts"), 2);
    m_System->UnloadAssetBundle("shop");
    EXPECT_EQ(Users("common"), 2);
    m_System->UnloadAssetBundle("Shop");
    EXPECT_EQ(Users("shop"), 0);
    EXPECT_EQ(Users("fonts"), 1);
    m_System->UnloadAssetBundle("common");
    EXPECT_EQ(Users("common"), 0);
    EXPECT_EQ(Users("fonts"), 0);
  }
}

}  // namespace
}  // namespace framework

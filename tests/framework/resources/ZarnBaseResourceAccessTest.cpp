#include "framework/resources/ZarnBaseResourceAccess.h"

#include <gmock/gmock.h>

#include "ResourceTest.h"
#include "engine/content/TextAsset.h"

namespace framework {
namespace {

using engine::Object;
using engine::Ref;
using engine::Shared;
using engine::TextAsset;

class ZarnBaseResourceAccessTest : public ResourceTest {
 protected:
  Ref<ZarnBaseResourceAccess> m_Loader = m_System->Loader();
};

TEST_F(ZarnBaseResourceAccessTest, TakesPackedContentWhereThereIsNoBundle) {
  Write("UI/Shop/Dialog.xml", "<object tag='Dialog'/>");
  EXPECT_EQ(m_Loader->LoadAssetBundleAsset<Object>("UI/Shop/Dialog", true)->Tag(), "Dialog");
  EXPECT_FALSE(m_Loader->LoadAssetBundleAsset<Object>("UI/Shop/Dialog", false));
  EXPECT_FALSE(m_Loader->LoadAssetBundleAsset<engine::BundleManifest>("UI/Shop/Dialog", true));

  std::vector<std::string> answers;
  for (const bool fallback : {true, false}) {
    m_Loader->StartRoutine(m_Loader->LoadAssetBundleAssetAsync<Object>(
        "UI/Shop/Dialog", fallback,
        [&](Ref<Object> dialog) { answers.push_back(dialog ? dialog->Tag() : "none"); }));
  }
  EXPECT_THAT(answers, testing::IsEmpty());
  Step(4);
  EXPECT_THAT(answers, testing::UnorderedElementsAre("Dialog", "none"));
}

}  // namespace
}  // namespace framework

/*
 * Checks the loader that finds an asset through its bundle path, either at once or in a routine
 * that reports to a callback. Where no bundle exists, a flag decides whether packed content may
 * take its place. Failures arrive as null, false or a null list, so a caller hears of them too.
 * Bundles are packed and listed in a manifest first, and Step then drives the routines.
 */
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
  // The base constructor has set m_System by the time this initializer runs.
  Ref<ZarnBaseResourceAccess> m_Loader = m_System->Loader();
};

TEST_F(ZarnBaseResourceAccessTest, TakesPackedContentWhereThereIsNoBundle) {
  Write("UI/Shop/Dialog.xml", "<object tag='Dialog'/>");
  EXPECT_EQ(m_Loader->LoadAssetBundleAsset<Object>("UI/Shop/Dialog", true)->Tag(), "Dialog");
  EXPECT_FALSE(m_Loader->LoadAssetBundleAsset<Object>("UI/Shop/Dialog", false));
  // The file exists but holds another type, so the result is null.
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

TEST_F(ZarnBaseResourceAccessTest, AnswersInOrderAndAtOnceWhereTheBundleIsOpen) {
  for (const char* name : {"a", "b", "c"}) Pack(name, name);
  LoadManifest("a b c");
  std::string answers;
  const auto load = [&](const std::string& name) {
    m_Loader->StartLoadAssetBundleAssetAsync<TextAsset>(
        name, false, [&](Shared<TextAsset> text) { answers += text ? text->Text : "-"; });
  };
  for (const char* name : {"A", "missing", "C", "B"}) load(name);
  // Requests for closed bundles answer in the order of the calls, and the missing one keeps its
  // place as "-". Once a bundle is open, the callback runs inside the call, as the last load shows
  // without a Step.
  EXPECT_EQ(answers, "");
  Step(10);
  EXPECT_EQ(answers, "a-cb");
  load("C");
  EXPECT_EQ(answers, "a-cbc");
}

TEST_F(ZarnBaseResourceAccessTest, OpensScenesAndTellsWhetherTheyCame) {
  PackFiles("scene/hall", {{"Hall.xml", "<scene><object name='Door'/></scene>"}});
  LoadManifest("scene/hall");
  std::string answers;
  for (const char* name : {"Hall", "Cellar"}) {
    m_Loader->StartRoutine(m_Loader->LoadSceneBundleAsync(
        "Scene/Hall", name, true, [&](bool isOpen) { answers += isOpen ? "open " : "missing "; }));
  }
  Step(5);
  EXPECT_EQ(answers, "open missing ");
  EXPECT_TRUE(engine::FindObject("Door"));
}

TEST_F(ZarnBaseResourceAccessTest, LoadsWholeFolders) {
  Pack("fx/Hit");
  Pack("fx/fire.bundle", "not what it is called");
  // The two names differ only in case, so the file system must tell cases apart. The listing is in
  // lower case and therefore contains "hit" twice.
  std::filesystem::copy(m_Patches + "/fx/Hit", m_Patches + "/fx/hit");
  std::ofstream(m_Patches + "/fx/hit.meta") << "beside it";
  EXPECT_THAT(m_System->LoadAllLocalAssetFileFromPath("FX"),
              testing::UnorderedElementsAre("hit", "hit", "fire"));
  EXPECT_THAT(m_System->LoadAllLocalAssetFileFromPath("None"), testing::IsEmpty());
  EXPECT_EQ(m_Loader->LoadAllLocalAssetBundleAssetsFromPath<TextAsset>("FX/").Count(), 2);
  EXPECT_FALSE(m_Loader->LoadAllLocalAssetBundleAssetsFromPath<TextAsset>("None/"));

  LoadManifest("fx/hit");
  std::vector<int> counts;
  for (const char* path : {"FX/", "None/"}) {
    m_Loader->StartRoutine(m_Loader->LoadAllLocalAssetBundleAssetsFromPathAsync<TextAsset>(
        path, [&](engine::List<Shared<TextAsset>> texts) {
          counts.push_back(texts ? texts.Count() : -1);
        }));
  }
  Step(10);
  // -1 stands for a null list. The folder that does not exist answers first, although it was asked
  // for last.
  EXPECT_THAT(counts, testing::ElementsAre(-1, 2));
}

}  // namespace
}  // namespace framework

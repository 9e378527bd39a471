#include "online/patches/VornResourceSystem.h"

#include "../../engine/content/ContentTest.h"
#include "../../engine/content/ZipFile.h"
#include "../../framework/Services.h"
#include "engine/content/TextAsset.h"
#include "engine/device/Files.h"

namespace online {
namespace {

class VornResourceSystemTest : public engine::ContentTest {};

TEST_F(VornResourceSystemTest, LoadsWhatPatchesHaveBrought) {
  Write("Config/Zarn.Core.Patcher.ZarnPatcherConfig.xml",
        "<ZarnPatcherConfig PatcherServerUrl='http://host/school'/>");
  framework::StartServices(
      {"Zarn.Core.Patcher.ZarnPatcherSystem", "Zarn.Vorn.Resource.VornResourceSystem"});

  const std::string folder = m_Application.PersistentFolder() + "/Download/StandaloneLinux64";
  std::filesystem::create_directories(folder + "/text");
  engine::PackZip(folder + "/text/rules", {{"rules.txt", "no running"}});

  const auto resources = framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>();
  const auto rules = resources->LoadAssetImmediately("text/rules", "rules",
                                                     framework::AssetKind::Of<engine::TextAsset>());
  EXPECT_EQ(rules.As<engine::TextAsset>()->Text, "no running");
  EXPECT_EQ(resources->GetLocalAssetUrl("shop"), "file:///" + folder + "/shop");
  EXPECT_EQ(resources->GetAssetBundlePath("shop"), "http://host/school/StandaloneLinux64/shop");
  EXPECT_EQ(resources->GetAssetBundleCrc("shop"), 0u);
  EXPECT_EQ(resources->GetStreamingAssetPath("shop"),
            engine::StreamingFolder() + "/StandaloneLinux64/shop");
}

}  // namespace
}  // namespace online

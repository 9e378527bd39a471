/*
 * Checks that bundles on the device or offered by the patch host reach the callers of the resource
 * system. Both tests write the patcher's config first, because the services take the host address
 * and the cache mode from it when they start. The first test puts bundles into the download folder
 * itself and loads them at once. The second leaves that folder without the bundle and lets frames
 * pass until it has come from the host, here a plain folder behind a file URL.
 */
#include "online/patches/VornResourceSystem.h"

#include "../../engine/content/ContentTest.h"
#include "../../engine/content/ZipFile.h"
#include "../../framework/Services.h"
#include "engine/content/TextAsset.h"
#include "engine/device/Files.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "framework/resources/ZarnAssetBundleContentOperation.h"

namespace online {
namespace {

using Pools = framework::VornObjectPoolingManager;

class VornResourceSystemTest : public engine::ContentTest {};

TEST_F(VornResourceSystemTest, LoadsWhatPatchesHaveBrought) {
  Write("Config/Zarn.Core.Patcher.ZarnPatcherConfig.xml",
        "<ZarnPatcherConfig PatcherServerUrl='http://host/school'/>");
  framework::StartServices(
      {"Zarn.Core.Patcher.ZarnPatcherSystem", "Zarn.Vorn.Resource.VornResourceSystem"});

  // The bundles are created only after the services have started, so they must be found at the
  // time of the load and not by a scan at startup.
  const std::string folder = m_Application.PersistentFolder() + "/Download/StandaloneLinux64";
  std::filesystem::create_directories(folder + "/text");
  engine::PackZip(folder + "/text/rules", {{"rules.txt", "no running"}});

  const auto resources = framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>();
  const auto rules = resources->LoadAssetImmediately("text/rules", "rules",
                                                     framework::AssetKind::Of<engine::TextAsset>());
  EXPECT_EQ(rules.As<engine::TextAsset>()->Text, "no running");

  std::filesystem::create_directories(folder + "/prefab/hat/new");
  engine::PackZip(folder + "/prefab/hat/new/crown", {{"Crown.xml", "<object name='Crown'/>"}});
  // The bundle lies in prefab/hat/new, so the path must be matched in lower case and the folders
  // below it searched as well.
  Pools::LoadAllObjectsFullPath("Prefab/Hat/", false);
  EXPECT_TRUE(Pools::Get(framework::ObjectType::Equipment, "Crown"));

  EXPECT_EQ(resources->GetLocalAssetUrl("shop"), "file:///" + folder + "/shop");
  EXPECT_EQ(resources->GetAssetBundlePath("shop"), "http://host/school/StandaloneLinux64/shop");
  // No list from the host names this bundle, so its checksum is given as 0.
  EXPECT_EQ(resources->GetAssetBundleCrc("shop"), 0u);
  EXPECT_EQ(resources->GetStreamingAssetPath("shop"),
            engine::StreamingFolder() + "/StandaloneLinux64/shop");
}

TEST_F(VornResourceSystemTest, InCacheModeMissingBundlesComeFromThePatchHostWhenNeeded) {
  const std::string host = m_Application.PersistentFolder() + "/host";
  Write("Config/Zarn.Core.Patcher.ZarnPatcherConfig.xml",
        "<ZarnPatcherConfig modeCache='Cache' PatcherServerUrl='file:///" + host + "'/>");
  framework::StartServices(
      {"Zarn.Core.Patcher.ZarnPatcherSystem", "Zarn.Vorn.Resource.VornResourceSystem"});
  std::filesystem::create_directories(host + "/StandaloneLinux64/text");
  engine::PackZip(host + "/StandaloneLinux64/text/rules", {{"rules.txt", "no running"}});

  const auto resources = framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>();
  // The manifest is empty and does not name text/rules, yet the load below has to succeed.
  resources->SetAssetBundleManifest(engine::New<engine::BundleManifest>());
  const auto rules = resources->LoadAssetAsync("text/rules", "rules",
                                               framework::AssetKind::Of<engine::TextAsset>());
  // The load gets three frames to finish. If it needs more, the assertion fails and prints the
  // operation's error.
  for (int frame = 0; frame < 3; ++frame) m_Application.Step(0.02);
  ASSERT_TRUE(rules->GetAsset()) << rules->Error();
  EXPECT_EQ(rules->GetAsset().As<engine::TextAsset>()->Text, "no running");
}

}  // namespace
}  // namespace online

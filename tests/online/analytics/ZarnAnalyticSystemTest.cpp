/*
 * Starts the analytics system from an XML file and checks that the module named there is created
 * and gets the tracker URL for the build mode. The mode comes from the framework settings, and
 * Tracker keeps the URL so that the test can read it back.
 */
#include "online/analytics/ZarnAnalyticSystem.h"

#include "../../engine/content/ContentTest.h"
#include "../../framework/Services.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace online {
namespace {

using framework::ZarnBuildMode;

class Tracker : public ZarnBaseAnalyticModule {
 public:
  void Initialise(engine::Shared<ZarnAnalyticConfig> config) override {
    Url = config->TrackerUrl();
  }
  std::string Url;
};
// A lookup for this type must not return the plain Tracker that is running.
class OtherTracker : public Tracker {};
REGISTER_CLASS(Tracker, "Test.Tracker");

class ZarnAnalyticSystemTest : public engine::ContentTest {};

TEST_F(ZarnAnalyticSystemTest, StartsItsModulesForTheBuildMode) {
  Write("Config/Zarn.Core.Analytic.ZarnAnalyticConfig.xml",
        R"(<ZarnAnalyticConfig TrackerUrlQa="qa" TrackerUrlOfficialDev="official"
             ConfigAnalyticModuleList="Test.Tracker"/>)");
  framework::ZarnFrameConfig settings;
  settings.m_BuildMode = ZarnBuildMode::OfficialDevelop;
  framework::StartServices({"Zarn.Core.Analytic.ZarnAnalyticSystem"}, settings);

  const auto system = framework::ZarnFramework::GetSystem<ZarnAnalyticSystem>();
  ASSERT_NE(system->GetAnalyticModule<Tracker>(), nullptr);
  EXPECT_EQ(system->GetAnalyticModule<Tracker>()->Url, "official");
  EXPECT_EQ(system->GetAnalyticModule<OtherTracker>(), nullptr);

  // No URL belongs to mode 6, so asking for one must throw instead of giving an empty text.
  framework::ZarnFrameWorkStatic::Current().ModeBuild = ZarnBuildMode(6);
  EXPECT_THROW(ZarnAnalyticConfig().TrackerUrl(), std::out_of_range);
}

}  // namespace
}  // namespace online

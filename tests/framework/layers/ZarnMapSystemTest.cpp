/*
 * Checks how a requested map is handed over when its scene appears, how a scene is reloaded, and
 * how fog settings are kept. Scenes are loaded from short texts, and two frames are stepped before
 * a test looks at the result.
 */
#include "framework/layers/ZarnMapSystem.h"

#include <gtest/gtest.h>

#include "Program.h"
#include "engine/core/Time.h"

namespace framework {
namespace {

using engine::Ref;
using engine::Scenes;

// Both setters refuse; the test fills in the fields itself.
struct TestMapInfo : ZarnMapInfo {
  bool SetField(uint32_t) override { return false; }
  bool SetLobby(const std::string&) override { return false; }
};

class ZarnMapSystemTest : public testing::Test {
 protected:
  ZarnMapSystemTest() {
    m_Program.Start({"Zarn.Core.Map.ZarnMapSystem"});
    m_Maps = ZarnFramework::GetSystem<ZarnMapSystem>();
  }
  // Loads additively, so the objects of earlier calls stay.
  void Open(const std::string& components) {
    Scenes::Current().LoadText("map",
                               "<scene><object name='Map'>" + components + "</object></scene>",
                               engine::SceneMode::Additive);
    m_Program.Step(2);
  }

  Program m_Program;
  Ref<ZarnMapSystem> m_Maps;
};

TEST_F(ZarnMapSystemTest, HandsOverTheNextMapOnce) {
  const auto request = engine::New<TestMapInfo>();
  int found = 0;
  // Counts a call only if it brings the map that is current at that moment.
  request->cbFunc = [&](Ref<ZarnIMap> map) { found += map == m_Maps->CurrentMap(); };
  request->isBundle = true;
  request->mapBundle = " ";
  EXPECT_FALSE(m_Maps->LoadScene(nullptr));
  EXPECT_FALSE(m_Maps->LoadScene(request));  // refused, but remembered for later
  // A scene without a map does not use up the request.
  Open("");
  EXPECT_EQ(found, 0);
  Open("<ZarnIMap/>");
  // The first map has consumed the request, so the second brings no further call.
  Open("<ZarnIMap/>");
  EXPECT_EQ(found, 1);
  m_Maps->SysRelease();
  EXPECT_FALSE(m_Maps->CurrentMap());
}

TEST_F(ZarnMapSystemTest, ReloadsAtNormalSpeed) {
  Open("<ZarnIMap/>");
  Scenes::Current().Load("Scene/Empty", engine::SceneMode::Single);
  m_Program.Step(2);
  // After the reload this reference must be empty while an object of the same name exists: the
  // scene was really built anew.
  const Ref<engine::Object> before = engine::FindObject("Nothing");
  engine::Time::SetScale(0.1f);
  m_Maps->ReloadScene();
  m_Program.Step(2);
  EXPECT_EQ(engine::Time::Scale(), 1);
  EXPECT_FALSE(before);
  EXPECT_TRUE(engine::FindObject("Nothing"));
}

TEST_F(ZarnMapSystemTest, KeepsTheAirOfAMap) {
  engine::RenderSettings& air = engine::RenderSettings::Current();
  air.FogDensity = 0.25f;
  ZarnRenderSettingConfig kept;
  kept.GetCapture();
  // Changes the live settings after the capture, so 0.25 can only return from the copy.
  air.FogDensity = 0.5f;
  kept.ApplyCapture();
  EXPECT_EQ(air.FogDensity, 0.25f);
}

}  // namespace
}  // namespace framework

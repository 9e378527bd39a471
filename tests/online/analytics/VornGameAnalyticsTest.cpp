/*
 * Checks what reaches the analytics services when VornGameAnalytics is called. Notebook takes the
 * place of the platform and turns each call into one line of text, so a test compares both the
 * content and the order of the reports. The fixture installs it before each test. The later tests
 * run the cache system and the push component, to see that reports also follow from a changed
 * setting or a received message.
 */
#include "online/analytics/VornGameAnalytics.h"

#include <gtest/gtest.h>

#include <functional>
#include <vector>

#include "../../framework/Services.h"
#include "engine/core/Application.h"
#include "engine/text/Format.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "online/analytics/AnalyticPlatform.h"
#include "online/analytics/PushPlatform.h"
#include "online/analytics/VornPushMessagingManager.h"

namespace online {
namespace {

using Analytics = VornGameAnalytics;
using Lines = std::vector<std::string>;

// Records what would be sent to the analytics services.
class Notebook : public AnalyticPlatform {
 public:
  explicit Notebook(Lines& lines) : m_Lines(lines) {}

  void SetUserId(const std::string& userId) override { m_Lines.push_back("user " + userId); }
  void SetDimension(int32_t number, const std::string& value) override {
    // The sign ":=" sets a dimension apart from a design event with a value, which has "=".
    m_Lines.push_back(engine::Format("{0} := {1}", number, value));
  }
  void SendDesign(const std::string& name, std::optional<float> value) override {
    m_Lines.push_back(value ? engine::Format("{0} = {1}", name, *value) : name);
  }
  void SendProgression(ProgressionStatus status, const std::string& area, const std::string& part,
                       const std::string& step, std::optional<int32_t> score) override {
    // A missing score becomes "-", as in "3 Tutorial/Main/Step-4 -".
    m_Lines.push_back(engine::Format("{0} {1}/{2}/{3} {4}", int(status), area, part, step,
                                     score ? std::to_string(*score) : "-"));
  }
  void SendAttribution(const std::string& name,
                       const std::map<std::string, std::string>& parameters) override {
    std::string line = name;
    // The map is sorted by key, so the line doesn't depend on the order in which parameters were
    // added.
    for (const auto& [key, value] : parameters) line += " " + key + "=" + value;
    m_Lines.push_back(line);
  }
  void SetUninstallToken(const std::string& token) override { m_Lines.push_back("token " + token); }

 private:
  Lines& m_Lines;
};

class VornGameAnalyticsTest : public testing::Test {
 protected:
  VornGameAnalyticsTest() { AnalyticPlatform::Use(std::make_unique<Notebook>(m_Lines)); }

  Lines m_Lines;
  engine::Application m_Application{{}};
  // Declared after the application, so that it is created later and destroyed first.
  engine::Application::Scope m_Scope{m_Application};
};

TEST_F(VornGameAnalyticsTest, ReportsUnderTheNamesOfTheEvaluations) {
  // "Production" is reported as Unknown, while "AWS" keeps its name. GachaponFail names only
  // Gacha-3, where start and success name Gacha-3-7. CombatQuit adds a progression line only if
  // its last argument is true, and that line comes first.
  const std::pair<std::function<void()>, Lines> cases[] = {
      {[] { Analytics::Environment("Production"); }, {"1 := Unknown"}},
      {[] { Analytics::Environment("AWS"); }, {"1 := AWS"}},
      {[] { Analytics::LoginSuccess("Mali"); }, {"af_login", "Authen:Login:Success", "user Mali"}},
      {[] { Analytics::TutorialSkip(4, "Map"); },
       {"af_tutorial_completion af_success=false af_tutorial_content=Map af_tutorial_id=4",
        "3 Tutorial/Main/Step-4 -"}},
      {[] { Analytics::GachaponStart(3, 7, 10); }, {"Game:Gacha-3-7:Start = 10"}},
      {[] { Analytics::GachaponSuccess(3, 7, 1001); }, {"Game:Gacha-3-7:Success:Item1001"}},
      {[] { Analytics::GachaponFail(3, 7, "full"); }, {"Game:Gacha-3:Fail:full"}},
      {[] { Analytics::GameCraftItem(1001); }, {"Game:Item:Craft:Item-1001"}},
      {[] { Analytics::CombatEnd("Solo", 2, 50); },
       {"View:Scene:Result", "3 := Result", "2 Combat/Solo/Map-2 50"}},
      {[] { Analytics::CombatQuit("Solo", 2, 50, false); }, {"Combat:Quit Game"}},
      {[] { Analytics::CombatQuit("Solo", 2, 50, true); },
       {"3 Combat/Solo/Map-2 50", "Combat:Quit Game"}},
  };
  for (const auto& [report, expected] : cases) {
    // The cases share m_Lines, so the lines of the one before must go.
    m_Lines.clear();
    report();
    EXPECT_EQ(m_Lines, expected);
  }
}

TEST_F(VornGameAnalyticsTest, MeasuresPatchesFromTheirStart) {
  // Both accessors return references to state that Patch reads: 30 - 20 = 10 and 125.5 - 20 =
  // 105.5. The flag changes the name of the event, not the measurement.
  Analytics::PatchStartTime() = 20;
  Analytics::Patch(30);
  Analytics::IsPatchFirstTime() = true;
  Analytics::Patch(125.5f);
  EXPECT_EQ(m_Lines, (Lines{"Load:Patch:Update = 10", "Load:Patch:First Time = 105.5"}));
}

TEST_F(VornGameAnalyticsTest, HearsOfNewGraphicsSettingsOnce) {
  framework::StartServices({"Zarn.Core.Cache.ZarnCacheSystem"});
  auto config = engine::Shared<framework::ZarnCacheConfig>::New();
  config->SubSystemCacheLocal = {"Zarn.Vorn.Cache.VornSettingLocalCache"};
  framework::ZarnFramework::GetSystem<framework::ZarnCacheSystem>()->Init(config);
  Analytics::Initialize();
  // The second call must not listen again, or the change below would be reported twice.
  Analytics::Initialize();
  framework::Settings()->SetFPS(framework::FrameRateType::Fps30);
  EXPECT_EQ(m_Lines, Lines{"2 := High-Fps30"});
}

class Push : public PushPlatform {
 public:
  void CheckDependencies(engine::Callback<bool> onChecked) override { onChecked(true); }
};

TEST_F(VornGameAnalyticsTest, HearsOfPushMessagesThatOpenTheProgram) {
  PushPlatform::Use(std::make_unique<Push>());
  engine::Object::Create("Push")->AddComponent<VornPushMessagingManager>();
  // Lets the new component run before the events below, which it has to be listening for.
  m_Application.Step(0.1);
  PushPlatform::Current().TokenReceived("abc");
  // A message that didn't open the program must leave no line.
  PushPlatform::Current().MessageReceived(false);
  PushPlatform::Current().MessageReceived(true);
  EXPECT_EQ(m_Lines, (Lines{"token abc", "af_opened_from_push_notification"}));
}

}  // namespace
}  // namespace online

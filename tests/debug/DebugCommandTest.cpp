/*
 * Checks how a console line becomes a request or is refused, and how two frame rate trackers sum
 * up the frames they are given. The parser runs against a small stubbed world, while the trackers
 * are driven with chosen frame times, so the expected rates can be worked out by hand.
 */
#include "debug/DebugCommand.h"

#include <gtest/gtest.h>

#include "debug/VornFPSAndPingTracker.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "framework/debug/FpsTracker.h"

namespace debug {
namespace {

TEST(DebugCommandTest, SendsOnlyWhatFits) {
  // Only id 7 is a weapon here, and a uid is selected without a type. That is enough for
  // knocktarget but not for killtarget.
  DebugCommandWorld world;
  world.IsWeapon = [](int32_t id) { return id == 7; };
  world.FindMonster = [](std::string_view name) -> std::optional<std::string> {
    // The name is known in capitals only, so it must arrive as typed, although the request's text
    // comes out in lower case.
    if (name == "12" || name == "POPO") return "Popo";
    return std::nullopt;
  };
  world.SelectedUid = 3;
  // The second value is a part of the request's text, and an empty one means the line is refused.
  // Command names must match in case, while the area effect "fog" need not. A surplus word is
  // ignored after killself but refused after setlevel.
  const std::pair<const char*, std::string> cases[] = {
      {"setlevel 10",
       "Command = \"setlevel\", IsTrue = false, Text = \"\", TargetID = 0, "
       "TargetType = 0, IntValue = 10"},
      {"setlevel 10 20", ""},
      {"setlevel", ""},
      {"SETLEVEL 1", ""},
      {"setinvincible 1", "IsTrue = true"},
      {"setinvincible 2", ""},
      {"killself now", "killself"},
      {"knocktarget", "TargetID = 3"},
      {"killtarget", ""},
      {"spawnbot 0", ""},
      {"spawnmonster POPO", "Text = \"popo\""},
      {"spawnmonster Nobody", ""},
      {"spawnareaeffect fog", "AreaEffect = Fog"},
      {"spawnareaeffect 16", ""},
      {"spawnclassally 7 10", "IntValue = 7, IntValue2 = 10, FloatValue = 0, CharacterType = Ally"},
      {"spawnclassally 7 11", ""},
      {"spawnclassenemy 8 1", ""},
      {"dance", ""},
      {"", ""},
  };
  for (const auto& [line, expected] : cases) {
    const engine::Shared<net::DebugingToolRequest> request = ParseDebugCommand(line, world);
    EXPECT_EQ(bool(request), !expected.empty()) << line;
    if (request)
      EXPECT_NE(request->ToText().find(expected), std::string::npos) << request->ToText();
  }
}

TEST(FpsTrackerTest, ReportsFiveSeconds) {
  framework::FpsTracker tracker;
  int reports = 0;
  // Comes before Initialize and must not count. If it did, the ninth call below would complete
  // five seconds and report too early.
  tracker.Track(0.5f);
  tracker.Initialize([&](const framework::FpsTracker::Rates& rates) {
    ++reports;
    // Frames of 0.5 s give two in each of the five seconds.
    EXPECT_EQ(rates, (framework::FpsTracker::Rates{2, 2, 2, 2, 2}));
  });
  for (int i = 0; i < 9; ++i) tracker.Track(0.5f);
  EXPECT_EQ(reports, 0);
  tracker.Track(0.5f);
  EXPECT_EQ(reports, 1);
}

TEST(VornFPSAndPingTrackerTest, KeepsTheExtremesAndTheAverage) {
  engine::Application application;
  const engine::Application::Scope scope(application);
  const auto object = engine::Object::Create("Tracker");
  const auto tracker = object->AddComponent<VornFPSAndPingTracker>();
  // Runs before tracking starts, so this frame must not enter the figures below.
  application.Step(0.5);
  tracker->StartTracking(0.2F, object->AddComponent<net::ZarnUdpRakNetClientModule>(), 1);
  application.Step(0.25);
  application.Step(0.5);
  EXPECT_EQ(tracker->Fps.Min, 2);
  EXPECT_EQ(tracker->Fps.Max, 4);
  // Two frames in 0.75 s make 8/3. The mean of the two rates, 4 and 2, would be 3.
  EXPECT_FLOAT_EQ(tracker->Fps.Average, 8 / 3.0F);
  tracker->StopTracking();
  // These two steps follow StopTracking and must add no samples.
  application.Step(0.5);
  application.Step(0.5);
  EXPECT_EQ(tracker->SampleCount, 4);
}

}  // namespace
}  // namespace debug

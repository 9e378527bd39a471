#include <benchmark/benchmark.h>

#include <optional>

#include "../../tests/ui/hud/FightHud.h"
#include "../AllocationCount.h"
#include "ui/hud/map/UIMaskZone.h"

namespace {

using ui::HudScene;

// A party of four among ten enemies. The interface is laid out, but not drawn by the graphics
// device, so that only our own code is measured. The difference between the runs with and without
// the HUD is its cost.
struct Fight {
  static constexpr int32_t Characters = 14;

  explicit Fight(bool hasHud) {
    for (int32_t userId = 2; userId <= Characters; ++userId) {
      Scene.AddCharacter(userId, userId <= 4 ? 1 : userId, {110.0f + float(userId), 0, 125});
    }
    if (hasHud) {
      Hud.emplace(Scene);
      Hud->Map.GetObject().GetComponent<ui::UIMaskZone>()->ShrinkingDamageCircle(200, {120, 120});
      Hud->Map.GetObject().GetComponent<ui::UIMaskZone>()->SetNextCircle(60, {40, 40});
    }
    Scene.Run(10);
  }

  HudScene Scene{true};
  std::optional<ui::FightHud> Hud;
};

void CountAllocations(benchmark::State& state, int64_t before) {
  state.counters["allocations a frame"] =
      double(bench::AllocationCount() - before) / double(state.iterations());
}

// Only the clock and the frame rate change, each once a second.
void HudAtRest(benchmark::State& state) {
  Fight fight(state.range(0) != 0);
  const int64_t before = bench::AllocationCount();
  for (auto _ : state) fight.Scene.Step();
  CountAllocations(state, before);
}
BENCHMARK(HudAtRest)->ArgName("hud")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

// In every frame, everybody moves, the party is hit, a thumb steers, and all skills have a
// cooldown.
void HudInAFight(benchmark::State& state) {
  Fight fight(state.range(0) != 0);
  engine::Input::Current().FeedKey(engine::Key::W, true);
  int frame = 0;
  const int64_t before = bench::AllocationCount();
  for (auto _ : state) {
    const float swing = engine::PingPong(float(++frame) * 0.1f, 8);
    fight.Scene.Own->GetObject().SetPosition({120 + swing, 0, 120});
    for (int32_t userId = 1; userId <= Fight::Characters; ++userId) {
      fight.Scene.Map().UpdateActorPosition(userId, {119 + float(userId) + swing, 120});
    }
    battle::FindCharacter(frame % 4 + 1)->OnHitPoint(0.5f + swing / 16);
    for (int slot = 0; fight.Hud && slot < 4; ++slot) {
      if (!fight.Hud->Controls.GetButton(slot)->IsCooldown()) ui::FightHud::Spend(slot, 5);
    }
    fight.Scene.Step();
  }
  CountAllocations(state, before);
}
BENCHMARK(HudInAFight)->ArgName("hud")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

// Two position messages: one for the player's own character, one for an enemy.
void PositionRecordsOnTheMap(benchmark::State& state) {
  HudScene scene;
  scene.AddCharacter(HudScene::Foe, 2, {125, 0, 120});
  scene.OpenMinimap();
  for (int32_t uid = 100; uid < 100 + state.range(0); ++uid) scene.AddMonster(uid, {100, 0, 100});
  for (int32_t uid = 100; uid < 100 + state.range(0); ++uid) {
    scene.Map().OnUpdatePositionMonster(uid, {100, 100});
  }
  float x = 0;
  for (auto _ : state) {
    x = engine::Repeat(x + 0.7f, 20);
    scene.Map().OnUpdatePositionActor(HudScene::Me, {110 + x, 120}, true);
    scene.Map().OnUpdatePositionActor(HudScene::Foe, {130 - x, 120}, false);
  }
}
BENCHMARK(PositionRecordsOnTheMap)->ArgName("icons")->Arg(5)->Arg(500);

}  // namespace

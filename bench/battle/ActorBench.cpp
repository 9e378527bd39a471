#include <benchmark/benchmark.h>

#include <cmath>

#include "../../tests/battle/Arena.h"
#include "../AllocationCount.h"
#include "battle/actors/ObjectManager.h"

namespace battle {
namespace {

constexpr float Spacing = 4;  // metres
constexpr Vector3 Corner(10, 0, 10);

// Players of different parties, always equally close together. The acting player and the first
// twenty have the same positions for every size of the crowd.
class Crowd : public Arena {
 public:
  explicit Crowd(int64_t count) : Arena({.Size = 240}) {
    for (int32_t index = 0; index < count; ++index) {
      const int32_t block = index / 20, place = index % 20;
      const Vector3 blockCorner(float(block % 5) * 40, 0, float(block / 5) * 40);
      AddCharacter(index + 1, index + 1,
                   Corner + blockCorner + Vector3(float(place % 5), 0, float(place / 5)) * Spacing);
    }
    Run(0.1);
  }

  VornActorCharacter& Player() { return *FindCharacter(8); }
};

template <class Work>
void Measure(benchmark::State& state, Work work) {
  for (int warmUp = 0; warmUp < 500; ++warmUp) work();
  int64_t allocations = 0;
  for (auto _ : state) {
    const int64_t before = bench::AllocationCount();
    work();
    allocations += bench::AllocationCount() - before;
  }
  state.counters["allocations"] = {double(allocations), benchmark::Counter::kAvgIterations};
}

// The whole calculation of a normal attack, including the message.
void OneHit(benchmark::State& state) {
  Crowd crowd(state.range(0));
  VornActorCharacter& caster = crowd.Player();
  const ActorRef targets[] = {FindCharacter(9)};
  const SkillRows attack = caster.ActorSkill().GetSkillDataFullEnhanceBySequence(1);
  Measure(state, [&] {
    crowd.Combat().ApplySkill(*attack.Skill, *attack.Level, nullptr, &caster, targets, {});
    targets[0]->Dynamic().HitPoint = targets[0]->Static().HitPoint;
  });
}

// Finds the targets in a circle of five metres, with line-of-sight checks.
void AreaQuery(benchmark::State& state) {
  Crowd crowd(state.range(0));
  VornActorCharacter& caster = crowd.Player();
  const data::SkillLevel level;
  Measure(state, [&] {
    Scratch<ActorRef> found;
    ObjectManager::FindColliderObjects(found, &caster, level, data::AreaType::Circle, 5,
                                       caster.Position(), caster.Position(),
                                       {.Type = data::TargetType::Enemies});
    if (found.size() != 4) state.SkipWithError("the four neighbours were not found");
  });
}

// One step on a circle of twelve metres, which crosses several cells and other players' fields of
// view.
void WalkingStep(benchmark::State& state) {
  Crowd crowd(state.range(0));
  VornActorCharacter& walker = crowd.Player();
  int step = 0;
  Measure(state, [&] {
    const float angle = float(step++ % 200) * engine::Pi / 100;
    walker.Agent()->Move(Vector3(std::cos(angle), 0, std::sin(angle)) * 0.06f);
    walker.UpdatePosition();
  });
}

// A whole frame without any action.
void IdleActors(benchmark::State& state) {
  Crowd crowd(state.range(0));
  Measure(state, [&] { crowd.Step(); });
  state.counters["each"] = {double(state.range(0)), benchmark::Counter::kIsIterationInvariantRate |
                                                        benchmark::Counter::kInvert};
}

BENCHMARK(OneHit)->Arg(20)->Arg(500);
BENCHMARK(AreaQuery)->Arg(20)->Arg(500);
BENCHMARK(WalkingStep)->Arg(20)->Arg(500);
BENCHMARK(IdleActors)->Arg(20)->Arg(500);

}  // namespace
}  // namespace battle

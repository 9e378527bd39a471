#include <benchmark/benchmark.h>

#include <cmath>
#include <vector>

#include "../../tests/battle/Arena.h"
#include "../AllocationCount.h"

namespace battle {
namespace {

constexpr float Spacing = 6;  // metres between neighbours; each character sees about eight others

// Characters in a square grid. The first one is in the middle.
std::vector<CharacterRef> Crowd(Arena& arena, int count) {
  const int side = int(std::ceil(std::sqrt(count)));
  std::vector<CharacterRef> crowd;
  for (int i = 0; i < count; ++i) {
    const int place = (i + side * (side / 2) + side / 2) % count;
    const Vector3 position(100 + Spacing * float(place % side - side / 2), 0,
                           100 + Spacing * float(place / side - side / 2));
    crowd.push_back(&arena.AddCharacter(i + 1, i + 1, position));
  }
  return crowd;
}

// On the server, one character walks back and forth, across cells and in and out of its neighbours'
// sight.
void PositionUpdate(benchmark::State& state) {
  Arena arena({.Size = 200});
  const CharacterRef walker = Crowd(arena, int(state.range(0))).front();
  VornMapSystem& map = arena.Map();
  int step = 0;
  const auto walk = [&] {
    const Vector3 position(95 + engine::PingPong(0.4F * float(step++ % 50), 10), 0, 101);
    walker->GetObject().SetPosition(position);
    map.UpdateActorPosition(walker->UID(), net::Position(position));
  };
  while (step < 100) walk();

  const int64_t allocations = bench::AllocationCount();
  for (auto _ : state) walk();
  const int64_t made = bench::AllocationCount() - allocations;
  state.counters["allocations"] = double(made);
}
BENCHMARK(PositionUpdate)->Arg(20)->Arg(500);

}  // namespace
}  // namespace battle

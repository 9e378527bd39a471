#include <benchmark/benchmark.h>

#include "TimedHall.h"

namespace {

// Opens the backpack and its page of materials, and scrolls through them. The result is the longest
// frame while the page opens.
void BackpackOpening(benchmark::State& state) {
  for (auto _ : state) {
    bench::TimedHall school;
    school.Player().AwaitHall();
    school.Player().Wait(1);
    school.FillInventory("Material", "Item", 1101, 8, int32_t(state.range(0)));
    state.counters["backpack ms"] = school.TimeTap("HallInventoryButton");
    state.SetIterationTime(school.TimeTap("MaterialToggle") / 1000);
    state.counters["scrolling ms"] = school.TimeScrolling("Tabs/Material/Grid");
  }
}
BENCHMARK(BackpackOpening)
    ->Arg(20)
    ->Arg(500)
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace

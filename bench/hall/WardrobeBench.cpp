#include <benchmark/benchmark.h>

#include "TimedHall.h"

namespace {

// Opens the fitting room and its page of fashion, scrolls through it and puts on one uniform after
// the other. The result is the longest frame while the page opens.
void WardrobeOpening(benchmark::State& state) {
  for (auto _ : state) {
    bench::TimedHall school;
    hall::Phone& phone = school.Player();
    phone.AwaitHall();
    phone.Wait(1);
    school.FillInventory("Fashion", "Equipment", 2201, 30, int32_t(state.range(0)));
    state.counters["room ms"] = school.TimeTap("FittingRoomButton");
    state.SetIterationTime(school.TimeTap("AppearanceToggle") / 1000);
    state.counters["scrolling ms"] = school.TimeScrolling("Appearance/Grid");
    state.counters["class ms"] = school.TimeTap("ClassMenuToggles/Fencer");
    school.TimeTap("UniformToggle");
    double tryingOn = 0;
    for (const auto& cell : phone.Find("Uniforms")->Children()) {
      const auto corners = engine::RectOf(*cell).WorldCorners();
      school.Longest = 0;
      phone.TapAt({(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2});
      tryingOn = std::max(tryingOn, school.Longest);
      phone.Wait(0.3);
    }
    state.counters["trying on ms"] = tryingOn;
  }
}
BENCHMARK(WardrobeOpening)
    ->Arg(20)
    ->Arg(500)
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace

/*
 * Times the shop screen tap by tap, and separately the calculation of a pack's percentages. All
 * taps share one hall, so each one depends on the page that the tap before it left open.
 */
#include <benchmark/benchmark.h>

#include "TimedHall.h"
#include "data/tables/ShopTables.h"
#include "economy/shop/PackOdds.h"

namespace {

// Opens the shop and each of its tabs. The result is the longest frame while it opens.
void ShopOpening(benchmark::State& state) {
  for (auto _ : state) {
    bench::TimedHall school;
    school.Player().AwaitHall();
    school.Player().Wait(1);
    state.SetIterationTime(school.TimeTap("ShopButton") / 1000);
    const std::string shop = "VornLayerDovelShop/";
    for (const char* tab : {"Fashion", "Cards", "Materials", "Currency", "Rental"}) {
      state.counters[std::string(tab) + " ms"] = school.TimeTap(shop + "Toggles/" + tab, 0.5);
    }
    // The loop ends on the Rental tab, so the cards have to be opened again before the odds. The
    // time of this tap isn't recorded.
    school.TimeTap(shop + "Toggles/Cards", 0.5);
    state.counters["odds ms"] = school.TimeTap("CheckRateButton", 0.5);
    school.TimeTap(shop + "Toggles/Fashion", 0.5);
    state.counters["hats ms"] = school.TimeTap("HeaderToggles/UpperHead", 0.5);
    state.counters["trying on ms"] = school.TimeTap("FashionPage/Piece", 0.5);
  }
}
BENCHMARK(ShopOpening)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

void PackOdds(benchmark::State& state) {
  economy::RarityPool pool;
  for (int32_t slot = 0; slot < int32_t(state.range(0)); ++slot) {
    data::GachaponContainerPool row;
    row.SlotNumber = slot;
    // With 3 slots the percentages are 0, 1 and 2.
    row.PoolPercent = float(slot);
    pool.AddContainPool(row);
  }
  for (auto _ : state) benchmark::DoNotOptimize(pool.GetPercent());
}
BENCHMARK(PackOdds)->Arg(3)->Arg(35)->Unit(benchmark::kMicrosecond);

}  // namespace

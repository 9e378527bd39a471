#include <benchmark/benchmark.h>

#include "TimedHall.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/ui/ScrollRect.h"

namespace {

constexpr int32_t FirstFashion = 2201;

void Own(int32_t count) {
  net::UserInventory inventory;
  inventory.InventoryType = "Fashion";
  inventory.Capacity = int16_t(count);
  for (int32_t i = 0; i < count; ++i) {
    const auto item = net::New<net::UserItem>();
    item->Id = 1000 + i;
    item->ItemId = FirstFashion + i % 30;
    item->ObjectType = "Equipment";
    item->Amount = 1;
    inventory.BackpackItemList.Add(item);
  }
  economy::VornInventoryManager::I().UpdateInventory(inventory, true);
}

// Opens the fitting room and its page of so many pieces of fashion, scrolls through them and puts
// on one uniform after the other. The time is that of the longest frame while the page opens.
void WardrobeOpening(benchmark::State& state) {
  for (auto _ : state) {
    bench::TimedHall school;
    hall::Phone& phone = school.Player();
    phone.AwaitHall();
    phone.Wait(1);
    phone.Use();
    Own(int32_t(state.range(0)));
    const auto longestWhile = [&](const char* element, double seconds) {
      phone.Reach(element);
      school.Longest = 0;
      phone.Tap(element);
      phone.Wait(seconds);
      return std::exchange(school.Longest, 0);
    };
    state.counters["room ms"] = longestWhile("FittingRoomButton", 1);
    state.SetIterationTime(longestWhile("AppearanceToggle", 1) / 1000);
    const auto list = phone.Find("Appearance/Grid")->GetComponent<engine::ScrollRect>();
    for (float place = 1; place >= 0; place -= 0.02F) {
      list->SetVerticalPosition(place);
      phone.Wait(0.02);
    }
    state.counters["scrolling ms"] = std::exchange(school.Longest, 0);
    state.counters["class ms"] = longestWhile("ClassMenuToggles/Fencer", 1);
    longestWhile("UniformToggle", 1);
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

#include <benchmark/benchmark.h>

#include "TimedHall.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/ui/ScrollRect.h"

namespace {

constexpr int32_t FirstMaterial = 1101;

void Own(int32_t count) {
  net::UserInventory inventory;
  inventory.InventoryType = "Material";
  inventory.Capacity = int16_t(count);
  for (int32_t i = 0; i < count; ++i) {
    const auto item = net::New<net::UserItem>();
    item->Id = 1000 + i;
    item->ItemId = FirstMaterial + i % 8;
    item->ObjectType = "Item";
    item->Amount = 1 + i % 90;
    inventory.BackpackItemList.Add(item);
  }
  economy::VornInventoryManager::I().UpdateInventory(inventory, true);
}

// Opens the backpack and its page of so many materials, and scrolls through them. The time is that
// of the longest frame while the page opens.
void BackpackOpening(benchmark::State& state) {
  for (auto _ : state) {
    bench::TimedHall school;
    hall::Phone& phone = school.Player();
    phone.AwaitHall();
    phone.Wait(1);
    phone.Use();
    Own(int32_t(state.range(0)));
    const auto longestWhile = [&](const char* element) {
      phone.Reach(element);
      school.Longest = 0;
      phone.Tap(element);
      phone.Wait(1);
      return std::exchange(school.Longest, 0);
    };
    state.counters["backpack ms"] = longestWhile("HallInventoryButton");
    state.SetIterationTime(longestWhile("MaterialToggle") / 1000);
    const auto list = phone.Find("Tabs/Material/Grid")->GetComponent<engine::ScrollRect>();
    for (float place = 1; place >= 0; place -= 0.02F) {
      list->SetVerticalPosition(place);
      phone.Wait(0.02);
    }
    state.counters["scrolling ms"] = school.Longest;
  }
}
BENCHMARK(BackpackOpening)
    ->Arg(20)
    ->Arg(500)
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace

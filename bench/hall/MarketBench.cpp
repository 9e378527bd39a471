#include <benchmark/benchmark.h>

#include "../../peers/Clock.h"
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Marketplace.h"
#include "../../peers/lobby/Tables.h"
#include "TimedHall.h"
#include "data/tables/ItemTables.h"

namespace {

// Opens the market with a full page of different hats. The result is the longest frame.
void MarketOpening(benchmark::State& state) {
  for (auto _ : state) {
    bench::TimedHall school;
    hall::Phone& phone = school.Player();
    phone.AwaitHall();
    phone.Wait(1);  // so that the lobby's message about a new tier comes before the measurement
    std::vector<int32_t> hats;
    peer::Market& market = school.Lobby().GetBooks().Edit<peer::Market>();
    for (const auto& row : peer::RowsOf<data::Equipment>()) {
      const bool isHat = row->Type == net::EquipmentType::Fashion &&
                         row->SubType == net::EquipmentSubType::UpperHead;
      if (isHat) hats.push_back(row->Id);
    }
    for (int32_t id = 1; id <= 50; ++id) {
      market.Offers.push_back(
          {.Id = id,
           .SellerId = 2,
           .Goods = peer::Goods("Equipment", hats[std::size_t(id) % hats.size()]),
           .Price = 100 + id,
           .ExpireDate = int32_t(peer::Clock::Now()) + 3600});
    }
    phone.Tap("SubMenuButton");
    state.SetIterationTime(school.TimeTap("MarketPlaceButton") / 1000);
    if (!phone.Shows("Offer")) state.SkipWithError("there are no offers");
  }
}
BENCHMARK(MarketOpening)->Iterations(3)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

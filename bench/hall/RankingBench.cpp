#include <benchmark/benchmark.h>

#include "TimedHall.h"
#include "engine/ui/ScrollRect.h"
#include "ui/widgets/RecyclingList.h"

namespace {

// Opens a leaderboard with many players and scrolls through all pages. The result is the longest
// frame while it opens.
void LeaderboardOpening(benchmark::State& state) {
  const auto players = int32_t(state.range(0));
  for (auto _ : state) {
    bench::TimedHall school;
    hall::Phone& phone = school.Player();
    phone.AwaitHall();
    phone.Wait(1);  // so that the lobby's message about a new tier comes before the measurement
    for (int32_t userId = 1; userId <= players; ++userId) {
      peer::Profile& profile = school.Lobby().ProfileOf(userId);
      profile.Results = {.Matches = 997, .Wins = userId};
      profile.RankMatchCount = 10;
      profile.Mmr = 5 * userId;
    }
    phone.Tap("SubMenuButton");
    state.SetIterationTime(school.TimeTap("RankingButton") / 1000);

    const auto list = phone.Find("LeaderboardSV");
    const auto isComplete = [&] {
      list->GetComponent<engine::ScrollRect>()->SetVerticalPosition(0);
      return list->GetComponent<ui::RecyclingList>()->Count() == players;
    };
    if (!phone.WaitFor(isComplete, 60)) state.SkipWithError("rows are missing");
    state.counters["longest scrolling frame ms"] = school.Longest;
  }
}
BENCHMARK(LeaderboardOpening)
    ->Arg(20)
    ->Arg(500)
    ->Iterations(3)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace

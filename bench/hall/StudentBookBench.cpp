#include <benchmark/benchmark.h>

#include "../../peers/lobby/Achievements.h"
#include "../../peers/lobby/Tables.h"
#include "TimedHall.h"

namespace {

// Opens the student book with every achievement of the game, and then each of its tabs. The result
// is the longest frame while it opens.
void StudentBookOpening(benchmark::State& state) {
  for (auto _ : state) {
    bench::TimedHall school;
    hall::Phone& phone = school.Player();
    phone.AwaitHall();
    auto& tasks = school.Lobby().GetBooks().Edit<peer::Tasks>(1).All;
    tasks.clear();
    for (const auto& row : peer::RowsOf<data::Achievement>()) {
      tasks.push_back({.AchievementId = row->Id, .Progress = row->ConditionAmount / 2});
    }
    phone.LoseConnection();  // the game gets the achievements when it joins again
    phone.Wait(1);
    phone.Tap("SubMenuButton");
    state.SetIterationTime(school.TimeTap("StudentBookButton") / 1000);
    for (const char* tab : {"MonsterTab", "CardTab", "MaterialTab", "StoryTab"}) {
      state.counters[tab + std::string(" ms")] = school.TimeTap(tab, 0.5);
    }
  }
}
BENCHMARK(StudentBookOpening)->Iterations(3)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

#include <benchmark/benchmark.h>

#include "../../peers/lobby/Achievements.h"
#include "../../peers/lobby/Tables.h"
#include "TimedHall.h"

namespace {

// Opens the student book with every achievement of the game, and turns to each of its tabs. The
// time is that of the longest frame while it opens.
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
    phone.LoseConnection();  // The new join brings them.
    phone.Wait(1);
    phone.Tap("SubMenuButton");
    phone.Reach("StudentBookButton");
    school.Longest = 0;
    phone.Tap("StudentBookButton");
    phone.Wait(1);
    state.SetIterationTime(std::exchange(school.Longest, 0) / 1000);
    for (const char* tab : {"MonsterTab", "CardTab", "MaterialTab", "StoryTab"}) {
      phone.Reach(tab);
      school.Longest = 0;
      phone.Tap(tab);
      phone.Wait(0.5);
      state.counters[tab + std::string(" ms")] = school.Longest;
    }
  }
}
BENCHMARK(StudentBookOpening)->Iterations(3)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

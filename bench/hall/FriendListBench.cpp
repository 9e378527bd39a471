/*
 * Times opening the friend list of a player with few or many friends, and scrolling through it.
 */
#include <benchmark/benchmark.h>

#include "TimedHall.h"

namespace {

constexpr int32_t FirstFriend = 2001;

// Measures the longest frame until the list is open, and the longest one while scrolling fast.
void FriendListOpens(benchmark::State& state) {
  for (auto _ : state) {
    bench::TimedHall school;
    // The friends are added before the player is first used.
    for (int32_t id = FirstFriend; id < FirstFriend + state.range(0); ++id) {
      school.Lobby().ProfileOf(1).Friends.push_back(id);
    }
    hall::Phone& phone = school.Player();
    phone.AwaitHall();
    phone.Wait(1);
    // Leaves the time for reaching the hall out of the result.
    school.Total = school.Longest = 0;
    phone.Tap("FriendsButton");
    phone.Reach("Student " + std::to_string(FirstFriend));
    // The total is in milliseconds, while the benchmark expects seconds.
    state.SetIterationTime(school.Total / 1000);
    state.counters["longest frame ms"] = school.Longest;
    state.counters["scrolling ms"] = school.TimeScrolling("VornLayerCommunityHallFriendList/List");
  }
}
BENCHMARK(FriendListOpens)
    ->Arg(5)
    ->Arg(500)
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace

/*
 * Measures one phone in a whole match with a server and bots. MeasuredBattle splits each step in
 * two: the servers go first, untimed, and then the phone, whose CPU time, allocations and longest
 * frame collect in public fields. Two benchmarks gather bots around the player, one to find the
 * cost of the HUD and one to compare drawn frames with the cheapest possible frame. The third
 * follows a match from its opening until the player can attack.
 */
#include <algorithm>
#include <chrono>
#include <ctime>

#include "../../tests/battleground/Battle.h"
#include "../AllocationCount.h"
#include "../DrawingFloor.h"
#include "framework/layers/ZarnDialogSystem.h"

namespace battleground {
namespace {

// CPU time of this thread only, so waiting and the work of other threads are left out.
double ThreadMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// One player with a display, among bots. Only the frames of this phone are measured.
class MeasuredBattle : public Battle {
 public:
  Phone& Player = AddPhone(true);
  double Milliseconds = 0;
  int64_t Allocations = 0;
  double Longest = 0;  // frame in milliseconds, with all that it has waited for

  MeasuredBattle() {
    Player.SignIn();
    Player.AwaitHall();
    // Set after the sign-in, which still runs with the step length of the base class.
    m_Frame = 1.0 / 60;
  }
  void Open(int32_t bots) { OpenMatch({.Parties = {{&Player}}, .Bots = bots}); }
  // The bots surround the player, who is invulnerable.
  void Gather(int32_t count) {
    AwaitLanding(Player);
    Place(Player, 120, 120);
    const int32_t ownId = IdOf(Player);
    Server();
    int32_t placed = 0;
    for (const auto& [userId, entry] : data::UserCache()->ActorDict) {
      const auto actor = entry.As<battle::VornActorCharacter>();
      // Comes before the check below, so that bots which stay where they are cannot die either.
      actor->ActorStatistics().IsSpar = true;
      if (userId == ownId || placed == count) continue;
      // In radians, on a circle of radius 3. Bot 7 has gone once around and stands at 0.72, just
      // before bot 1, so eight bots do not overlap.
      const float angle = float(++placed);
      actor->WarpTo({120 + 3 * std::cos(angle), 0, 120 + 3 * std::sin(angle)});
      actor->UpdatePosition();
    }
    Self(Player).ActorStatistics().IsSpar = true;
    Player.Wait(5);
  }
  void StepOthers() { m_Servers->Step(m_Frame); }
  // Adds to the totals, so whoever measures a span has to reset them first.
  void StepPlayer() {
    using Clock = std::chrono::steady_clock;
    const Clock::time_point begin = Clock::now();
    const double start = ThreadMilliseconds();
    const int64_t allocations = bench::AllocationCount();
    Player.Step(m_Frame);
    Milliseconds += ThreadMilliseconds() - start;
    Allocations += bench::AllocationCount() - allocations;
    // Taken from the wall clock, unlike the sum above, so that waiting counts.
    const std::chrono::duration<double, std::milli> frame = Clock::now() - begin;
    Longest = std::max(Longest, frame.count());
  }
  // Returns the times per frame, without drawing.
  std::pair<double, double> Measure(int frames) {
    Milliseconds = 0;
    Allocations = 0;
    for (int i = 0; i < frames; ++i) Step();
    return {Milliseconds / frames, double(Allocations) / frames};
  }
  void ShowHud(bool isShown) {
    Session(Player)->Visibility.Set(Dropping, !isShown);
    // Lets the change itself pass before the measurement. Measure then discards what these frames
    // have added.
    Player.Wait(0.2);
  }

 protected:
  void Step() override {
    // While the phone is starting, the base class steps everything and nothing is counted.
    if (m_Phones.front().IsStarting()) return Battle::Step();
    StepOthers();
    StepPlayer();
  }
};

// Frames with and without the HUD alternate, so that both measure the same fight.
void HudOfAFight(benchmark::State& state) {
  MeasuredBattle battle;
  battle.Open(state.range(0) > 0 ? 23 : 1);
  battle.Gather(int32_t(state.range(0)));
  double with = 0, without = 0, allocations = 0;
  for (auto _ : state) {
    battle.ShowHud(true);
    const auto shown = battle.Measure(60);
    battle.ShowHud(false);
    const auto hidden = battle.Measure(60);
    // These are averages per frame, one for each round. If they are 5 ms with the HUD and 4 ms
    // without, the HUD costs 1 ms.
    with += shown.first;
    without += hidden.first;
    allocations += shown.second - hidden.second;
  }
  const auto rounds = double(state.iterations());
  state.counters["frame ms"] = with / rounds;
  state.counters["HUD ms"] = (with - without) / rounds;
  state.counters["HUD allocations a frame"] = allocations / rounds;
}
BENCHMARK(HudOfAFight)
    ->ArgName("rivals")
    ->Arg(0)
    ->Arg(8)
    ->Iterations(10)
    ->Unit(benchmark::kMillisecond);

void DrawnFight(benchmark::State& state) {
  MeasuredBattle battle;
  battle.Open(23);
  battle.Gather(8);
  battle.Picture("bench-fight");
  engine::Graphics::Current().IsDrawing = true;
  // The server's time is included, but it is small compared to the drawing.
  bench::MeasureAgainstFloor(state, [&] {
    battle.StepOthers();
    battle.StepPlayer();
  });
}
BENCHMARK(DrawnFight)->Iterations(60)->Unit(benchmark::kMillisecond);

void FromHandOffToPlay(benchmark::State& state) {
  MeasuredBattle battle;
  for (auto _ : state) {
    // Discards what the sign-in has added.
    battle.Milliseconds = battle.Longest = 0;
    battle.Open(23);
    // The wait ends when the attack button can be tapped, which is when the player can really
    // play.
    battle.Await(battle.Player, "the loading screen stays",
                 [&] { return battle.Player.CanTap("SkillButtons/Attack"); });
  }
  // The sum over all frames of the wait, not an average.
  state.counters["phone ms"] = battle.Milliseconds;
  state.counters["longest frame ms"] = battle.Longest;
}
BENCHMARK(FromHandOffToPlay)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace battleground

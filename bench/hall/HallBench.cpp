#include <benchmark/benchmark.h>

#include <cmath>

#include "../AllocationCount.h"
#include "../DrawingFloor.h"
#include "TimedHall.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "net/protocol/map/MoveRecords.h"

namespace {

constexpr int32_t FirstExtra = bench::TimedHall::FirstExtra;

// A hall with players that can walk.
class Crowd : public bench::TimedHall {
 public:
  using TimedHall::TimedHall;

  // Every player makes one step on a circle, as the lobby reports them ten times a second.
  void WalkAll(int step) {
    const engine::Vector3 way(std::cos(float(step) / 4), 0, std::sin(float(step) / 4));
    net::MoveCommandBroadcast move;
    move.Direction = engine::New<net::Position>(way);
    for (auto& [userId, extra] : Lobby().Players()) {
      if (userId < FirstExtra) continue;
      move.UserId = userId;
      move.UserPosition = engine::New<net::Position>(extra.Position += way * 0.3F);
      Lobby().Tell(1, {peer::Systems::UserSystem, net::User::MessageId::MoveCommandBroadcast},
                   move);
    }
  }
};

// Only measures the message handler. Reading the message is measured in bench/net.
void HallMoveBroadcast(benchmark::State& state) {
  Crowd crowd(state.range(0));
  crowd.Player().AwaitHall();
  hall::Avatars& avatars = crowd.Player().GetHall().Crowd;
  const auto move = engine::New<net::MoveCommandBroadcast>();
  move->UserId = FirstExtra;
  move->UserPosition = battle::FindCharacter(FirstExtra)->UserDetail->UserPosition.Clone();
  move->Direction = engine::New<net::Position>(0.3F, 0.F);
  const auto hear = [&] {
    move->UserPosition->X += move->Direction->X *= -1;
    avatars.OnMoveCommandBroadcast(move);
  };
  hear();
  const int64_t before = bench::AllocationCount();
  for (auto _ : state) hear();
  const auto allocations = double(bench::AllocationCount() - before);
  state.counters["allocations"] = allocations / double(state.iterations());
}
BENCHMARK(HallMoveBroadcast)->Arg(10)->Arg(200)->Iterations(100'000);

// Measures the time from the last tap on the title screen to the open hall, and the longest frame
// while everybody walks.
void HallEntry(benchmark::State& state) {
  for (auto _ : state) {
    Crowd crowd(state.range(0));
    crowd.Player().AwaitHall();
    state.SetIterationTime(crowd.Total / 1000);
    crowd.Longest = 0;
    for (int step = 0; step < 50; ++step) {
      crowd.WalkAll(step);
      crowd.Player().Wait(0.09);
    }
    state.counters["longest frame ms"] = crowd.Longest;
  }
}
BENCHMARK(HallEntry)->Arg(1)->Arg(50)->Arg(100)->Arg(200)->Iterations(1)->UseManualTime()->Unit(
    benchmark::kMillisecond);

void HallFrame(benchmark::State& state) {
  Crowd crowd(state.range(0));
  for (auto& [userId, extra] : crowd.Lobby().Players()) {
    const int32_t place = userId % 30;
    extra.Position = {float(place % 6) * 1.4F - 3.5F, 0, float(place / 6) - 1};
  }
  crowd.Player().AwaitHall();
  crowd.Player().Wait(1);
  engine::Graphics::Current().IsDrawing = true;
  bench::MeasureAgainstFloor(state, [&] { crowd.Player().Step(1.0 / 60); });
  crowd.Picture("hall-crowd");
}
BENCHMARK(HallFrame)->Arg(1)->Arg(30)->Iterations(40)->Unit(benchmark::kMillisecond);

}  // namespace

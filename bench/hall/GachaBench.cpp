#include <benchmark/benchmark.h>

#include "../DrawingFloor.h"
#include "TimedHall.h"
#include "hall/features/GachaFeature.h"
#include "hall/gacha/VornGachaManager.h"

namespace {

// A player in front of a capsule machine, with tickets for ten capsules.
class Machine : public bench::TimedHall {
 public:
  Machine() {
    Player().AwaitHall();
    Lobby().ProfileOf(1).Tickets = 45;
    Player().LoseConnection();  // the game gets the tickets when it joins again
    Player().Wait(1);
    Player().Tap("SubMenuButton");
    Longest = 0;
    Player().Tap("GachaButton");
    Player().Reach("TicketUIArray/Ten");
  }
  void Roll() {
    Player().Tap("TicketUIArray/Ten");
    Player().Tap("ConfirmBuyUI/ConfirmButton");
  }
};

// Measures the frames of opening a capsule at several moments. The capsule contains the rarest
// item.
void GachaFrame(benchmark::State& state) {
  struct Moment {
    const char* Name;
    const char* Element;  // the moment begins when this element is shown
    double Seconds = 0;   // seconds after that
  };
  constexpr Moment Moments[] = {{"prizes", "TicketUIArray"}, {"knob", "GachaEffect"},
                                {"sky", "GalaxyLoop"},       {"capsule", "TapHint", 5},
                                {"burst", "TapHint"},        {"result", "Show10ItemPanel", 3}};
  const Moment& moment = Moments[state.range(0)];
  Machine machine;
  hall::Phone& phone = machine.Player();
  if (state.range(0) == 5) {
    machine.Roll();
    phone.Tap("SkipButton");
  } else if (state.range(0) > 0) {
    const auto crown = net::New<net::UserItem>();
    crown->ItemId = 2215;
    crown->ObjectType = "Equipment";
    phone.GetHall().Get<hall::GachaFeature>().Machines().ShowRoll(1, {crown});
  }
  phone.WaitFor([&] { return phone.Shows(moment.Element); });
  phone.Wait(moment.Seconds);
  if (state.range(0) == 4) phone.TapAt({640, 360});
  engine::Graphics::Current().IsDrawing = true;
  bench::MeasureAgainstFloor(state, [&] { phone.Step(1.0 / 60); });
  state.SetLabel(moment.Name);
}
BENCHMARK(GachaFrame)->DenseRange(0, 5)->Iterations(40)->Unit(benchmark::kMillisecond);

// Opens ten prizes. Each of them is put on the player's character. The result is the longest frame.
void GachaLongestFrame(benchmark::State& state) {
  for (auto _ : state) {
    Machine machine;
    state.counters["opening ms"] = machine.Longest;
    machine.Roll();
    machine.Longest = 0;
    machine.Player().Reach("SkipButton");
    state.counters["show ms"] = std::exchange(machine.Longest, 0);
    machine.Player().Tap("SkipButton");
    machine.Player().Reach("Collect10Button");
    state.SetIterationTime(machine.Longest / 1000);
  }
}
BENCHMARK(GachaLongestFrame)->Iterations(3)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

#include <benchmark/benchmark.h>

#include "../DrawingFloor.h"
#include "TimedHall.h"

namespace {

// Measures the frames of the hall, and those of full screens that hide most of it.
void DrawnScreen(benchmark::State& state) {
  constexpr const char* Buttons[] = {"", "HallInventoryButton", "FittingRoomButton",
                                     "ClassRoomButton", "ShopButton"};
  const std::string button = Buttons[state.range(0)];
  bench::TimedHall school;
  hall::Phone& phone = school.Player();
  phone.AwaitHall();
  phone.Wait(1);
  if (!button.empty()) phone.Tap(button);
  phone.Wait(1);
  engine::Graphics::Current().IsDrawing = true;
  phone.Wait(1);  // until the parts of the interface that stay the same are known
  bench::MeasureAgainstFloor(state, [&] { phone.Step(1.0 / 60); });
  state.SetLabel(button.empty() ? "hall" : button);
  school.Picture("bench-screen" + std::to_string(state.range(0)));
}
BENCHMARK(DrawnScreen)->DenseRange(0, 4)->Iterations(40)->Unit(benchmark::kMillisecond);

}  // namespace

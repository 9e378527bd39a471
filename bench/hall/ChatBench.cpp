#include <benchmark/benchmark.h>
#include <malloc.h>

#include "../../tests/hall/School.h"
#include "../AllocationCount.h"
#include "social/chat/VornChatMessageManager.h"

namespace {

constexpr int Talkers = 10;
constexpr int32_t FirstTalker = 1001;
constexpr int Lines = 1000;

double BytesInUse() {
  const auto heap = mallinfo2();
  return double(heap.uordblks + heap.hblkhd);
}

// Adds a thousand lines to the open chat window, one per frame, after a given number of earlier
// lines. The result is the time of a line and its frame. It includes the layout and the text
// meshes, but no drawing.
void ChatFlood(benchmark::State& state) {
  hall::School school;
  for (int32_t i = 0; i < Talkers; ++i) school.AddExtra(FirstTalker + i);
  hall::Phone& phone = school.AddPhone(true);
  phone.SignIn();
  phone.AwaitHall();
  phone.Tap("OpenChat");
  phone.Wait(1);

  const auto line = engine::New<net::ChatBroadcast>();
  line->Category = net::ZarnChatCategory::CommunityHall;
  line->User = engine::New<net::ChatUserBroadcast>();
  line->User->UserName = "Somebody";
  line->User->Gender = 1;
  int count = 0;
  const auto receive = [&] {
    line->User->UserId = FirstTalker + ++count % Talkers;
    line->Message =
        engine::Format("This is line {0:00000} of a flood that never seems to end", count);
    social::VornChatMessageManager::I().OnChatBroadcast(line);
    // Keeps the time so short that the idle lobby does not close the connection.
    phone.Step(0.0001);
  };
  while (count < state.range(0)) receive();

  const auto bytesBefore = BytesInUse();
  const int64_t allocationsBefore = bench::AllocationCount();
  for (auto _ : state) receive();
  state.counters["bytes kept"] = BytesInUse() - bytesBefore;
  state.counters["allocations a line"] =
      double(bench::AllocationCount() - allocationsBefore) / Lines;
}
BENCHMARK(ChatFlood)->Arg(50)->Arg(1000)->Arg(5000)->Iterations(Lines)->Unit(
    benchmark::kMicrosecond);

}  // namespace

/*
 * Fills the mailbox of the phone's player and measures the hall's longest frame, first while the
 * mailbox opens and then while its list scrolls. The letters go straight into the lobby's profile,
 * so only the taps and the scrolling run through the phone. The longest frame has to be cleared
 * before each of the two parts.
 */
#include <benchmark/benchmark.h>

#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Mailbox.h"
#include "TimedHall.h"
#include "engine/ui/ScrollRect.h"

namespace {

// Opens a mailbox with 200 letters and scrolls to its end. The result is the longest frame while it
// opens.
void MailboxOpening(benchmark::State& state) {
  for (auto _ : state) {
    bench::TimedHall school;
    hall::Phone& phone = school.Player();
    phone.AwaitHall();
    for (int i = 0; i < 200; ++i) {
      peer::Post(school.Lobby().ProfileOf(1),
                 {.Title = "Letter " + std::to_string(i),
                  .Message = std::string(250, 'W'),
                  .Gifts = {peer::Goods(net::ZarnCurrency::Coin, i + 1),
                            peer::Goods("Item", 1101 + i % 7, 2),
                            peer::Goods("Equipment", 2101 + i % 20, 1)}});
    }
    phone.Tap("SubMenuButton");
    phone.Reach("MailboxButton");
    school.Longest = 0;
    phone.Tap("MailboxButton");
    phone.Reach("VornLayerMailbox/CloseButton");
    phone.Wait(0.5);
    // Taking the value also sets it to zero, so a slow frame of the opening can't show up as the
    // scrolling result.
    state.SetIterationTime(std::exchange(school.Longest, 0) / 1000);
    const auto list = phone.Find("VornLayerMailbox")->GetComponentInChildren<engine::ScrollRect>();
    for (int step = 0; step < 60; ++step) {
      list->SetVerticalPosition(1 - float(step) / 60);
      school.Step();
    }
    state.counters["scrolling ms"] = school.Longest;
  }
}
BENCHMARK(MailboxOpening)->Iterations(3)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

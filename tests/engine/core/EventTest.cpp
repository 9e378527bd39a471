/*
 * Fires events whose handlers append to a listener's text, then compares that text with what
 * should have been heard. The cases cover handlers added or removed during a call, duplicate
 * registrations, owners that have ended and handlers that throw. The last one lets a callback
 * replace itself while it runs.
 */
#include "engine/core/Event.h"

#include <gtest/gtest.h>

#include <optional>
#include <stdexcept>

#include "engine/core/Callback.h"

namespace engine {
namespace {

struct Listener : Tracked {
  void Hear(std::string word) { Heard += word + " "; }
  void Echo(std::string) { Heard += "echo "; }
  std::string Heard;
};

TEST(EventTest, HandlersThatAreAddedOrRemovedDuringACallChangeTheNextOne) {
  Event<std::string> event;
  Listener a, b;
  event.Add(&a, [&](std::string) {
    // A call in progress keeps the handlers it began with: b still hears "one" after Hear is
    // removed, and Echo first runs for "two".
    event.RemoveAll(&a);
    event.Remove(&b, &Listener::Hear);
    event.Add(&b, &Listener::Echo);
  });
  event.Add(&b, &Listener::Hear);
  event("one");
  EXPECT_EQ(b.Heard, "one ");
  event("two");
  EXPECT_EQ(b.Heard, "one echo ");
}

TEST(EventTest, RemovingAHandlerRemovesOneRegistration) {
  Event<std::string> event;
  Listener a, b;
  event.Add(&a, &Listener::Hear);
  event.Add(&a, &Listener::Hear);
  event.Add(&b, &Listener::Hear);
  event.Remove(&a, &Listener::Hear);
  event.Remove(&a, &Listener::Echo);
  event("x");
  EXPECT_EQ(a.Heard + b.Heard, "x x ");
}

TEST(EventTest, DeadOwnersAndFailingHandlersAreSkipped) {
  Event<std::string> event;
  std::optional<Listener> gone(std::in_place);
  Listener last;
  event.Add(&*gone, &Listener::Hear);
  event.Add(&last, [](std::string) { throw std::runtime_error("on purpose"); });
  event.Add(&last, &Listener::Hear);
  gone.reset();
  event("x");
  EXPECT_EQ(last.Heard, "x ");
}

TEST(EventTest, ANewOwnerAtTheAddressOfADeadOneIsCalled) {
  Event<std::string> event;
  std::optional<Listener> listener;
  for (int i = 0; i < 1000; ++i) {
    listener.emplace();
    event.Add(&*listener, &Listener::Hear);
  }
  // Every emplace ends the previous listener at the same address, so registrations of dead owners
  // must be cleared out along the way.
  EXPECT_LT(event.Count(), 10u);
  event.Remove(&*listener, &Listener::Hear);
  event("x");
  EXPECT_EQ(listener->Heard, "");
}

TEST(CallbackTest, ACallbackCanReplaceItselfWhileItRuns) {
  Callback<> callback;
  int calls = 0;
  callback = [&] {
    ++calls;
    callback = [&] { calls += 10; };
  };
  // The count goes 1, 11, 11, because the third Take finds nothing left to run.
  callback.Take()();
  callback.Take()();
  callback.Take()();
  EXPECT_EQ(calls, 11);
}

}  // namespace
}  // namespace engine

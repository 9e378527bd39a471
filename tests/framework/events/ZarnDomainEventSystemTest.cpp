/*
 * Checks how domain events reach their handlers. Handlers are registered by pointer, for one event
 * type or for the types they list, and Raise calls those registered for the type of the event.
 * Listener adds what it hears to a string, so one comparison shows both which events arrived and
 * in what order. The fixture opens an application scope before a test makes its first static call
 * on the event system.
 */
#include "framework/events/ZarnDomainEventSystem.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/animation/Director.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "framework/events/DomainEventClip.h"

namespace framework {
namespace {

struct Opened {
  int32_t Door = 0;
  FIELDS(Door)
};
struct Closed {};

struct Listener : ZarnIDomainEventHandler<Opened>, ZarnIDomainEventHandler<Closed> {
  using DomainEvents = DomainEventList<Opened, Closed>;
  void Handle(const Opened& evt) override {
    Heard += "opened" + std::to_string(evt.Door) + " ";
    // Takes another handler out while the event is still on its way, which shows that a removal
    // counts within the same Raise.
    if (Removed) ZarnDomainEventSystem::UnregisterDomainEventHandler(Removed);
  }
  void Handle(const Closed&) override { Heard += "closed "; }
  std::string Heard;
  Listener* Removed = nullptr;
};

class Doorman : public engine::Component, public ZarnIDomainEventHandler<Opened> {
 public:
  // Must not run: the test destroys this component before it raises the event.
  void Handle(const Opened&) override { ADD_FAILURE(); }
};

class OpenedClip : public DomainEventClip<Opened> {};
REGISTER_RECORD(Opened);
REGISTER_CLASS(OpenedClip, "Test.OpenedClip");

class ZarnDomainEventSystemTest : public testing::Test {
 protected:
  engine::Application m_Application;
  engine::Application::Scope m_Scope{m_Application};
};

TEST_F(ZarnDomainEventSystemTest, CallsTheHandlersOfExactlyThatType) {
  Listener a, b;
  // Nobody is registered yet. The event is not kept for later handlers, so "opened1" appears in
  // neither record.
  ZarnDomainEventSystem::Raise(Opened{1});
  ZarnDomainEventSystem::RegisterDomainEventHandler(&a);
  ZarnDomainEventSystem::RegisterDomainEventHandler<Opened>(&b);
  // Reaches a alone, because b is registered for Opened only.
  ZarnDomainEventSystem::Raise(Closed());
  a.Removed = &b;
  ZarnDomainEventSystem::Raise(Opened{2});  // b is removed before its turn
  EXPECT_EQ(a.Heard, "closed opened2 ");
  EXPECT_EQ(b.Heard, "");
  ZarnDomainEventSystem::RemoveAllHandlers();
  ZarnDomainEventSystem::Raise(Closed());
  EXPECT_EQ(a.Heard, "closed opened2 ");
}

TEST_F(ZarnDomainEventSystemTest, AComponentThatIsGoneIsPassedOver) {
  const auto doorman = engine::Object::Create("doorman")->AddComponent<Doorman>();
  Listener listener;
  ZarnDomainEventSystem::RegisterDomainEventHandler<Opened>(doorman.Get());
  ZarnDomainEventSystem::RegisterDomainEventHandler<Opened>(&listener);
  // The dead component was registered first, so its entry must be skipped without ending the
  // delivery to listener.
  doorman->GetObject().DestroyNow();
  ZarnDomainEventSystem::Raise(Opened{1});
  EXPECT_EQ(listener.Heard, "opened1 ");
}

TEST_F(ZarnDomainEventSystemTest, AClipRaisesItsEventOnce) {
  Listener listener;
  ZarnDomainEventSystem::RegisterDomainEventHandler(&listener);
  auto clip = engine::Shared<OpenedClip>::New();
  clip->Event.Door = 3;
  auto track = engine::Shared<DomainEventTrack>::New();
  track->Clips = {clip};
  auto film = engine::Shared<engine::Timeline>::New();
  film->Tracks = {track};
  film->OnLoaded();
  auto director = engine::Object::Create("director")->AddComponent<engine::Director>();
  director->Timeline = film;
  // Plays the film twice from time 0, for 8 * 0.2 = 1.6 seconds a round. The record still holds
  // one "opened3".
  for (int round = 0; round < 2; ++round) {
    director->SetTime(0);
    director->Play();
    for (int i = 0; i < 8; ++i) m_Application.Step(0.2);
  }
  EXPECT_EQ(listener.Heard, "opened3 ");
}

}  // namespace
}  // namespace framework

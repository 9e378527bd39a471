/*
 * Checks when colliders tell the components of both objects that a trigger was entered, is still
 * touched or was left. Each Watcher writes its events to one shared list, as its own name, a sign
 * and the other name, such as "actor+bush". Tests move or end objects, run a step and take the
 * list, which empties it. Taking the list without a step shows which events come at once and which
 * wait for the step.
 */
#include <gtest/gtest.h>

#include <functional>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/physics/SphereCollider.h"

namespace engine {
namespace {

using Names = std::vector<std::string>;

// Records which colliders entered, stayed and left, and runs the test's code during an event.
class Watcher : public Component {
 public:
  void OnTriggerEnter(Collider& other) override { Saw("+", other); }
  void OnTriggerStay(Collider& other) override { Saw("=", other); }
  void OnTriggerExit(Collider& other) override { Saw("-", other); }

  std::function<void(Collider&)> OnEvent;  // runs only once

 private:
  // Writes the event down before it runs the test's code, since that code may destroy either
  // object. The function is moved out of the member first, so it runs only once and stays alive
  // even if the watcher is destroyed during the call.
  void Saw(const char* what, Collider& other) {
    Local<Names>().push_back(GetObject().Name() + what + other.GetObject().Name());
    if (auto call = std::exchange(OnEvent, nullptr)) call(other);
  }
};

class Starter : public Watcher {
 public:
  // Goes to the same list as the events, so a test can see in which step the start came.
  void OnStart() override { Local<Names>().push_back(GetObject().Name() + "!"); }
};

class TriggerTest : public testing::Test {
 protected:
  // Adds a sphere with a radius of 1.
  Ref<Object> Put(const char* name, float x, bool isTrigger) {
    Ref<Object> object = Object::Create(name);
    object->SetPosition({x, 0, 0});
    object->AddComponent<Watcher>();
    Ref<SphereCollider> collider = object->AddComponent<SphereCollider>();
    // Two of these spheres touch as long as their centres are less than 2 apart.
    collider->SetRadius(1);
    collider->SetTrigger(isTrigger);
    return object;
  }
  // Returns the events since the last call, sorted.
  Names Take() {
    // Sorting makes the comparison independent of which side is told first.
    Names seen = std::exchange(Local<Names>(), {});
    std::sort(seen.begin(), seen.end());
    return seen;
  }
  Names Step() {
    m_Application.Step(0.02);
    return Take();
  }

  Application m_Application;
  Application::Scope m_Scope{m_Application};
};

TEST_F(TriggerTest, BothSidesSeeWhoEntersStaysAndLeaves) {
  Put("bush", 0, true);
  Ref<Object> parent = Object::Create("parent");
  Ref<Object> actor = Put("actor", 5, false);
  actor->SetParent(parent);
  Put("stone", 6, false);  // touches the actor, but neither of them is a trigger
  EXPECT_EQ(Step(), Names());
  // Only the parent moves, but this takes the actor from x 5 to x 1, within reach of the bush and
  // away from the stone.
  parent->SetPosition({-4, 0, 0});
  EXPECT_EQ(Step(), (Names{"actor+bush", "bush+actor"}));
  // Staying is first reported in the step after the entry, and the step in which the actor leaves
  // reports only the exit.
  EXPECT_EQ(Step(), (Names{"actor=bush", "bush=actor"}));
  parent->SetPosition({100, 0, 0});
  EXPECT_EQ(Step(), (Names{"actor-bush", "bush-actor"}));
  EXPECT_EQ(Step(), Names());
}

TEST_F(TriggerTest, WhoeverIsInsideAlwaysLeaves) {
  // Lists the ways in which a contact can end. IsAtOnce tells whether the exit comes during the
  // call itself or only in the next step.
  const struct {
    const char* Name;
    std::function<void(Object&)> End;
    bool IsAtOnce;
  } cases[] = {
      {"deactivated", [](Object& o) { o.SetActive(false); }, true},
      {"parent deactivated", [](Object& o) { o.Parent()->SetActive(false); }, true},
      {"switched off", [](Object& o) { o.GetComponent<Collider>()->SetEnabled(false); }, true},
      {"destroyed now", [](Object& o) { o.DestroyNow(); }, true},
      {"destroyed", [](Object& o) { o.Destroy(); }, false},
      {"collider removed", [](Object& o) { o.GetComponent<Collider>()->Destroy(); }, false},
      {"warped",
       [](Object& o) {
         o.SetPosition({500, 0, 0});
       },
       false},
      {"shrunk", [](Object& o) { o.GetComponent<SphereCollider>()->SetRadius(0.1f); }, false},
      {"no trigger any more", [](Object& o) { o.GetComponent<Collider>()->SetTrigger(false); },
       false},
  };
  Put("bush", 0, false);
  for (const auto& [name, end, isAtOnce] : cases) {
    SCOPED_TRACE(name);
    // The actor is 1.5 from the bush, so both touch. With a radius of 0.1 it reaches only 1.1
    // together with the bush, which ends the contact in the row that shrinks it.
    Ref<Object> parent = Object::Create("parent"), actor = Put("actor", 1.5f, true);
    actor->SetParent(parent);
    EXPECT_EQ(Step(), (Names{"actor+bush", "bush+actor"}));
    end(*actor);
    if (!isAtOnce) {
      EXPECT_EQ(Take(), Names());
      // Steps the application directly, because the helper would also take the events that are
      // counted below.
      m_Application.Step(0.02);
    }
    const Names seen = Take();
    // Both sides must hear of the end exactly once, even when the actor itself is being destroyed.
    EXPECT_EQ(std::count(seen.begin(), seen.end(), "actor-bush"), 1);
    EXPECT_EQ(std::count(seen.begin(), seen.end(), "bush-actor"), 1);
    parent->DestroyNow();
    // Removing what is left must not report the exit a second time. It also clears the place for
    // the next row, while the bush stays.
    EXPECT_EQ(Take(), Names());
  }
}

TEST_F(TriggerTest, AVolumeThatIsActivatedAroundSomebodyTellsInTheNextStep) {
  Put("actor", 0, false);
  Ref<Object> rescue = Put("rescue", 0.5f, true);
  rescue->SetActive(false);
  EXPECT_EQ(Step(), Names());
  // The second round must report an entry again and not a stay, so the contact may not be
  // remembered while the volume is off.
  for (int round = 0; round < 2; ++round) {
    rescue->SetActive(true);
    // Activation alone reports nothing until the step, but deactivation reports the exit at once.
    EXPECT_EQ(Take(), Names());
    EXPECT_EQ(Step(), (Names{"actor+rescue", "rescue+actor"}));
    rescue->SetActive(false);
    EXPECT_EQ(Take(), (Names{"actor-rescue", "rescue-actor"}));
  }
}

TEST_F(TriggerTest, AHandlerMayEndWhoeverTouches) {
  const struct {
    const char* Name;
    std::function<void(Object& own, Object& other)> End;
    Names Seen;
  } cases[] = {
      // The second collider was never informed about the first one, so it is not informed about its
      // end either.
      {"other gone", [](Object&, Object& other) { other.DestroyNow(); }, {"a+b", "a-b"}},
      {"other off", [](Object&, Object& other) { other.SetActive(false); }, {"a+b", "a-b"}},
      {"itself gone", [](Object& own, Object&) { own.DestroyNow(); }, {"a+b", "a-b"}},
  };
  for (const auto& [name, end, expected] : cases) {
    SCOPED_TRACE(name);
    Ref<Object> a = Put("a", 0, true), b = Put("b", 1, false);
    // The handler runs while a is being told of b, before b has heard of a. It keeps its own
    // reference to a, and the other references are good because the step runs in the same round of
    // the loop.
    a->GetComponent<Watcher>()->OnEvent = [&, a](Collider& other) { end(*a, other.GetObject()); };
    EXPECT_EQ(Step(), expected);
    // Nothing may be left over from the broken contact, neither a stay nor a late exit.
    EXPECT_EQ(Step(), Names());
    for (const Ref<Object>& left : {a, b}) {
      // The rows leave different objects behind, so only those that still exist are destroyed.
      if (left) left->DestroyNow();
    }
  }
}

TEST_F(TriggerTest, AComponentThatComesLaterLearnsWhoIsInside) {
  Put("actor", 0, false);
  Ref<Object> house = Object::Create("house");
  house->AddComponent<SphereCollider>()->SetTrigger(true);
  // The house has no watcher yet, so only the actor's side is written down.
  EXPECT_EQ(Step(), (Names{"actor+house"}));
  house->AddComponent<Watcher>();
  // Entry is tracked for each component: the new watcher gets its entry while the actor, already
  // told, gets a stay in the same step.
  EXPECT_EQ(Step(), (Names{"actor=house", "house+actor"}));
  house->SetActive(false);
  EXPECT_EQ(Take(), (Names{"actor-house", "house-actor"}));
}

TEST_F(TriggerTest, AComponentStartsBeforeItHearsOfAnybody) {
  Ref<Object> house = Object::Create("house"), actor = Object::Create("actor");
  house->AddComponent<Starter>();
  house->AddComponent<SphereCollider>()->SetTrigger(true);
  actor->AddComponent<SphereCollider>();
  // The first step only starts the component, although the spheres already touch. The entry is not
  // lost but follows in the second step. The actor has no watcher and so writes nothing.
  EXPECT_EQ(Step(), (Names{"house!"}));
  EXPECT_EQ(Step(), (Names{"house+actor"}));
}

}  // namespace
}  // namespace engine

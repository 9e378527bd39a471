/*
 * Keeps the contacts between colliders up to date and tells components when one begins, lasts or
 * ends. A changed collider first waits in m_Stale until its shape is recalculated, then in m_Moved
 * until the next step compares it with its old contacts and its neighbours. A new contact puts
 * both colliders into m_News, from which the pairs to inform are collected. Step calls hooks only
 * after it has found all changes, while Remove causes exits at once. Each contact stores the
 * serial number of the last component told of its start, which decides who still gets an enter or
 * an exit.
 */
#include "engine/physics/ColliderWorld.h"

#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/Hooks.h"
#include "engine/core/Object.h"

namespace engine {
namespace {

// At least one of the two must be a trigger, so two solid colliders never form a contact.
bool Touch(const Collider& a, const Shape& shapeA, const Collider& b, const Shape& shapeB) {
  return (a.IsTrigger() || b.IsTrigger()) && shapeA.Overlaps(shapeB);
}

}  // namespace

ColliderWorld::ColliderWorld() {
  Application::Current().AddStep(Phase::Triggers, [this] { Step(); });
}

void ColliderWorld::Add(Collider& collider) {
  collider.m_IsActive = true;
  m_Grid.Add(collider, collider.GetBounds());
  // The collider must be in the grid by now, because the refit that this requests moves its entry
  // there.
  MarkChanged(collider);
}

void ColliderWorld::Remove(Collider& collider) {
  m_Grid.Remove(collider);
  collider.m_IsActive = false;
  // Exit hooks run inside the loop, so the collider is pinned while its contacts are still read.
  // Part removes one contact each time, which ends the loop.
  collider.Pin();
  while (!collider.m_Contacts.empty()) Part(collider, *collider.m_Contacts.back().Other);
  collider.Unpin();
}

void ColliderWorld::MarkChanged(Collider& collider) {
  if (std::exchange(collider.m_IsStale, true)) return;
  m_Stale.push_back(&collider);
}

void ColliderWorld::AddListener(const Component& component) {
  for (Component* beside : component.GetObject().Components()) {
    Collider* collider = dynamic_cast<Collider*>(beside);
    // Colliders without contacts can be left out, since AddContact marks them when they get one.
    if (collider != nullptr && !collider->m_Contacts.empty()) MarkNews(*collider);
  }
}

const std::vector<Collider*>& ColliderWorld::FindNear(const Bounds& bounds) {
  // Searches between steps must see the present shapes. The colliders stay in m_Moved, so the next
  // step still finds their contacts.
  RefitStale();
  return m_Grid.FindNear(bounds);
}

void ColliderWorld::Step() {
  RefitStale();
  for (const Ref<Collider>& moved : m_Moved) {
    if (!moved) continue;
    moved->m_HasMoved = false;
    if (moved->m_IsActive) FindChanges(*moved);
  }
  m_Moved.clear();
  std::erase_if(m_News, [this](const Ref<Collider>& collider) {
    if (!collider) return true;
    // The flag must match membership in m_News, or MarkNews would add a collider twice or not at
    // all.
    collider->m_HasNews = FindNews(*collider);
    return !collider->m_HasNews;
  });

  // The hooks below may change or destroy any collider.
  for (const Pair& pair : m_Leaving) {
    // Exits come first. Part removes the contact, so an enter or stay collected for the same pair
    // finds none and tells nobody.
    if (pair.Listener && pair.Other) Part(*pair.Listener, *pair.Other);
  }
  for (const Pair& pair : m_Entering) TellEnter(pair);
  for (const Pair& pair : m_Staying) TellStay(pair);
  m_Leaving.clear();
  m_Entering.clear();
  m_Staying.clear();
}

void ColliderWorld::Refit(Collider& collider) {
  collider.m_Shape = collider.GetShape();
  m_Grid.Move(collider, collider.m_Shape.GetBounds());
  if (std::exchange(collider.m_HasMoved, true)) return;
  m_Moved.push_back(&collider);
}

void ColliderWorld::RefitStale() {
  for (const Ref<Collider>& stale : m_Stale) {
    if (!stale) continue;
    stale->m_IsStale = false;
    if (stale->m_IsActive) Refit(*stale);
  }
  m_Stale.clear();
}

void ColliderWorld::FindChanges(Collider& moved) {
  for (const Collider::Contact& contact : moved.m_Contacts) {
    if (!Touch(moved, moved.m_Shape, *contact.Other, contact.Other->m_Shape)) {
      m_Leaving.push_back({&moved, contact.Other});
    }
  }
  for (Collider* near : m_Grid.FindNear(moved.m_Bounds)) {
    // Known contacts are skipped, even those just put into m_Leaving, so a pair is never stored
    // twice.
    if (&near->GetObject() == &moved.GetObject() || moved.FindContact(*near)) continue;
    if (!Touch(moved, moved.m_Shape, *near, near->m_Shape)) continue;
    AddContact(moved, *near);
    AddContact(*near, moved);
  }
}

void ColliderWorld::AddContact(Collider& collider, Collider& other) {
  collider.m_Contacts.push_back({&other});
  MarkNews(collider);
}

void ColliderWorld::MarkNews(Collider& collider) {
  if (!std::exchange(collider.m_HasNews, true)) m_News.push_back(&collider);
}

bool ColliderWorld::FindNews(Collider& collider) {
  uint64_t youngest = 0;
  bool wantsStay = false;
  for (const Component* component : collider.GetObject().Components()) {
    if (!IsListening(*component)) continue;
    // The last listener wins, so the components must be in ascending order of serial number.
    youngest = component->m_Serial;
    wantsStay |= (component->m_Hooks & HookTriggerStay) != 0;
  }
  const std::size_t found = m_Entering.size() + m_Staying.size();
  for (const Collider::Contact& contact : collider.m_Contacts) {
    // With listeners 4 and 9 and LastTold 4, the pair is entered for 9. Once LastTold is 9, it is
    // not collected again.
    if (contact.LastTold < youngest) m_Entering.push_back({&collider, contact.Other});
    if (contact.LastTold > 0 && wantsStay) m_Staying.push_back({&collider, contact.Other});
  }
  return m_Entering.size() + m_Staying.size() > found;
}

void ColliderWorld::TellEnter(const Pair& pair) {
  while (pair.Listener && pair.Other) {
    Collider::Contact* contact = pair.Listener->FindContact(*pair.Other);
    if (contact == nullptr) return;
    Component* next = NextListener(*pair.Listener, contact->LastTold);
    // A component gets no trigger events before its start hook. It is informed in the step after
    // that.
    if (next == nullptr || !next->m_IsStarted) return;
    // Stored before the call, because the hook may change the contacts and leave this pointer
    // invalid. The loop looks the contact up again for the same reason.
    contact->LastTold = next->m_Serial;
    Call(*next, *pair.Other, &Component::OnTriggerEnter);
  }
}

void ColliderWorld::TellStay(const Pair& pair) {
  if (!pair.Listener || !pair.Other) return;
  const Collider::Contact* contact = pair.Listener->FindContact(*pair.Other);
  if (contact != nullptr) Tell(pair, contact->LastTold, &Component::OnTriggerStay);
}

void ColliderWorld::Part(Collider& a, Collider& b) {
  const auto forget = [](Collider& collider, Collider& other) -> uint64_t {
    Collider::Contact* contact = collider.FindContact(other);
    if (contact == nullptr) return 0;
    const uint64_t lastTold = contact->LastTold;
    *contact = collider.m_Contacts.back();
    collider.m_Contacts.pop_back();
    return lastTold;
  };
  const Pair there{&a, &b}, back{&b, &a};
  // Both sides forget the contact before any hook runs. If both colliders moved, the pair is in
  // m_Leaving twice, and the second time 0 is returned and nobody is told.
  const uint64_t toldA = forget(a, b), toldB = forget(b, a);
  Tell(there, toldA, &Component::OnTriggerExit);
  Tell(back, toldB, &Component::OnTriggerExit);
}

void ColliderWorld::Tell(const Pair& pair, uint64_t lastTold, TriggerHook hook) {
  uint64_t told = 0;
  while (pair.Listener && pair.Other) {
    // Searches again by serial number after each call, as a hook may add or remove components.
    // With lastTold 5, listeners 3 and 5 are called, but not 8.
    Component* next = NextListener(*pair.Listener, told);
    if (next == nullptr || next->m_Serial > lastTold) return;
    told = next->m_Serial;
    Call(*next, *pair.Other, hook);
  }
}

void ColliderWorld::Call(Component& component, Collider& other, TriggerHook hook) {
  component.Pin();
  other.Pin();
  Guard([&] { (component.*hook)(other); });
  other.Unpin();
  component.Unpin();
}

Component* ColliderWorld::NextListener(const Collider& collider, uint64_t after) {
  for (Component* component : collider.GetObject().Components()) {
    if (component->m_Serial > after && IsListening(*component)) return component;
  }
  return nullptr;
}

bool ColliderWorld::IsListening(const Component& component) {
  // The start hook is not required here, so a component that has not started keeps its collider in
  // m_News until TellEnter can inform it.
  return (component.m_Hooks & HookTrigger) && component.m_IsCreated && component.m_IsEnabled;
}

}  // namespace engine

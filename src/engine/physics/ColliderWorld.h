#pragma once

#include <vector>

#include "engine/core/Ref.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ColliderGrid.h"

namespace engine {

// All active colliders of one application, and who touches whom. A fixed step looks at those that
// have moved, each with its neighbours, and then tells what has changed.
class ColliderWorld {
 public:
  ColliderWorld();

  void Add(Collider& collider);
  // Whoever touches it learns at once that it has left.
  void Remove(Collider& collider);
  // It has moved, or has another form.
  void MarkChanged(Collider& collider);
  // A component that wants to know of triggers has been enabled.
  void AddListener(const Component& component);

  // Each collider whose bounds touch these; good until the next call.
  const std::vector<Collider*>& FindNear(const Bounds& bounds);

 private:
  struct Pair {
    Ref<Collider> Listener;
    Ref<Collider> Other;
  };
  using TriggerHook = void (Component::*)(Collider&);

  void Step();
  void Refit(Collider& collider);
  void RefitStale();
  void FindChanges(Collider& moved);
  void AddContact(Collider& collider, Collider& other);
  void MarkNews(Collider& collider);
  // What its components have to hear in this step; false if it is nothing.
  bool FindNews(Collider& collider);
  void TellEnter(const Pair& pair);
  void TellStay(const Pair& pair);
  void Part(Collider& a, Collider& b);
  // Those that know of the other, up to the given one.
  static void Tell(const Pair& pair, uint64_t lastTold, TriggerHook hook);
  static void Call(Component& component, Collider& other, TriggerHook hook);
  // The next component, in order of age, that wants to know of triggers.
  static Component* NextListener(const Collider& collider, uint64_t after);
  static bool IsListening(const Component& component);

  ColliderGrid m_Grid;
  std::vector<Ref<Collider>> m_Stale;  // to be measured again
  std::vector<Ref<Collider>> m_Moved;  // since the last step
  std::vector<Ref<Collider>> m_News;   // whose components have something to hear
  // What the running step has found.
  std::vector<Pair> m_Leaving;
  std::vector<Pair> m_Entering;
  std::vector<Pair> m_Staying;
};

}  // namespace engine

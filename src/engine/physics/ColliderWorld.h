#pragma once

#include <vector>

#include "engine/core/Ref.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ColliderGrid.h"

namespace engine {

// All active colliders of one application and their contacts. Each fixed step compares only those
// that have moved with their neighbours, and informs the components of all changes.
class ColliderWorld {
 public:
  ColliderWorld();

  void Add(Collider& collider);
  // Everything that touches the collider is informed of its exit at once.
  void Remove(Collider& collider);
  // Call it when a collider has moved or changed its shape.
  void MarkChanged(Collider& collider);
  // Call it when a component with trigger hooks was enabled.
  void AddListener(const Component& component);

  // Each collider whose bounds touch these. Valid until the next call.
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
  // Collects what the collider's components must be informed of in this step. False if there is
  // nothing.
  bool FindNews(Collider& collider);
  void TellEnter(const Pair& pair);
  void TellStay(const Pair& pair);
  void Part(Collider& a, Collider& b);
  // Calls the hook of all components that know of the other collider, up to this serial number.
  static void Tell(const Pair& pair, uint64_t lastTold, TriggerHook hook);
  static void Call(Component& component, Collider& other, TriggerHook hook);
  // The next component with trigger hooks, in the order of creation.
  static Component* NextListener(const Collider& collider, uint64_t after);
  static bool IsListening(const Component& component);

  ColliderGrid m_Grid;
  std::vector<Ref<Collider>> m_Stale;  // their shape must be calculated again
  std::vector<Ref<Collider>> m_Moved;  // since the last step
  std::vector<Ref<Collider>> m_News;   // their components must be informed of something
  // The changes found in the present step.
  std::vector<Pair> m_Leaving;
  std::vector<Pair> m_Entering;
  std::vector<Pair> m_Staying;
};

}  // namespace engine

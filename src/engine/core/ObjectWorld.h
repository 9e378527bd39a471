#pragma once

#include <memory>
#include <vector>

#include "engine/core/Hooks.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"

namespace engine {

// The components that override one hook, in the order of their creation. Components that are not
// running are skipped.
class HookList {
 public:
  explicit HookList(Hook hook) : m_Hook(hook) {}
  void Add(Component& component);
  bool HasNew() const { return !m_Added.empty(); }
  // Calls the function for every running component. Components added meanwhile are called the next
  // time.
  void Run(void (*call)(Component&));
  void Clear();

 private:
  void Drop(Component& component);

  Hook m_Hook;
  std::vector<Component*> m_Items;  // pinned
  std::vector<Component*> m_Added;
};

// All objects of one application. It runs their hooks and frees destroyed objects.
class ObjectWorld {
 public:
  static ObjectWorld& Current();

  void RunFixedHooks();
  void RunStartHooks();
  void RunUpdateHooks();
  void RunLateUpdateHooks();
  void RunGuiHooks();
  void EndDestroyed();
  // Informs every running component.
  void TellFocus(bool hasFocus);
  void TellPause(bool isPaused);
  void TellQuit();
  // Destroys every object and runs its hooks, at the end of the application.
  void EndAll();

  Scene& KeptScene() { return m_Kept; }
  // A component for routines that belong to no particular object. It exists as long as the
  // application.
  Component& Keeper();

  void Register(Component& component) { component.m_Serial = ++m_LastSerial; }
  // Call it when the active state of an object may have changed. Runs the resulting hooks of the
  // object and its children.
  void Refresh(Object& object);
  // Enables or disables one component, according to its own state and that of its object.
  void Refresh(Component& component);
  void End(Object& object);
  void End(Component& component);
  void MarkDestroyed(Object& object) { m_DestroyedObjects.push_back(&object); }
  void MarkDestroyed(Component& component) { m_DestroyedComponents.push_back(&component); }
  // Keeps the memory of a destroyed entity until the end of the frame, because one of its functions
  // may still be running.
  void KeepMemory(Entity& ended);

 private:
  void MarkActive(Object& object, bool isActive, std::vector<Ref<Component>>& changed);
  void Create(Component& component);
  void Enable(Component& component);
  void Disable(Component& component);
  template <class Tell>
  void TellAll(Tell tell);
  void FreeMemory();

  Scene m_Kept{"kept"};
  Ref<Component> m_Keeper;
  uint64_t m_LastSerial = 0;
  HookList m_Start{HookStart};
  HookList m_FixedStep{HookFixedStep};
  HookList m_Update{HookUpdate};
  HookList m_LateUpdate{HookLateUpdate};
  HookList m_Gui{HookGui};
  std::vector<Ref<Object>> m_DestroyedObjects;
  std::vector<Ref<Component>> m_DestroyedComponents;
  std::vector<Entity*> m_Ended;             // pinned
  std::vector<Ref<Component>> m_SpareList;  // reused by Refresh to avoid allocations
  bool m_IsOver = false;
};

}  // namespace engine

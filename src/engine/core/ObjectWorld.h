#pragma once

#include <memory>
#include <vector>

#include "engine/core/Hooks.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"

namespace engine {

// The components that have one hook, in order of creation. Only those that run are walked.
class HookList {
 public:
  explicit HookList(Hook hook) : m_Hook(hook) {}
  void Add(Component& component);
  bool HasNew() const { return !m_Added.empty(); }
  // Calls each running component; those that join meanwhile wait for the next call.
  void Run(void (*call)(Component&));
  void Clear();

 private:
  void Drop(Component& component);

  Hook m_Hook;
  std::vector<Component*> m_Items;  // pinned
  std::vector<Component*> m_Added;
};

// All objects of one application: which hooks run when, and the end of what was destroyed.
class ObjectWorld {
 public:
  static ObjectWorld& Current();

  void RunFixedHooks();
  void RunStartHooks();
  void RunUpdateHooks();
  void RunLateUpdateHooks();
  void RunGuiHooks();
  void EndDestroyed();
  // Every component that runs.
  void TellFocus(bool hasFocus);
  void TellPause(bool isPaused);
  void TellQuit();
  // Ends every object, hooks included; for the application's end.
  void EndAll();

  Scene& KeptScene() { return m_Kept; }
  // Hosts the routines that belong to no object in particular; lives as long as the application.
  Component& Keeper();

  void Register(Component& component) { component.m_Serial = ++m_LastSerial; }
  // The object's active state may have changed, with all below it: runs the hooks that follow.
  void Refresh(Object& object);
  // Brings one component in line with its own flag and its object's state.
  void Refresh(Component& component);
  void End(Object& object);
  void End(Component& component);
  void MarkDestroyed(Object& object) { m_DestroyedObjects.push_back(&object); }
  void MarkDestroyed(Component& component) { m_DestroyedComponents.push_back(&component); }
  // Hooks and handlers may end the object that they run in: its memory stays until the frame ends.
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
  std::vector<Ref<Component>> m_SpareList;  // saves Refresh an allocation
  bool m_IsOver = false;
};

}  // namespace engine

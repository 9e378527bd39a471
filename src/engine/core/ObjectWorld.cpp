/*
 * Runs the hooks of components and carries objects and components from creation to the release of
 * their memory. Refresh compares the wanted state with the current one and leads through Create,
 * Enable and Disable; Enable enters a component in the hook lists, and the Run functions call
 * them. Disable leaves the lists alone, and a later Run drops what has stopped running.
 * Destruction is marked first and carried out by EndDestroyed through End, whose KeepMemory pins
 * are released by FreeMemory. Since hooks can call back into this code, flags are set and lists
 * are taken out before a hook runs.
 */
#include "engine/core/ObjectWorld.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/core/Glide.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/RoutineRunner.h"
#include "engine/physics/ColliderWorld.h"

namespace engine {

void HookList::Clear() {
  for (Component* component : std::exchange(m_Items, {})) Drop(*component);
  for (Component* component : std::exchange(m_Added, {})) Drop(*component);
}

void HookList::Add(Component& component) {
  // A component that is disabled and enabled again between two runs is still listed, so it keeps
  // its place and is pinned only once.
  if (component.m_Listed & m_Hook) return;
  component.m_Listed |= m_Hook;
  component.Pin();
  // Goes to a separate list, because Run may be iterating over m_Items, which must not grow
  // meanwhile.
  m_Added.push_back(&component);
}

void HookList::Drop(Component& component) {
  component.m_Listed &= ~m_Hook;
  component.Unpin();
}

void HookList::Run(void (*call)(Component&)) {
  if (!m_Added.empty()) {
    const auto isEarlier = [](const Component* a, const Component* b) {
      return a->m_Serial < b->m_Serial;
    };
    std::sort(m_Added.begin(), m_Added.end(), isEarlier);
    // Merges from the back, which needs no buffer.
    std::size_t left = m_Items.size();
    m_Items.resize(left + m_Added.size());
    for (; !m_Added.empty(); m_Added.pop_back()) {
      // With serials 2, 5, 9 listed and 3, 7 added, 9 moves to the last place, 7 goes before it,
      // then 5 moves up and 3 goes before it: 2, 3, 5, 7, 9.
      for (; left > 0 && isEarlier(m_Added.back(), m_Items[left - 1]); --left) {
        m_Items[left - 1 + m_Added.size()] = m_Items[left - 1];
      }
      m_Items[left + m_Added.size() - 1] = m_Added.back();
    }
  }
  std::size_t kept = 0;
  for (std::size_t i = 0; i < m_Items.size(); ++i) {
    Component* component = m_Items[i];
    // A component that was disabled before its start hook leaves the start list with m_IsStarted
    // still false, so Enable adds it again later.
    if (component->m_IsRunning) {
      // A component gets its start hook once, before any other hook.
      const bool isStart = m_Hook == HookStart;
      if (isStart) component->m_IsStarted = true;
      // A running component that still awaits its start stays in the other lists, but is not
      // called.
      if (component->m_IsStarted) Guard([&] { call(*component); });
      if (!isStart) {
        m_Items[kept++] = component;
        continue;
      }
    }
    Drop(*component);
  }
  m_Items.resize(kept);
}

ObjectWorld& ObjectWorld::Current() {
  return Local<ObjectWorld>();
}

Component& ObjectWorld::Keeper() {
  // The reference also reads as none after the keeper was destroyed, and then a new one is made.
  if (!m_Keeper) {
    Ref<Object> object = Object::Create("Keeper");
    object->KeepAcrossScenes();
    m_Keeper = object->AddComponent<Component>();
  }
  return *m_Keeper;
}

void ObjectWorld::RunFixedHooks() {
  m_FixedStep.Run([](Component& component) { component.OnFixedStep(); });
}

void ObjectWorld::RunStartHooks() {
  // Components that are created by a start hook are started in the same frame. The limit prevents
  // endless loops.
  for (int round = 0; round < 16 && m_Start.HasNew(); ++round) {
    // Each round takes what the previous one has added. Components still new after 16 rounds stay
    // in m_Added for the next call.
    m_Start.Run([](Component& component) { component.OnStart(); });
  }
}

void ObjectWorld::RunUpdateHooks() {
  m_Update.Run([](Component& component) { component.OnUpdate(); });
}

void ObjectWorld::RunLateUpdateHooks() {
  m_LateUpdate.Run([](Component& component) { component.OnLateUpdate(); });
}

void ObjectWorld::RunGuiHooks() {
  m_Gui.Run([](Component& component) { component.OnGui(); });
}

void ObjectWorld::EndDestroyed() {
  // Hooks that run here may destroy further objects, which are handled at once.
  while (!m_DestroyedObjects.empty() || !m_DestroyedComponents.empty()) {
    // The exchange lets hooks mark further components in a fresh list while this one is iterated.
    // A component that was marked twice reads as none the second time.
    for (const Ref<Component>& component : std::exchange(m_DestroyedComponents, {})) {
      if (component) End(*component);
    }
    for (const Ref<Object>& object : std::exchange(m_DestroyedObjects, {})) {
      if (object) End(*object);
    }
  }
  FreeMemory();
}

void ObjectWorld::KeepMemory(Entity& ended) {
  // EndAll sets m_IsOver just before its last FreeMemory, so that releasing memory there adds no
  // new pins.
  if (m_IsOver) return;
  ended.Pin();
  m_Ended.push_back(&ended);
}

void ObjectWorld::FreeMemory() {
  for (Entity* ended : std::exchange(m_Ended, {})) ended->Unpin();
}

// Collects the components before telling the first one, because a hook may change the tree. Those
// destroyed or disabled by an earlier hook are skipped at their turn.
template <class Tell>
void ObjectWorld::TellAll(Tell tell) {
  std::vector<Ref<Component>> all;
  // AllRoots puts the kept roots first. With one kept root K and the scene roots A and B, the
  // rotation turns K, A, B into A, B, K.
  std::vector<Object*> roots = AllRoots();
  // Ends the scenes first, because their objects may use the kept ones.
  std::rotate(roots.begin(), roots.begin() + std::ptrdiff_t(m_Kept.Roots().size()), roots.end());
  for (Object* root : roots) {
    for (const Ref<Component>& component : root->GetComponentsInChildren<Component>()) {
      all.push_back(component);
    }
  }
  for (const Ref<Component>& component : all) {
    if (component && component->m_IsRunning) Guard([&] { tell(*component); });
  }
}

void ObjectWorld::TellFocus(bool hasFocus) {
  TellAll([&](Component& component) { component.OnFocus(hasFocus); });
}

void ObjectWorld::TellPause(bool isPaused) {
  TellAll([&](Component& component) { component.OnPause(isPaused); });
}

void ObjectWorld::TellQuit() {
  TellAll([](Component& component) { component.OnQuit(); });
}

void ObjectWorld::EndAll() {
  while (true) {
    // Read anew for each root, because the hooks of the last one may have created or destroyed
    // others. Taking the last root leaves the kept ones to the end.
    const std::vector<Object*> roots = AllRoots();
    if (roots.empty()) break;
    End(*roots.back());
  }
  m_DestroyedObjects.clear();
  m_DestroyedComponents.clear();
  // The lists still pin components that have stopped running, since no further Run drops them.
  for (HookList* list : {&m_Start, &m_FixedStep, &m_Update, &m_LateUpdate, &m_Gui}) list->Clear();
  m_IsOver = true;
  FreeMemory();
}

void ObjectWorld::MarkActive(Object& object, bool isActive, std::vector<Ref<Component>>& changed) {
  isActive = isActive && object.m_IsActive;
  // An unchanged object ends the recursion, because its children depend only on it and on their
  // own flags. If a parent is activated, a child with m_IsActive false stays as it was, and so
  // does its subtree.
  if (object.m_IsActiveInScene == isActive) return;
  object.m_IsActiveInScene = isActive;
  Glide::Appear(object);
  for (Component* component : object.m_Components) changed.push_back(component);
  for (Object* child : object.m_Children) MarkActive(*child, isActive, changed);
}

void ObjectWorld::Refresh(Object& object) {
  const bool isActive = object.m_Scene != nullptr &&
                        (object.m_Parent == nullptr || object.m_Parent->m_IsActiveInScene);
  // If a hook calls this function again, the list is in use, and a new one is created.
  std::vector<Ref<Component>> changed = std::exchange(m_SpareList, {});
  MarkActive(object, isActive, changed);
  object.TreeChanged();
  // First the state of the whole tree is updated, then all components are created, and then they
  // are enabled. A hook may destroy or deactivate any of them.
  for (const Ref<Component>& component : changed) {
    if (component) Create(*component);
  }
  for (const Ref<Component>& component : changed) {
    if (!component) continue;
    Refresh(*component);
    // Disabling just the component lets its routines go on; they are stopped when its object is
    // inactive.
    if (component && !component->m_Object->m_IsActiveInScene) {
      Local<RoutineRunner>().StopAll(*component);
    }
  }
  changed.clear();
  m_SpareList = std::move(changed);
}

void ObjectWorld::Refresh(Component& component) {
  const bool shouldRun = component.m_IsEnabled && component.m_Object->m_IsActiveInScene;
  if (shouldRun == component.m_IsRunning) return;
  component.m_Object->TreeChanged();
  if (!shouldRun) {
    Disable(component);
    return;
  }
  Create(component);
  // The creation hook may have disabled the component again.
  if (component.m_IsEnabled && component.m_Object->m_IsActiveInScene && !component.m_IsRunning) {
    Enable(component);
  }
}

void ObjectWorld::Create(Component& component) {
  if (component.m_IsCreated || !component.m_Object->m_IsActiveInScene) return;
  // Set before the hook, so that a nested Refresh does not create the component again.
  component.m_IsCreated = true;
  Guard([&] { component.OnCreate(); });
}

void ObjectWorld::Enable(Component& component) {
  component.m_IsRunning = true;
  const uint32_t hooks = component.m_Hooks;
  // Without a start hook there is nothing to wait for, and HookList::Run would otherwise never
  // call the other hooks.
  if (!(hooks & HookStart)) component.m_IsStarted = true;
  if (!component.m_IsStarted) m_Start.Add(component);
  if (hooks & HookFixedStep) m_FixedStep.Add(component);
  if (hooks & HookUpdate) m_Update.Add(component);
  if (hooks & HookLateUpdate) m_LateUpdate.Add(component);
  if (hooks & HookGui) m_Gui.Add(component);
  if (hooks & HookTrigger) Local<ColliderWorld>().AddListener(component);
  Guard([&] { component.OnEnable(); });
}

void ObjectWorld::Disable(Component& component) {
  // Cleared before the hook, so that a nested Refresh sees the component as stopped already.
  component.m_IsRunning = false;
  Guard([&] { component.OnDisable(); });
}

void ObjectWorld::End(Component& component) {
  Object& object = *component.m_Object;
  component.m_IsDestroyed = true;
  // Keeps a Refresh from the hooks below from enabling the component again.
  component.m_IsEnabled = false;
  if (component.m_IsRunning) Disable(component);
  if (std::exchange(component.m_IsCreated, false)) Guard([&] { component.OnDestroy(); });
  // Comes after the hooks, so that routines started by them are stopped too.
  Local<RoutineRunner>().StopAll(component);
  object.Detach(component);
  // Pins the component before it is discarded, because the caller may be one of its own functions.
  KeepMemory(component);
  component.Discard();
}

void ObjectWorld::End(Object& object) {
  if (object.m_IsEnding) return;
  const Ref<Object> alive = &object;  // none if a hook destroys a parent
  object.m_IsEnding = true;
  object.m_IsDestroyed = true;
  object.m_IsActive = false;
  // With m_IsActive cleared, this deactivates the whole subtree, which disables its running
  // components and stops their routines.
  Refresh(object);
  std::vector<Ref<Component>> components = object.GetComponentsInChildren<Component>(true);
  // A component may be disabled by another hook before its turn.
  for (const Ref<Component>& component : components) {
    if (component && component->m_IsRunning) Disable(*component);
  }
  for (const Ref<Component>& component : components) {
    // Components that were never created get no destroy hook. The others get it after the whole
    // tree was disabled, so no component of the tree is destroyed while another still waits to be
    // disabled.
    if (!component || !component->m_IsCreated) continue;
    component->m_IsCreated = false;
    Guard([&] { component->OnDestroy(); });
  }
  if (alive) object.Free();
}

}  // namespace engine

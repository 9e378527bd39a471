#pragma once

#include <functional>

#include "engine/core/Entity.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"

namespace engine {

class Class;
class Collider;
class Object;
struct PointerEvent;

// Adds behaviour or data to an object. Override the hooks that you need; the others cost nothing.
// An exception in a hook is logged and does not affect anything else.
class Component : public Entity {
 public:
  // Called once, when the object is first active in a scene, before the call that adds or activates
  // it returns.
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  // Called once, before the first update.
  virtual void OnStart() {}
  virtual void OnFixedStep() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnDisable() {}
  // Called only if OnCreate has run.
  virtual void OnDestroy() {}
  virtual void OnFocus(bool /*hasFocus*/) {}
  virtual void OnPause(bool /*isPaused*/) {}
  virtual void OnQuit() {}
  virtual void OnGui() {}
  // Called when an animation clip has changed members of this component, so that it can update what
  // it draws.
  virtual void OnAnimated() {}
  virtual void OnTriggerEnter(Collider& /*other*/) {}
  virtual void OnTriggerStay(Collider& /*other*/) {}
  virtual void OnTriggerExit(Collider& /*other*/) {}
  // Each of these events goes to the first component that overrides its hook, starting at the
  // touched object and continuing with its parents. Enter and exit go to all of them.
  virtual void OnPointerDown(PointerEvent& /*event*/) {}
  // Goes to the component that got OnPointerDown.
  virtual void OnPointerUp(PointerEvent& /*event*/) {}
  virtual void OnPointerClick(PointerEvent& /*event*/) {}
  virtual void OnPointerEnter(PointerEvent& /*event*/) {}
  virtual void OnPointerExit(PointerEvent& /*event*/) {}
  virtual void OnDragBegin(PointerEvent& /*event*/) {}
  virtual void OnDrag(PointerEvent& /*event*/) {}
  virtual void OnDragEnd(PointerEvent& /*event*/) {}
  virtual void OnDrop(PointerEvent& /*event*/) {}
  virtual void OnWheel(PointerEvent& /*event*/) {}

  Object& GetObject() const { return *m_Object; }
  bool IsEnabled() const { return m_IsEnabled; }
  void SetEnabled(bool isEnabled);
  // True if the component is enabled, and its object and all parents are active in a scene.
  bool IsActiveAndEnabled() const;
  // Whether the class overrides any of these hooks. See Hooks.h.
  bool Has(uint32_t hooks) const { return (m_Hooks & hooks) != 0; }
  // The registered class. None if the class is not registered.
  const Class* GetClass() const;
  void Destroy();
  bool IsDestroyed() const { return m_IsDestroyed; }

  // Runs the routine until its first wait before returning. The routine ends silently when this
  // component's object is deactivated or destroyed. On an inactive object it does not start, which
  // is logged.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(RoutineHandle routine);
  void StopAllRoutines();
  // Calls the function later, unless the object was deactivated or destroyed before. The handle
  // cancels the call.
  RoutineHandle CallAfter(float seconds, std::function<void()> call);
  RoutineHandle CallEvery(float firstSeconds, float seconds, std::function<void()> call);

 private:
  friend class ColliderWorld;
  friend class HookList;
  friend class Object;
  friend class ObjectWorld;
  friend class RoutineRunner;

  Object* m_Object = nullptr;
  RoutineState* m_Routines = nullptr;
  uint64_t m_Serial = 0;
  uint32_t m_Hooks = 0;   // hooks that the class overrides
  uint32_t m_Listed = 0;  // hooks whose HookList contains this component
  bool m_IsEnabled = true;
  bool m_IsCreated = false;
  bool m_IsRunning = false;  // between OnEnable and OnDisable
  bool m_IsStarted = false;
  bool m_IsDestroyed = false;
};

}  // namespace engine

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

// A piece of behaviour or data on an object. Override the hooks you need; only those cost anything
// in a frame. A hook that fails is logged and stops nothing else.
class Component : public Entity {
 public:
  // Once, when the object is first active in a scene: inside the call that adds or activates.
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  // Once, before the first update.
  virtual void OnStart() {}
  virtual void OnFixedStep() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnDisable() {}
  // Only for components whose OnCreate has run.
  virtual void OnDestroy() {}
  virtual void OnFocus(bool /*hasFocus*/) {}
  virtual void OnPause(bool /*isPaused*/) {}
  virtual void OnQuit() {}
  virtual void OnGui() {}
  // An animation clip has written listed members: whoever draws from them looks again.
  virtual void OnAnimated() {}
  virtual void OnTriggerEnter(Collider& /*other*/) {}
  virtual void OnTriggerStay(Collider& /*other*/) {}
  virtual void OnTriggerExit(Collider& /*other*/) {}
  // What a finger does goes to the first component that overrides the hook, from the touched object
  // upwards. Enter and exit go to all of them.
  virtual void OnPointerDown(PointerEvent& /*event*/) {}
  virtual void OnPointerUp(PointerEvent& /*event*/) {}  // to whom the finger went down on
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
  // Enabled, and the object active in a scene with all above it.
  bool IsActiveAndEnabled() const;
  // Whether its class overrides any of these hooks (see Hooks.h).
  bool Has(uint32_t hooks) const { return (m_Hooks & hooks) != 0; }
  // The registered class; none for a class that was never registered.
  const Class* GetClass() const;
  void Destroy();
  bool IsDestroyed() const { return m_IsDestroyed; }

  // Runs the routine to its first wait before returning. It ends silently when this component's
  // object is deactivated or destroyed. On an inactive object nothing starts (and is logged).
  RoutineHandle StartRoutine(Routine routine);
  // StartRoutine([=]() -> Routine { ... }) keeps what the function has captured.
  RoutineHandle StartRoutine(std::function<Routine()> function);
  void StopRoutine(RoutineHandle routine);
  void StopAllRoutines();
  // Calls that end like routines; the handle cancels one.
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
  uint32_t m_Hooks = 0;   // that the class overrides
  uint32_t m_Listed = 0;  // whose lists it is in
  bool m_IsEnabled = true;
  bool m_IsCreated = false;
  bool m_IsRunning = false;  // between OnEnable and OnDisable
  bool m_IsStarted = false;
  bool m_IsDestroyed = false;
};

}  // namespace engine

#pragma once

#include <utility>

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/PointerEvent.h"
#include "ui/widgets/buttons/InteractiveWidget.h"

namespace ui {

// An area that tells when a finger has rested on it for a while, and where the finger goes then.
class InteractiveAlphaButton : public InteractiveWidget {
 public:
  using PointerCallback =
      engine::Callback<const engine::PointerEvent&, int>;  // The number is the area's id.

  PointerCallback OnEventActive;
  PointerCallback OnEventDrag;
  PointerCallback OnEventUp;

  // In seconds; with 0 the press itself activates.
  void SetHoldTime(float seconds) { m_HoldTime = seconds; }
  void SetOnPointerDown(engine::Callback<> callback) { m_OnPointerDown = std::move(callback); }

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerExit(engine::PointerEvent&) override { m_HoldPointer.Stop(); }

  FIELDS(m_ID, m_HoldTime)

 private:
  int m_ID = 0;
  float m_HoldTime = 0;
  engine::Callback<> m_OnPointerDown;
  engine::RoutineHandle m_HoldPointer;
  engine::PointerEvent m_Finger;  // The finger's latest event.
};

}  // namespace ui

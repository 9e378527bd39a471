#pragma once

#include <utility>

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/PointerEvent.h"
#include "ui/widgets/buttons/InteractiveWidget.h"

namespace ui {

// An area that reports when a finger was held on it for some time, and how the finger moves
// afterwards.
class InteractiveAlphaButton : public InteractiveWidget {
 public:
  using PointerCallback =
      engine::Callback<const engine::PointerEvent&, int>;  // the number is the id of the area

  PointerCallback OnEventActive;
  PointerCallback OnEventDrag;
  PointerCallback OnEventUp;

  // In seconds. With 0, pressing is enough.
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
  engine::PointerEvent m_Finger;  // last event of the finger
};

}  // namespace ui

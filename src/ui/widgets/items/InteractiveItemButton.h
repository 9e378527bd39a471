#pragma once

#include <cstdint>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace engine {
struct PointerEvent;
}  // namespace engine

namespace ui {

ENUM(ZarnActionMode, int32_t, None, Click, DragDrop);

// The gestures on an item cell: tap, double tap, and hold to drag. If the finger moves too early,
// it scrolls the surrounding list instead.
class InteractiveItemButton : public engine::Component {
 public:
  // Whether this finger has lifted an item. Only one finger at a time can do so, and meanwhile the
  // buttons ignore all others.
  static bool IsLiftedBy(const engine::PointerEvent& event);

  bool IsDragable = false;
  bool IsDropable = false;

  // Numbers are the index of the button. Points are pixels of the screen.
  engine::Callback<int> OnPointerClickMode;
  engine::Callback<> OnPointerDoubleClickMode;  // called after the callback of the second tap
  engine::Callback<int, engine::Vector2> OnPointerDragMode;  // the finger was held long enough
  engine::Callback<engine::Vector2> OnPointerDraging;
  engine::Callback<> OnPointerDragUp;   // any release; followed by a drop and the end of the drag
  engine::Callback<> OnPointerEndDrag;  // called after the drop, if there was one
  engine::Callback<> OnPointerClearDragUp;  // the gesture has become scrolling
  engine::Callback<int> OnPointerDropUp;    // something was dropped on this button
  // Called when the button is pressed, and when it was held long enough.
  engine::Callback<int> OnInventorySlotEmpty;

  // The owner decides what the index means. The button accepts drops, but cannot be dragged.
  void Setup(int index);
  int Index() const { return m_ButtonIndex; }
  // Removes all callbacks except those for a drop and a press.
  void ResetAllEvent();
  // Ends the gesture like a release, but without a tap.
  void EndGesture();
  void SetActive(bool isActive);

  void OnCreate() override;
  void OnDisable() override { Interrupt(); }
  void OnPause(bool isPaused) override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnDragBegin(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnDragEnd(engine::PointerEvent& event) override;
  void OnDrop(engine::PointerEvent& event) override;

  FIELDS(m_StartDragConfig, m_IgnoreGameConfig)

 private:
  void StartDrag(int finger);
  bool IsTap() const;
  void Tap();
  void Interrupt();

  int m_ButtonIndex = -1;
  float m_StartDragConfig = 0.1f;  // seconds of holding before a drag starts
  bool m_IgnoreGameConfig = false;
  ZarnActionMode m_ActionMode = ZarnActionMode::None;
  bool m_IsScrolling = false;
  engine::RoutineHandle m_Hold;
  engine::Vector2 m_Position;
};

}  // namespace ui

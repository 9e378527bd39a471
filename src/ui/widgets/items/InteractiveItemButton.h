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

// The gestures on an item cell: tap, double tap, and hold to drag. A finger that moves before the
// hold is over scrolls the list around the cell instead.
class InteractiveItemButton : public engine::Component {
 public:
  bool IsDragable = false;
  bool IsDropable = false;

  // Numbers are the button's index, points are pixels of the screen.
  engine::Callback<int> OnPointerClickMode;
  engine::Callback<> OnPointerDoubleClickMode;  // Follows the second tap's own callback.
  engine::Callback<int, engine::Vector2> OnPointerDragMode;  // the hold is over
  engine::Callback<engine::Vector2> OnPointerDraging;
  engine::Callback<> OnPointerDragUp;          // any release; a drop and the drag's end follow it
  engine::Callback<> OnPointerEndDrag;         // Follows the drop, if there was one.
  engine::Callback<> OnPointerClearDragUp;     // the press has turned into scrolling
  engine::Callback<int> OnPointerDropUp;       // something was dropped on this button
  engine::Callback<int> OnInventorySlotEmpty;  // Runs at the press and when the hold is over.

  // The owner chooses what the index means. The button then accepts drops and cannot be dragged.
  void Setup(int index);
  int Index() const { return m_ButtonIndex; }
  // Keeps only the drop callback and the press notice.
  void ResetAllEvent();
  // Ends the gesture as a release does, without a tap.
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

  FIELDS(m_StartDragConfig, m_IgnoreGameConfig, m_DistancePosition)

 private:
  void StartDrag();
  bool IsTap(const engine::PointerEvent& event) const;
  void Tap();
  void Interrupt();

  int m_ButtonIndex = -1;
  float m_StartDragConfig = 0.1f;  // seconds of holding that start a drag
  bool m_IgnoreGameConfig = false;
  float m_DistancePosition = 10;  // how far a tap may slide, in density-independent units
  ZarnActionMode m_ActionMode = ZarnActionMode::None;
  bool m_IsScrolling = false;
  engine::RoutineHandle m_Hold;
  engine::Vector2 m_Position;
};

}  // namespace ui

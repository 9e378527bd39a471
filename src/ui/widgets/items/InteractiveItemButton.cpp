/*
 * Turns the pointer events of an item cell into a tap, a double tap, a drag or scrolling. A press
 * starts a timer; if it runs out, the item is lifted, but if the finger starts to drag earlier,
 * the events are passed on for scrolling instead. The buttons share two records through
 * engine::Local: the lifted item with its finger, and the last tap. On a release during a drag,
 * the first record must outlive OnPointerUp, because OnDrop still checks it and only OnDragEnd
 * clears it.
 */
#include "ui/widgets/items/InteractiveItemButton.h"

#include <utility>

#include "data/config/GameConfigModel.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/ScrollRect.h"

namespace ui {
namespace {

constexpr double DoubleTapSeconds = 0.5;

// Shared by all item buttons, so that taps on two different buttons never count as a double tap.
struct LastTap {
  double Time = -1;
  int Count = 0;  // of quick taps on the same button
  engine::Ref<InteractiveItemButton> Released;
};

// There is only one lifted item, whatever other fingers do.
struct Lifted {
  engine::Ref<InteractiveItemButton> Button;
  int Finger = 0;
};

// False while nothing is lifted, so every finger may start a gesture. Once finger 0 has lifted an
// item, it is true for finger 1.
bool IsBusyElsewhere(const engine::PointerEvent& event) {
  const Lifted& lifted = engine::Local<Lifted>();
  return lifted.Button && lifted.Finger != event.FingerId;
}

}  // namespace

REGISTER_CLASS(InteractiveItemButton, "Zarn.Vorn.Widget.InteractiveItemButton");

void InteractiveItemButton::OnCreate() {
  if (!m_IgnoreGameConfig) m_StartDragConfig = data::GameConfigModel::I().DragDropTime;
}

void InteractiveItemButton::Setup(int index) {
  m_ButtonIndex = index;
  IsDragable = false;
  IsDropable = true;
}

void InteractiveItemButton::ResetAllEvent() {
  // Must come first, so that a drag in progress still reports its end through the callbacks
  // removed below.
  Interrupt();
  OnPointerClickMode = nullptr;
  OnPointerDoubleClickMode = nullptr;
  OnPointerDragMode = nullptr;
  OnPointerDraging = nullptr;
  OnPointerDragUp = nullptr;
  OnPointerEndDrag = nullptr;
  OnPointerClearDragUp = nullptr;
}

void InteractiveItemButton::SetActive(bool isActive) {
  GetObject().SetActive(isActive);
}

bool InteractiveItemButton::IsLiftedBy(const engine::PointerEvent& event) {
  return engine::Local<Lifted>().Button && !IsBusyElsewhere(event);
}

void InteractiveItemButton::OnPointerDown(engine::PointerEvent& event) {
  if (IsBusyElsewhere(event)) return;
  m_Position = event.Position;
  m_IsScrolling = false;
  m_Hold.Stop();
  // Copies the finger's id, because the event may be gone when the timer fires.
  m_Hold = CallAfter(m_StartDragConfig, [this, finger = event.FingerId] { StartDrag(finger); });
  OnInventorySlotEmpty(m_ButtonIndex);
}

void InteractiveItemButton::StartDrag(int finger) {
  Lifted& lifted = engine::Local<Lifted>();
  // Two holds can run at once. The first to run out wins, and the other button keeps its mode.
  if (lifted.Button) return;
  lifted = {this, finger};
  m_ActionMode = ZarnActionMode::DragDrop;
  OnInventorySlotEmpty(m_ButtonIndex);
  OnPointerDragMode(m_ButtonIndex, m_Position);
}

void InteractiveItemButton::OnDragBegin(engine::PointerEvent& event) {
  if (m_ActionMode == ZarnActionMode::DragDrop || IsBusyElsewhere(event)) return;
  m_Hold.Stop();
  m_IsScrolling = true;
  OnPointerClearDragUp();
  engine::Pointers::PassOn(*this, engine::HookDrag, &Component::OnDragBegin, event);
}

void InteractiveItemButton::OnDrag(engine::PointerEvent& event) {
  // Comes before the busy check, so that a list already scrolling keeps following its finger when
  // another finger lifts an item.
  if (m_IsScrolling)
    return engine::Pointers::PassOn(*this, engine::HookDrag, &Component::OnDrag, event);
  if (IsBusyElsewhere(event)) return;
  m_Position = event.Position;
  if (m_ActionMode == ZarnActionMode::DragDrop && IsDragable) {
    OnPointerDraging(event.Position);
  }
}

void InteractiveItemButton::OnDragEnd(engine::PointerEvent& event) {
  if (std::exchange(m_IsScrolling, false)) {
    engine::Pointers::PassOn(*this, engine::HookDrag, &Component::OnDragEnd, event);
  }
  if (IsBusyElsewhere(event)) return;
  engine::Local<Lifted>() = {};
  OnPointerEndDrag();
}

void InteractiveItemButton::OnPointerUp(engine::PointerEvent& event) {
  // Without the stop, the hold could run out after the other finger has dropped its item, and lift
  // one for a finger that is gone.
  if (IsBusyElsewhere(event)) return m_Hold.Stop();
  // The drop, which follows a drag, still needs to know it.
  if (!event.IsDragging) engine::Local<Lifted>() = {};
  // Must come before EndGesture, which stops the hold that IsTap looks at, and before Released is
  // overwritten, which Tap compares with this button.
  if (IsTap()) Tap();
  engine::Local<LastTap>().Released = this;
  EndGesture();
}

// A hold still running means that the finger neither stayed long enough to lift nor began to drag.
// With a delay of 0.1 s, a release after 0.06 s is a tap. Without a surrounding ScrollRect there
// is nothing to scroll, so a finger that slipped still taps.
bool InteractiveItemButton::IsTap() const {
  return m_Hold.IsRunning() ||
         (m_IsScrolling && !GetObject().GetComponentInParent<engine::ScrollRect>());
}

void InteractiveItemButton::Tap() {
  LastTap& last = engine::Local<LastTap>();
  const double now = engine::Time::UnscaledNow();
  // After a double tap, the busy screen may have taken some taps of the same series.
  const bool isQuick = now - last.Time <= DoubleTapSeconds ||
                       (last.Count >= 2 && last.Time >= engine::Pointers::Current().SeriesSince());
  const bool goesOn = isQuick && last.Released == this;
  last.Time = now;
  // Time is measured from the previous tap, not the first. Taps at 0, 0.4 and 0.8 s count 1, 2 and
  // 3, and only the second is a double tap.
  last.Count = goesOn ? last.Count + 1 : 1;
  // Whoever goes on tapping would use what has moved up meanwhile.
  const bool isDouble = last.Count == 2;
  OnPointerClickMode(m_ButtonIndex);
  if (isDouble) OnPointerDoubleClickMode();
}

void InteractiveItemButton::OnDrop(engine::PointerEvent& event) {
  if (IsDropable && IsLiftedBy(event)) OnPointerDropUp(m_ButtonIndex);
}

// Leaves the lifted item alone, since a drop may still follow.
void InteractiveItemButton::EndGesture() {
  m_Hold.Stop();
  m_ActionMode = ZarnActionMode::None;
  OnPointerDragUp();
}

void InteractiveItemButton::OnPause(bool isPaused) {
  if (isPaused) Interrupt();
}

// Called when the release of the finger will not arrive, or would no longer have a meaning.
void InteractiveItemButton::Interrupt() {
  if (engine::Local<Lifted>().Button == this) engine::Local<Lifted>() = {};
  if (m_ActionMode != ZarnActionMode::DragDrop) return;
  EndGesture();
  OnPointerEndDrag();
}

}  // namespace ui

/*
 * Passes pointer events on to callbacks, but only while the pointer carries a lifted item, so
 * other drags are ignored.
 */
#include "ui/widgets/items/UIDropEventListener.h"

#include <utility>

#include "engine/reflect/Describe.h"
#include "engine/ui/PointerEvent.h"
#include "ui/widgets/items/InteractiveItemButton.h"

namespace ui {

REGISTER_CLASS(UIDropEventListener, "Zarn.Vorn.UIExtension.UIDropEventListener");

void UIDropEventListener::SetOnDropCallback(engine::Callback<> callback, bool isOneShot) {
  m_OndropCallback = std::move(callback);
  m_ClearOnTrigger = isOneShot;
}

void UIDropEventListener::OnDrop(engine::PointerEvent& event) {
  if (!InteractiveItemButton::IsLiftedBy(event)) return;
  // Works on its own copy, so the callback may set or clear the drop callback while it runs. A
  // one-shot callback is already removed by then.
  const engine::Callback<> callback = m_ClearOnTrigger ? m_OndropCallback.Take() : m_OndropCallback;
  callback();
}

void UIDropEventListener::OnPointerEnter(engine::PointerEvent& event) {
  if (InteractiveItemButton::IsLiftedBy(event)) m_OnPointerEnterCallback();
}

void UIDropEventListener::OnPointerExit(engine::PointerEvent& event) {
  if (InteractiveItemButton::IsLiftedBy(event)) m_OnPointerExitCallback();
}

}  // namespace ui

/*
 * Reports drops of lifted items on an area and tints its image while a pointer is over it.
 */
#include "ui/widgets/items/ItemDropHandle.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvent.h"
#include "ui/widgets/items/InteractiveItemButton.h"

namespace ui {

REGISTER_CLASS(ItemDropHandle, "Zarn.Vorn.Widget.ItemDropHandle");

void ItemDropHandle::SetActive(bool isActive) {
  // Otherwise an area hidden under the finger could reappear in its enter colour.
  if (!isActive) m_Image->Color = m_ExitColor;
  GetObject().SetActive(isActive);
}

void ItemDropHandle::OnDrop(engine::PointerEvent& event) {
  // Ignores fingers that lifted nothing, such as one that was scrolling.
  if (InteractiveItemButton::IsLiftedBy(event)) DropCallback(0);
}

void ItemDropHandle::OnPointerEnter(engine::PointerEvent&) {
  m_Image->Color = m_EnterColor;
}

void ItemDropHandle::OnPointerExit(engine::PointerEvent&) {
  m_Image->Color = m_ExitColor;
}

}  // namespace ui

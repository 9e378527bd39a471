/*
 * Places the picture of a dragged item at a screen point, where the longer Setup runs the shorter
 * one first and then fills the information about the item.
 */
#include "ui/widgets/items/ItemDragHandle.h"

#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(ItemDragHandle, "Zarn.Vorn.Widget.ItemDragHandle");

void ItemDragHandle::Setup(const engine::Shared<engine::Sprite>& sprite, engine::Vector2 point) {
  m_Image->Sprite = sprite;
  MoveTo(point);
}

void ItemDragHandle::Setup(const std::string& name, const std::string& description,
                           const engine::Shared<engine::Sprite>& sprite, engine::Vector2 point) {
  Setup(sprite, point);
  // This icon is optional, unlike m_Image, which must be assigned because the shorter Setup uses
  // it unchecked.
  if (m_InformationIcon) m_InformationIcon->Sprite = sprite;
  SetText(m_InformationName, name);
  SetText(m_InformationDescription, description);
}

void ItemDragHandle::MoveTo(engine::Vector2 point) {
  GetObject().SetPosition({point.x, point.y, 0});
}

void ItemDragHandle::SetActive(bool isActive) {
  GetObject().SetActive(isActive);
}

}  // namespace ui

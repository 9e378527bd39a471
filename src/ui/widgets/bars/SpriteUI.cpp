/*
 * Picks the target image's sprite by index; at() throws for an index outside m_SpriteArray.
 */
#include "ui/widgets/bars/SpriteUI.h"

#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(SpriteUI, "Zarn.Vorn.Common.UI.SpriteUI");

void SpriteUI::SetSprite(uint8_t spriteIndex) {
  m_ImageTarget->Sprite = m_SpriteArray.at(spriteIndex);
}

}  // namespace ui

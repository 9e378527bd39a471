/*
 * Picks the sprite of the bar's fill image by index; at() throws for an index outside
 * m_CurrentSprite.
 */
#include "ui/widgets/bars/SpriteBarUI.h"

#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(SpriteBarUI, "Zarn.Vorn.Common.UI.SpriteBarUI");

void SpriteBarUI::SetCurrentType(uint8_t spriteIndex) {
  m_CurrentUI->Sprite = m_CurrentSprite.at(spriteIndex);
}

}  // namespace ui

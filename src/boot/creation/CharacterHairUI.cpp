/*
 * Stores what a hair button stands for and whom to tell when it is clicked; the button keeps no
 * selection state beyond its background sprite.
 */
#include "boot/creation/CharacterHairUI.h"

#include "engine/reflect/Describe.h"

namespace boot {

REGISTER_CLASS(CharacterHairUI, "Zarn.Vorn.Controller.CharacterHairUI");

void CharacterHairUI::SetValue(int32_t objectIndexId, int32_t objectId, int32_t colorId) {
  ObjectIndexId = objectIndexId;
  ObjectId = objectId;
  ColorId = colorId;
}

void CharacterHairUI::SetSelectHairCallback(engine::Callback<CharacterHairUI&> callback) {
  m_SelectedCallback = std::move(callback);
}

}  // namespace boot

/*
 * Shows one map to choose from and reports the id given to SetData, or 0 without data, when its
 * toggle is switched on.
 */
#include "ui/social/modes/VornMapSelectionCell.h"

#include "data/tables/MapTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace ui {

REGISTER_CLASS(VornMapSelectionCell, "Zarn.Vorn.Layer.VornMapSelectionCell");

void VornMapSelectionCell::SetData(const data::WorldMap& map, int32_t modeMapId) {
  ModeMapId = modeMapId;
  MapNameText->Text = map.Name;
}

void VornMapSelectionCell::SetMapSprite(engine::Shared<engine::Sprite> mapSprite) {
  // Without a sprite, the present picture stays.
  if (mapSprite) MapImage->Sprite = std::move(mapSprite);
}

void VornMapSelectionCell::OnToggle(bool isOn) {
  if (isOn) OnMapSelected(ModeMapId);
}

}  // namespace ui

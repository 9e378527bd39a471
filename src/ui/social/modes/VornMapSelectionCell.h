#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace data {
struct WorldMap;
}
namespace engine {
class Image;
class Label;
class Sprite;
class Toggle;
}  // namespace engine

namespace ui {

// A map on the game-mode screen. Without data, it is the random map.
class VornMapSelectionCell : public engine::Component {
 public:
  engine::Ref<engine::Image> MapImage;
  engine::Ref<engine::Label> MapNameText;
  engine::Ref<engine::Toggle> ToggleButton;
  int32_t ModeMapId = 0;
  engine::Callback<int32_t> OnMapSelected;

  void SetData(const data::WorldMap& map, int32_t modeMapId);
  void SetMapSprite(engine::Shared<engine::Sprite> mapSprite);
  void OnToggle(bool isOn);

  FIELDS(MapImage, MapNameText, ToggleButton)
  OPERATIONS(&VornMapSelectionCell::OnToggle)
};

}  // namespace ui

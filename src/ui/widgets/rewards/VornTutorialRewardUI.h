#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace ui {

// A framed reward. Its owner sets the picture.
class VornTutorialRewardUI : public engine::Component {
 public:
  engine::Ref<engine::Image> Icon;
  engine::Ref<engine::Image> Frame;
  engine::Ref<engine::Label> Quantity;
  FIELDS(Icon, Frame, Quantity)

  void SetIcon(const engine::Shared<engine::Sprite>& sprite);
  void SetAmount(int32_t amount);
};

}  // namespace ui

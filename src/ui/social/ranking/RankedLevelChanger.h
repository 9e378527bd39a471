#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace ui {

// A component on the effect template of a tier. It shows the emblem in the middle of the effect.
class RankedLevelChanger : public engine::Component {
 public:
  void Init(const engine::Shared<engine::Sprite>& sprite);

  FIELDS(RankLevelImg)

 private:
  engine::Ref<engine::Image> RankLevelImg;
};

// Places a copy of a tier's effect over an element, and sets the emblem. None if there is no
// template.
engine::Ref<engine::Object> PlaceRankEffect(const engine::Ref<engine::Object>& effect,
                                            engine::Object& parent,
                                            const engine::Shared<engine::Sprite>& emblem);

}  // namespace ui

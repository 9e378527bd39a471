#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace ui {

// Sits on a tier's effect template, and holds the emblem in the middle of the effect.
class RankedLevelChanger : public engine::Component {
 public:
  void Init(const engine::Shared<engine::Sprite>& sprite);

  FIELDS(RankLevelImg)

 private:
  engine::Ref<engine::Image> RankLevelImg;
};

// Puts a copy of a tier's effect over an element and gives it the emblem. Returns none without a
// template.
engine::Ref<engine::Object> PlaceRankEffect(const engine::Ref<engine::Object>& effect,
                                            engine::Object& parent,
                                            const engine::Shared<engine::Sprite>& emblem);

}  // namespace ui

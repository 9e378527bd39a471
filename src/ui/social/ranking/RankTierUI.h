#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace data {
struct RankTier;
}
namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace ui {

// A tier's emblem with its name and the rating at which it begins.
class RankTierUI : public engine::Component {
 public:
  static constexpr int32_t TOP_CLASS_TIER = 31;  // From here on, tiers show their whole name.

  // The sprite and the effect template may be none.
  void Init(const data::RankTier& tier, const engine::Shared<engine::Sprite>& sprite,
            const engine::Ref<engine::Object>& effect);
  void SetNone();

  FIELDS(RankIcon, ClassName, ClassPoint, m_BattleRatingLabel)

 private:
  engine::Ref<engine::Image> RankIcon;
  engine::Ref<engine::Label> ClassName;
  engine::Ref<engine::Label> ClassPoint;
  engine::Ref<engine::Label> m_BattleRatingLabel;
  engine::Ref<engine::Object> m_Effect;
};

}  // namespace ui

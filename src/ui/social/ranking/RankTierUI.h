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

// The emblem of a tier with its name and its lowest rating.
class RankTierUI : public engine::Component {
 public:
  static constexpr int32_t TOP_CLASS_TIER = 31;  // tiers from this one on show their full name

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

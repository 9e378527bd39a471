#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Fields.h"

namespace data {
struct BehaviorRank;
}
namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

// One rank of the behaviour rating, and what it allows. A template may omit any part.
class BehaviorRankUI : public engine::Component {
 public:
  // The rating is the upper limit of the rank.
  void Init(const data::BehaviorRank& rank, int32_t ratingTo);

  FIELDS(m_Icon, m_BehaviorRating, m_DailyRatingRecovery, m_ModelStudentReward, m_RankedMode, m_Exp,
         m_Description, m_CheckSprite, m_CrossSprite)

 private:
  void LoadBadge(const std::string& path);
  const engine::Shared<engine::Sprite>& GetSprite(bool value) const {
    return value ? m_CheckSprite : m_CrossSprite;
  }

  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Label> m_BehaviorRating;
  engine::Ref<engine::Label> m_DailyRatingRecovery;
  engine::Ref<engine::Image> m_ModelStudentReward;
  engine::Ref<engine::Image> m_RankedMode;
  engine::Ref<engine::Label> m_Exp;
  engine::Ref<engine::Label> m_Description;
  engine::Shared<engine::Sprite> m_CheckSprite;
  engine::Shared<engine::Sprite> m_CrossSprite;
};

}  // namespace ui

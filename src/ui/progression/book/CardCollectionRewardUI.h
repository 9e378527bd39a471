/*
 * Declares the cell for one reward on the card page. It keeps the achievement id from Initialize
 * until Collect reports it through OnCollecting, so the owner has to set the callback and call
 * Initialize before the button is used.
 */
#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/progression/book/Topic.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace data {
struct RewardDetail;
}
namespace engine {
class Button;
class Label;
class Sprite;
}  // namespace engine

namespace ui::book {

// The reward for one level of a card, with its star and a button.
class CardCollectionRewardUI : public engine::Component {
 public:
  engine::Callback<const std::vector<int32_t>&> OnCollecting;

  void Initialize(const data::RewardDetail& reward, const std::string& title, const Step& step);
  // Sends a list with a single id, because the callback takes a list of achievements.
  void Collect() { OnCollecting({m_AchievementId}); }

  FIELDS(m_Title, m_Progress, m_Amount, m_Icon, m_Star, m_ClaimButton, m_Clear, m_StarSprites)
  OPERATIONS(&CardCollectionRewardUI::Collect)

 private:
  engine::Ref<engine::Label> m_Title;
  engine::Ref<engine::Label> m_Progress;
  engine::Ref<engine::Label> m_Amount;
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Image> m_Star;
  engine::Ref<engine::Button> m_ClaimButton;
  engine::Ref<engine::Object> m_Clear;
  std::vector<engine::Shared<engine::Sprite>> m_StarSprites;  // not reached, reached
  LatestIcon m_Loader;
  // Stays 0 until Initialize stores the id from the row of the step.
  int32_t m_AchievementId = 0;
};

}  // namespace ui::book

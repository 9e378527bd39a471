#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/progression/book/Topic.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine

namespace ui {

class CellList;

namespace book {

class StarRow;

// The progress towards the next star of the chosen topic, and its reward. Each press claims one
// star.
class NextStar : public engine::Component {
 public:
  engine::Callback<const std::vector<int32_t>&> OnCollecting;

  void Show(const Topic& topic);
  void Collect();

  FIELDS(m_Stars, m_ProgressBar, m_ProgressMin, m_ProgressMax, m_RewardGroup, m_RewardPool,
         m_ClaimButton)
  OPERATIONS(&NextStar::Collect)

 private:
  engine::Ref<StarRow> m_Stars;
  engine::Ref<engine::Image> m_ProgressBar;
  engine::Ref<engine::Label> m_ProgressMin;
  engine::Ref<engine::Label> m_ProgressMax;
  engine::Ref<engine::Object> m_RewardGroup;
  engine::Ref<CellList> m_RewardPool;
  engine::Ref<engine::Button> m_ClaimButton;
  std::vector<int32_t> m_Claimable;
};

}  // namespace book
}  // namespace ui

/*
 * Declares a list row that remembers the id of its achievement and sends it to the page when the
 * player collects. Initialize has to run first, because Collect reads the stored id.
 */
#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/progression/book/Topic.h"

namespace engine {
class CanvasGroup;
class Image;
class Label;
}  // namespace engine

namespace ui {

class CellList;

namespace book {

// One achievement with its progress and rewards. It has a button when it is completed.
class AchievementUI : public engine::Component {
 public:
  // Takes a list to match the page's callback, although a row sends a single id.
  engine::Callback<const std::vector<int32_t>&> OnCollecting;

  void Initialize(const Step& step);
  void Collect() { OnCollecting({m_AchievementId}); }

  FIELDS(m_CanvasGroup, m_Title, m_Description, m_ProgressBar, m_ProgressMin, m_ProgressMax,
         m_RewardPool, m_Button, m_Clear)
  OPERATIONS(&AchievementUI::Collect)

 private:
  engine::Ref<engine::CanvasGroup> m_CanvasGroup;
  engine::Ref<engine::Label> m_Title;
  engine::Ref<engine::Label> m_Description;
  engine::Ref<engine::Image> m_ProgressBar;
  engine::Ref<engine::Label> m_ProgressMin;
  engine::Ref<engine::Label> m_ProgressMax;
  engine::Ref<CellList> m_RewardPool;
  // Shown only while the reward is ready to be claimed.
  engine::Ref<engine::Object> m_Button;
  // Shown once the reward is claimed.
  engine::Ref<engine::Object> m_Clear;
  // Also tells Initialize whether texts and rewards must be rebuilt.
  int32_t m_AchievementId = 0;
};

}  // namespace book
}  // namespace ui

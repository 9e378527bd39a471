#pragma once

#include "ui/progression/book/BookPage.h"

namespace engine {
class ScrollRect;
}

namespace ui::achievements {

// The achievements, sorted by topic. All topics are closed until one is chosen.
class AchievementTypeUI : public book::BookPage {
 public:
  void Reset() override { Choose(""); }

  FIELDS(BASE(BookPage), m_TopicPool, m_AchievementPool, m_AchievementScrollRect, m_ChooseHint)

 protected:
  void Choose(const std::string& topic) override;
  void Show() override;

 private:
  engine::Ref<CellList> m_TopicPool;
  engine::Ref<CellList> m_AchievementPool;
  engine::Ref<engine::ScrollRect> m_AchievementScrollRect;
  engine::Ref<engine::Object> m_ChooseHint;
};

}  // namespace ui::achievements

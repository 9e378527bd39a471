#pragma once

#include "ui/progression/book/BookPage.h"

namespace engine {
class ScrollRect;
}

namespace ui::book {

// The page of general achievements: the topics, and the achievements of the chosen topic.
class AchievementPanelUI : public BookPage {
 public:
  FIELDS(BASE(BookPage), m_TopicPool, m_AchievementPool, m_AchievementScrollRect)

 protected:
  void Choose(const std::string& topic) override;
  void Show() override;

 private:
  engine::Ref<CellList> m_TopicPool;
  engine::Ref<CellList> m_AchievementPool;
  engine::Ref<engine::ScrollRect> m_AchievementScrollRect;
};

}  // namespace ui::book

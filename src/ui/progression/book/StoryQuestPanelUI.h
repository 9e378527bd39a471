#pragma once

#include "ui/progression/TopicPicture.h"
#include "ui/progression/book/BookPage.h"

namespace engine {
class Button;
class Label;
class ScrollRect;
}  // namespace engine

namespace ui::book {

// The school's stories. Chapters can be opened, and the present page is shown with its picture and
// text.
class StoryQuestPanelUI : public BookPage {
 public:
  void Collect();

  FIELDS(BASE(BookPage), m_TopicPool, m_DetailPanel, m_QuestImage, m_QuestTitle, m_QuestScroller,
         m_QuestInfo, m_Progress, m_RewardPool, m_ClaimButton)
  OPERATIONS(&StoryQuestPanelUI::Collect)

 protected:
  void Choose(const std::string& topic) override;
  void Show() override;

 private:
  // Opens the chapter, or closes it if it is open.
  void ToggleTopic(const std::string& topic);
  void ToggleSubQuest(int32_t achievementId);
  // None while all chapters are closed.
  const Step* CurrentPage() const;
  void ShowPage(const Step& page);

  engine::Ref<CellList> m_TopicPool;
  engine::Ref<engine::Object> m_DetailPanel;
  engine::Ref<engine::Image> m_QuestImage;
  engine::Ref<engine::Label> m_QuestTitle;
  engine::Ref<engine::ScrollRect> m_QuestScroller;
  engine::Ref<engine::Label> m_QuestInfo;
  engine::Ref<engine::Label> m_Progress;
  engine::Ref<CellList> m_RewardPool;
  engine::Ref<engine::Button> m_ClaimButton;

  TopicPicture m_Picture;
  int32_t m_CurrentSubQuest = 0;  // 0 means the first page of the chapter
  int32_t m_ShownPage = 0;
  // Set one frame after the text, because loading the picture takes long.
  int32_t m_ShownPicture = 0;
};

}  // namespace ui::book

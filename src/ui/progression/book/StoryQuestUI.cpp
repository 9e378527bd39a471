/*
 * Draws the rows of the chapter list. The panel calls Initialize with the state to show, and a
 * press only reports the row's key, so the panel alone decides what is open or chosen. A chapter
 * hands its OnSubQuest callback on to its pages, whose presses thus reach the panel directly.
 */
#include "ui/progression/book/StoryQuestUI.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui::book {

using Status = net::UserAchievementStatus;

REGISTER_CLASS(StoryQuestSubUI, "Zarn.Vorn.Layer.StudentBook.StoryQuestSubUI");
REGISTER_CLASS(StoryQuestMainUI, "Zarn.Vorn.Layer.StudentBook.StoryQuestMainUI");

void StoryQuestSubUI::OnCreate() {
  Toggle->OnChange.Add(this, [this](bool) { OnToggled(m_AchievementId); });
}

void StoryQuestSubUI::Initialize(const Step& step, bool isChosen) {
  m_AchievementId = step.Row->Id;
  m_Title->Text = step.Row->Name;
  // Set silently, because a reported change would count as a press and toggle the choice again.
  Toggle->SetSilently(isChosen);
  SetShown(m_Notification, step.IsIn(Status::Finished));
  SetShown(m_Clear, !step.IsIn(Status::Inprogress));
}

void StoryQuestMainUI::OnCreate() {
  m_TopicToggle->OnChange.Add(this, [this](bool) { OnToggled(m_Topic); });
}

void StoryQuestMainUI::Initialize(const Topic& topic, bool isOpen, int32_t chosenPage) {
  // A chapter with a single page gets no arrow and no list.
  const bool hasPages = topic.Steps.size() > 1;
  m_Topic = m_TitleText->Text = topic.Name;
  m_TitleText->Color = ElementAt(m_TitleColors, isOpen ? 1 : 0);
  m_TopicToggle->SetSilently(isOpen);
  SetShown(Notification, topic.HasNews());
  // The exact comparison works, because without open steps Completion() computes 1 - 0.
  SetShown(m_Status, topic.Completion() == 1);
  SetShown(m_Arrow, hasPages);
  m_Arrow->SetLocalRotation(engine::Quaternion::AngleAxis(isOpen ? 180 : 0, {0, 0, 1}));
  SetShown(m_SubQuestPool, hasPages && isOpen);
  m_SubQuestPool->Show<StoryQuestSubUI>(topic.Steps, [&](StoryQuestSubUI& page, const Step& step) {
    page.OnToggled = OnSubQuest;
    page.Initialize(step, step.Row->Id == chosenPage);
  });
}

}  // namespace ui::book

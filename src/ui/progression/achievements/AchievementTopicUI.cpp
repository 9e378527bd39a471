/*
 * Wraps the topic cell of the student book and adds a list of sub-topic labels below it. The inner
 * cell does the drawing and reports clicks through the callback that Initialize hands on, so
 * OnToggled has to be set before.
 */
#include "ui/progression/achievements/AchievementTopicUI.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "ui/progression/book/AchievementTopicUI.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui::achievements {

REGISTER_CLASS(AchievementTopicUI, "Zarn.Vorn.Layer.Achievements.AchievementTopicUI");

void AchievementTopicUI::Initialize(const book::Topic& topic, bool isChosen) {
  // Initializing the same topic again, as a redraw does, keeps its sub-topics.
  if (std::exchange(m_Topic, topic.Name) != topic.Name) m_SubTopics.clear();
  m_Theme->OnToggled = OnToggled;
  m_Theme->Initialize(topic, isChosen);
  ShowSubTopics();
}

void AchievementTopicUI::CreateSubTopic(const std::string& text) {
  m_SubTopics.push_back(text);
  ShowSubTopics();
}

void AchievementTopicUI::ShowSubTopics() {
  SetShown(m_SubTopicPool, !m_SubTopics.empty());
  m_SubTopicPool->Show<engine::Label>(
      m_SubTopics, [](engine::Label& row, const std::string& text) { row.Text = text; });
}

}  // namespace ui::achievements

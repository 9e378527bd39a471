/*
 * Shows a topic with its name, completion, picture and news mark, and reports clicks by the
 * topic's name.
 */
#include "ui/progression/book/AchievementTopicUI.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "ui/widgets/Elements.h"

namespace ui::book {

REGISTER_CLASS(AchievementTopicUI, "Zarn.Vorn.Layer.StudentBook.AchievementTopicUI");

void AchievementTopicUI::OnCreate() {
  // Switching off reports the topic too, so a click on the chosen topic chooses it again instead
  // of closing it.
  m_TopicToggle->OnChange.Add(this, [this](bool) { OnToggled(m_Topic); });
}

void AchievementTopicUI::Initialize(const Topic& topic, bool isChosen) {
  if (std::exchange(m_Topic, topic.Name) != topic.Name) {
    for (const Step& step : topic.Steps) {
      // Each load outdates the one before, so the last step with a path supplies the picture.
      if (!step.Row->AssetPath.empty()) m_Picture.Load(m_Icon, step.Row->AssetPath);
    }
  }
  m_TopicName->Text = topic.Name;
  m_Progress->Text = engine::Format("{0:P}", topic.Completion());
  // A normal change would trigger OnToggled and choose a topic during the redraw.
  m_TopicToggle->SetSilently(isChosen);
  m_TopicName->Color = m_Progress->Color = ElementAt(m_TextColors, isChosen ? 1 : 0);
  SetShown(m_Notification, topic.HasNews());
}

}  // namespace ui::book

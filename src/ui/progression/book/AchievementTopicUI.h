#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "ui/progression/TopicPicture.h"
#include "ui/progression/book/Topic.h"

namespace engine {
class Label;
class Toggle;
}  // namespace engine

namespace ui::book {

// A topic of achievements, and the share that is completed.
class AchievementTopicUI : public engine::Component {
 public:
  engine::Callback<const std::string&> OnToggled;

  void Initialize(const Topic& topic, bool isChosen);

  void OnCreate() override;

  FIELDS(m_TopicName, m_Progress, m_TopicToggle, m_Icon, m_Notification, m_TextColors)

 private:
  engine::Ref<engine::Label> m_TopicName;
  engine::Ref<engine::Label> m_Progress;
  engine::Ref<engine::Toggle> m_TopicToggle;
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Object> m_Notification;
  std::vector<engine::Color> m_TextColors;  // for normal topics, and for the chosen one

  TopicPicture m_Picture;
  std::string m_Topic;
};

}  // namespace ui::book

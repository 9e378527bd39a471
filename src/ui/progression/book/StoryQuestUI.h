#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "ui/progression/book/Topic.h"

namespace engine {
class Label;
class Toggle;
}  // namespace engine

namespace ui {

class CellList;

namespace book {

// A page of a chapter.
class StoryQuestSubUI : public engine::Component {
 public:
  engine::Callback<int32_t> OnToggled;  // gets the page's achievement

  void Initialize(const Step& step, bool isChosen);

  void OnCreate() override;

  FIELDS(m_Title, m_Notification, m_Clear, Toggle)

 private:
  engine::Ref<engine::Label> m_Title;
  engine::Ref<engine::Object> m_Notification;
  engine::Ref<engine::Object> m_Clear;
  engine::Ref<engine::Toggle> Toggle;
  int32_t m_AchievementId = 0;
};

// A chapter. If it has several pages, they are shown when it is opened.
class StoryQuestMainUI : public engine::Component {
 public:
  engine::Callback<const std::string&> OnToggled;
  engine::Callback<int32_t> OnSubQuest;

  void Initialize(const Topic& topic, bool isOpen, int32_t chosenPage);

  void OnCreate() override;

  FIELDS(m_TopicToggle, m_TitleText, m_Status, Notification, m_SubQuestPool, m_Arrow, m_TitleColors)

 private:
  engine::Ref<engine::Toggle> m_TopicToggle;
  engine::Ref<engine::Label> m_TitleText;
  engine::Ref<engine::Object> m_Status;  // mark of a completed chapter
  engine::Ref<engine::Object> Notification;
  engine::Ref<CellList> m_SubQuestPool;
  engine::Ref<engine::Object> m_Arrow;
  std::vector<engine::Color> m_TitleColors;  // closed, open
  std::string m_Topic;
};

}  // namespace book
}  // namespace ui

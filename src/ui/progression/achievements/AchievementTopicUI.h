#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/progression/book/Topic.h"

namespace ui {

class CellList;

namespace book {
class AchievementTopicUI;
}

namespace achievements {

// A topic as in the student book, with space for sub-topics.
class AchievementTopicUI : public engine::Component {
 public:
  engine::Callback<const std::string&> OnToggled;

  // Shows another topic, without sub-topics at first.
  void Initialize(const book::Topic& topic, bool isChosen);
  void CreateSubTopic(const std::string& text);

  FIELDS(m_Theme, m_SubTopicPool)

 private:
  void ShowSubTopics();

  engine::Ref<book::AchievementTopicUI> m_Theme;
  engine::Ref<CellList> m_SubTopicPool;
  std::string m_Topic;
  std::vector<std::string> m_SubTopics;
};

}  // namespace achievements
}  // namespace ui

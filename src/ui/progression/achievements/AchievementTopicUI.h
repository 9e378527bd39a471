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

// A theme as in the student book, with room for sub-topics below it.
class AchievementTopicUI : public engine::Component {
 public:
  engine::Callback<const std::string&> OnToggled;

  // Another theme begins without sub-topics.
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

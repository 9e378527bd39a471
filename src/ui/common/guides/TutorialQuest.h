#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Label;
}

namespace ui {

// A list of objectives, given by their text keys. It shows those that were just completed and the
// next one.
class TutorialQuest : public engine::Component {
 public:
  // Ignored if the objective is already in the list.
  void AddQuest(const std::string& quest);
  void CompleteQuest(const std::string& quest);
  static std::string SetColor(const std::string& text, engine::Color color);
  void OnEnable() override;

  FIELDS(m_Text, m_Header, m_HeaderColor, m_HighlightColor)

 private:
  struct Quest {
    std::string Key;
    bool IsCompleted = false;
  };

  void UpdateText();

  engine::Ref<engine::Label> m_Text;
  std::string m_Header;  // a text or its key
  engine::Color m_HeaderColor = engine::Color::White;
  engine::Color m_HighlightColor = engine::Color::White;
  std::vector<Quest> m_Quests;
};

}  // namespace ui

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

// A list of objectives, by the keys of their texts. It shows those just done and the next one.
class TutorialQuest : public engine::Component {
 public:
  // One that is listed already is left as it is.
  void AddQuest(const std::string& quest);
  void CompleteQuest(const std::string& quest);
  static std::string SetColor(const std::string& text, engine::Color color);
  void OnStart() override { UpdateText(); }

  FIELDS(m_Text, m_Header, m_HeaderColor, m_HighlightColor)

 private:
  struct Quest {
    std::string Key;
    bool IsCompleted = false;
  };

  void UpdateText();

  engine::Ref<engine::Label> m_Text;
  std::string m_Header;  // the key of a text, or the text itself
  engine::Color m_HeaderColor = engine::Color::White;
  engine::Color m_HighlightColor = engine::Color::White;
  std::vector<Quest> m_Quests;
};

}  // namespace ui

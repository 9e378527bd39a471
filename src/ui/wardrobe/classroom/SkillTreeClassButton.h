#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

// The tab of a class. It is disabled if the class has no skill tree.
class SkillTreeClassButton : public engine::Component {
 public:
  engine::Callback<> OnPress;

  void SetClassButton(bool isEnabled, const std::string& className, bool isSelected);
  void SetSelected(bool isSelected);
  void OnClick() { OnPress(); }

  FIELDS(ClassButton, ClassNameText, SelectedBackground, TextSelectedColor, TextUnSelectedColor,
         TextDisableColor)
  OPERATIONS(&SkillTreeClassButton::OnClick)

 private:
  engine::Ref<engine::Button> ClassButton;
  engine::Ref<engine::Label> ClassNameText;
  engine::Ref<engine::Object> SelectedBackground;
  engine::Color TextSelectedColor;
  engine::Color TextUnSelectedColor;
  engine::Color TextDisableColor;
};

}  // namespace ui

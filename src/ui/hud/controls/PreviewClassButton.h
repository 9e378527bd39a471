#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Label;
class Sprite;
struct PointerEvent;
}  // namespace engine

namespace ui {

class SubClassButton;

// One class in the class picker. If it has only one sub-class, pressing the button chooses it.
// Otherwise the sub-classes appear while it is pressed, and releasing chooses the one under the
// finger. A tap chooses the first one, or the one that was chosen last.
class PreviewClassButton : public engine::Component {
 public:
  struct SubClassButtonData {
    std::string Name;
    engine::Shared<engine::Sprite> Icon;
    engine::Callback<> Choose;
  };

  engine::Callback<> OnPressed;
  engine::Callback<> OnReleased;

  void SetButton(const std::string& className, const engine::Shared<engine::Sprite>& classIcon,
                 const engine::Shared<engine::Sprite>& classBG,
                 std::vector<SubClassButtonData> subClasses);
  // The selected button is large and opaque, the others are small and faint.
  void IsActive(bool isSelected) { m_IsSelected = isSelected; }
  // Shows the name of the class, or the name and badge of the chosen sub-class.
  void ShowSelectedClass(bool isShow);
  void SetSelectedSubClass(engine::Ref<SubClassButton> button) { m_SelectedSubClass = button; }

  void OnUpdate() override;
  void OnDisable() override { ShowSubClassButtons(false); }
  void OnPointerDown(engine::PointerEvent&) override;
  void OnPointerUp(engine::PointerEvent&) override;

  FIELDS(m_ClassIcon, m_ClassBG, m_SmallClassBG, m_SmallClassIcon, m_ClassText,
         m_SubClassButtonList, m_SizeMin, m_SizeMax, m_ScaleSpeed)

 private:
  void ShowSubClassButtons(bool isShow);
  void ShowProgress();

  engine::Ref<engine::Image> m_ClassIcon;
  engine::Ref<engine::Image> m_ClassBG;
  engine::Ref<engine::Image> m_SmallClassBG;
  engine::Ref<engine::Image> m_SmallClassIcon;
  engine::Ref<engine::Label> m_ClassText;
  std::vector<engine::Ref<SubClassButton>> m_SubClassButtonList;
  float m_SizeMin = 70;
  float m_SizeMax = 100;
  float m_ScaleSpeed = 14;

  std::string m_ClassName;
  engine::Callback<> m_ChooseOnlySubClass;
  engine::Ref<SubClassButton> m_SelectedSubClass;  // the one under the finger
  engine::Ref<SubClassButton> m_ChosenSubClass;
  bool m_IsSelected = false;
  float m_Progress = 0;  // from 0 (small) to 1 (large)
};

}  // namespace ui

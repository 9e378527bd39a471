#pragma once

#include <vector>

#include "engine/math/Color.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
class CanvasGroup;
class Image;
}  // namespace engine
namespace framework {
class CheckDoubleClick;
}

namespace ui {

class InteractivePureButton;

// The button that hides the interface. A hint then explains that a double tap shows it again.
class VornLayerTutorialHideUI : public framework::ZarnBaseDialog {
 public:
  // The place of the button.
  enum Position { InHall, InPartyLobby, InBattle };

  engine::Callback<> OnClickHide;
  engine::Callback<> OnShowUI;

  void Init(int32_t position);
  void SetHideButton(int32_t position);
  // Removes the hint and shows the button again, without raising events.
  void Reset();
  void ShowTutorialUI();
  void ShowInterface();
  bool IsHiding() const;

  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_TutorialBackgroundButton, m_TutorialImage, m_TutorialFingerImage,
         m_TutorialFingerDetailImage, m_BackgroundColor, m_HideButtonList, m_TutorialPanel,
         m_CheckDoubleClick)
  OPERATIONS(&VornLayerTutorialHideUI::ShowInterface)

 private:
  engine::Ref<engine::Image> Background() const;
  void FadeHint();

  engine::Ref<engine::Button> m_TutorialBackgroundButton;
  engine::Ref<engine::CanvasGroup> m_TutorialImage;
  engine::Ref<engine::Image> m_TutorialFingerImage;
  engine::Ref<engine::Image> m_TutorialFingerDetailImage;
  engine::Color m_BackgroundColor;
  std::vector<engine::Ref<InteractivePureButton>> m_HideButtonList;
  engine::Ref<engine::Object> m_TutorialPanel;
  engine::Ref<framework::CheckDoubleClick> m_CheckDoubleClick;
  engine::RoutineHandle m_StartShowTutorialUI;
  int32_t m_CurrentPage = InHall;
};

}  // namespace ui

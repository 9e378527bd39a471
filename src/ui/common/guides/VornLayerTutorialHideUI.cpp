/*
 * Runs a cycle in which the interface is hidden and then brought back. Releasing the visible hide
 * button raises OnClickHide and opens the tutorial panel, whose pictures fade after a delay. The
 * panel itself stays active, because its background button receives the double tap that leads to
 * ShowInterface, and IsHiding reads its state. Reset ends the cycle from whichever point it has
 * reached.
 */
#include "ui/common/guides/VornLayerTutorialHideUI.h"

#include "engine/animation/Tween.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "framework/behaviours/CheckDoubleClick.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {
namespace {

using engine::Tween;

constexpr float DoubleTapSeconds = 0.35F;
constexpr float HintSeconds = 1.5F;

}  // namespace

REGISTER_CLASS(VornLayerTutorialHideUI, "Zarn.Vorn.Layer.VornLayerTutorialHideUI");

void VornLayerTutorialHideUI::Init(int32_t position) {
  m_CurrentPage = position;
  Reset();
}

void VornLayerTutorialHideUI::SetHideButton(int32_t position) {
  m_CurrentPage = position;
  // A position outside the list, such as 3 with three buttons, hides every button.
  for (int32_t i = 0; i < std::ssize(m_HideButtonList); ++i) {
    SetShown(m_HideButtonList[i], i == position);
  }
}

void VornLayerTutorialHideUI::Reset() {
  // Without this, a FadeHint still waiting from ShowTutorialUI would run after the reset.
  StopRoutine(m_StartShowTutorialUI);
  SetHideButton(m_CurrentPage);
  m_TutorialPanel->SetActive(false);
  Tween::StopAll(m_TutorialImage);
  m_TutorialImage->Alpha = 1;
  for (const auto& picture : {Background(), m_TutorialFingerImage, m_TutorialFingerDetailImage}) {
    Tween::StopAll(picture);
    picture->Color = engine::Color::White;
  }
  // Has to follow the loop, which paints the background white along with the finger pictures.
  Background()->Color = m_BackgroundColor;
}

void VornLayerTutorialHideUI::ShowTutorialUI() {
  m_TutorialPanel->SetActive(true);
  // FadeHint hides this image when its fade is done, and Reset restores only its alpha, so it must
  // be shown again here.
  SetShown(m_TutorialImage, true);
  m_StartShowTutorialUI = CallAfter(HintSeconds, [this] { FadeHint(); });
}

bool VornLayerTutorialHideUI::IsHiding() const {
  return m_TutorialPanel->IsActive();
}

void VornLayerTutorialHideUI::OnCreate() {
  ZarnBaseDialog::OnCreate();
  m_TutorialBackgroundButton->OnClick.Add(this, [this] {
    m_CheckDoubleClick->TapScreen([this] { ShowInterface(); }, DoubleTapSeconds);
  });
  for (const auto& button : m_HideButtonList) {
    button->SetOnPointerUp([this, button] {
      OnClickHide();
      SetShown(button, false);
      ShowTutorialUI();
    });
  }
}

engine::Ref<engine::Image> VornLayerTutorialHideUI::Background() const {
  return m_TutorialBackgroundButton->GetObject().GetComponent<engine::Image>();
}

void VornLayerTutorialHideUI::FadeHint() {
  Tween::Fade(m_TutorialImage, 0, 2).OnDone([this] { SetShown(m_TutorialImage, false); });
  for (const auto& picture : {Background(), m_TutorialFingerImage, m_TutorialFingerDetailImage}) {
    Tween::Fade(picture, 0, 1);
  }
}

void VornLayerTutorialHideUI::ShowInterface() {
  Reset();
  OnShowUI();
}

}  // namespace ui

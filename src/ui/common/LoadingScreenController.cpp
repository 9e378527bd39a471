#include "ui/common/LoadingScreenController.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace ui {

REGISTER_CLASS(LoadingScreenController, "Zarn.Vorn.LoadingScreenController");

void LoadingScreenController::SetIsActiveLoadingScreen(bool isActive) {
  if (m_IsActiveLoadingScreen == isActive) return;
  m_IsActiveLoadingScreen = isActive;
  if (isActive) {
    SetIsActiveBackground(true);
    IsAllowActiveAds = true;
  }
  GetObject().SetActive(isActive);
}

void LoadingScreenController::SetFill(float ratio) {
  m_FillSlider->SetValue(ratio);
}

void LoadingScreenController::SetText(const std::string& text) {
  m_LogText->Text = text;
}

void LoadingScreenController::SetActiveLog(bool isActive) {
  m_LogText->GetObject().SetActive(isActive);
}

}  // namespace ui

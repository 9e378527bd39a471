#pragma once

#include "engine/core/Object.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

// Informs the player that the game is waiting for an answer.
class VornLayerLoadingPopup : public framework::ZarnBaseDialog {
 public:
  bool IsShown = false;

  void ShowLoadingPopup() { SetShown(true); }
  void HideLoadingPopup() { SetShown(false); }

  FIELDS(BASE(ZarnBaseDialog), LoadingPopupScreen)

 private:
  void SetShown(bool isShown) {
    LoadingPopupScreen->SetActive(isShown);
    IsShown = isShown;
  }

  engine::Ref<engine::Object> LoadingPopupScreen;
};

}  // namespace ui

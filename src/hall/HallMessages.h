#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Tracked.h"

namespace framework {
class ScreenSet;
}
namespace ui {
class VornLayerErrorPanel;
class VornLayerPopup;
}  // namespace ui

namespace hall {

// How the hall tells the player things: toasts, and one panel for errors.
class HallMessages : public engine::Tracked {
 public:
  void AddScreens(framework::ScreenSet& screens);

  // Does nothing before the toast screen exists.
  void ShowMessagePopUp(const std::string& message);
  // Over the head-up display, toasts stand where they cover none of its buttons.
  void SetOverHud(bool isOverHud);
  // For features that the configuration keeps off.
  void ShowComingSoon();

  // A second error takes the place of the first.
  void ShowError(const std::string& title, const std::string& message,
                 engine::Callback<> onConfirm);
  void ShowError(const std::string& message);
  // For what the hall cannot go on after. The confirmation leads back to the login.
  void ShowFatalError(const std::string& message);
  void CloseErrorPanel();

 private:
  engine::Ref<ui::VornLayerPopup> m_Popup;
  engine::Ref<ui::VornLayerErrorPanel> m_ErrorPanel;
};

}  // namespace hall

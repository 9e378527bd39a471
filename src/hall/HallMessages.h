#pragma once

#include <map>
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

// The messages to the player in the hall: toasts, and a panel for errors.
class HallMessages : public engine::Tracked {
 public:
  void AddScreens(framework::ScreenSet& screens);

  // Ignored before the toast screen exists. Messages of the same frame are shown together, because
  // one answer of the lobby can cause several.
  void ShowMessagePopUp(const std::string& message);
  // While the head-up display is visible, toasts are placed where they cover none of its buttons.
  void SetOverHud(bool isOverHud);
  // For features that the configuration keeps off.
  void ShowComingSoon();

  // Each error has its own panel, which closes when the player confirms it, or when whoever has
  // shown it calls CloseError with the returned id.
  int ShowError(const std::string& title, const std::string& message, engine::Callback<> onConfirm);
  void ShowError(const std::string& message);
  // For errors after which the hall cannot continue. Confirming leads back to the login.
  int ShowFatalError(const std::string& message);
  void CloseError(int id);
  void CloseErrors();

 private:
  engine::Ref<ui::VornLayerPopup> m_Popup;
  std::string m_Message;
  int64_t m_MessageFrame = -1;
  std::map<int, engine::Ref<ui::VornLayerErrorPanel>> m_ErrorPanels;  // none until they are created
  int m_LastError = 0;
};

}  // namespace hall

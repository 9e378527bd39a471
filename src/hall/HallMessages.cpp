/*
 * Shows toasts on one shared popup and errors on panels of their own. Toast texts are gathered per
 * frame, while each error gets an id that stays in a map from the request until the panel is
 * closed. Panels are created by a callback, so the map also tells a late panel whether it is still
 * wanted.
 */
#include "hall/HallMessages.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/core/Time.h"
#include "framework/layers/RequestScreen.h"
#include "framework/layers/ScreenSet.h"
#include "ui/common/OpenLayer.h"
#include "ui/common/VornLayerErrorPanel.h"
#include "ui/common/VornLayerPopup.h"

namespace hall {

using data::LocalizeSystem;

void HallMessages::AddScreens(framework::ScreenSet& screens) {
  screens.Add("Common/VornLayerPopup", framework::Hidden, m_Popup,
              [](ui::VornLayerPopup& popup) { popup.SetLow(true); });
}

void HallMessages::ShowMessagePopUp(const std::string& message) {
  if (!m_Popup) return;
  // The exchange stores this frame and returns that of the previous message. "A" and then "B" in
  // one frame show as two lines, while a text already contained in the message is not added again.
  if (std::exchange(m_MessageFrame, engine::Time::Frame()) != engine::Time::Frame()) {
    m_Message = message;
  } else if (m_Message.find(message) == std::string::npos) {
    m_Message += "\n" + message;
  }
  m_Popup->Show(m_Message, false);
}

void HallMessages::SetOverHud(bool isOverHud) {
  if (m_Popup) m_Popup->SetLow(isOverHud);
}

void HallMessages::ShowComingSoon() {
  ShowMessagePopUp(LocalizeSystem::Get("UPDATED_SOON"));
}

int HallMessages::ShowError(const std::string& title, const std::string& message,
                            engine::Callback<> onConfirm) {
  // Ids start at 1, so a caller that still holds 0 closes nothing.
  const int id = ++m_LastError;
  // The empty entry reserves the id. If CloseError removes it before the panel arrives, the
  // callback deletes the panel at once.
  m_ErrorPanels[id] = nullptr;
  framework::RequestScreen<ui::VornLayerErrorPanel>(
      "Common/VornLayerErrorPanel", framework::Shown | framework::Separate,
      [=, self = engine::Ref(this)](engine::Ref<ui::VornLayerErrorPanel> panel) {
        if (!self || !self->m_ErrorPanels.contains(id)) return panel->DialogDelete();
        self->m_ErrorPanels[id] = panel;
        panel->SetMessage(message);
        panel->SetTitle(title);
        panel->SetConfirm(LocalizeSystem::Get("CONFIRM"));
        panel->OnButtonClicked = [self, id, onConfirm] {
          if (self) self->CloseError(id);
          onConfirm();
        };
      });
  return id;
}

void HallMessages::ShowError(const std::string& message) {
  ShowError(LocalizeSystem::Get("ERROR"), message, nullptr);
}

int HallMessages::ShowFatalError(const std::string& message) {
  ui::HideLoadingScreen();
  return ShowError(LocalizeSystem::Get("ERROR"), message, &ui::OpenStartLayer);
}

void HallMessages::CloseError(int id) {
  // Taking the entry out first makes an unknown or already closed id harmless.
  const auto closed = m_ErrorPanels.extract(id);
  if (closed && closed.mapped()) closed.mapped()->DialogDelete();
}

void HallMessages::CloseErrors() {
  while (!m_ErrorPanels.empty()) CloseError(m_ErrorPanels.begin()->first);
}

}  // namespace hall

/*
 * Shows an error with one button, either on a panel that the caller owns or on a new one made by
 * Tell. A click goes through SetButtonCallback, which hides the panel and then calls
 * OnButtonClicked. On a panel from Tell, that callback deletes the panel before it runs the
 * caller's action.
 */
#include "ui/common/VornLayerErrorPanel.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/behaviours/BackKeyButton.h"
#include "framework/layers/RequestScreen.h"

namespace ui {

REGISTER_CLASS(VornLayerErrorPanel, "Zarn.Vorn.Layer.VornLayerErrorPanel");

void VornLayerErrorPanel::Tell(const std::string& title, const std::string& message,
                               engine::Callback<> onConfirm, const std::string& confirm) {
  // Captures copies, because the references passed to Tell may be gone by the time the panel
  // arrives.
  const auto show = [=](engine::Ref<VornLayerErrorPanel> panel) {
    if (!panel) return onConfirm();
    panel->SetTitle(title);
    panel->SetMessage(message);
    panel->SetConfirm(confirm.empty() ? data::LocalizeSystem::Get("CONFIRM", "OK") : confirm);
    // The back key closes the panel. It must not trigger another attempt.
    const auto backKey = panel->AcceptButton->GetObject().GetComponent<framework::BackKeyButton>();
    // The key is off only if there is both an action and a caption of its own, such as "Retry". A
    // plain "OK" can be confirmed with the key.
    if (backKey) backKey->SetEnabled(!onConfirm || confirm.empty());
    panel->OnButtonClicked = [panel, onConfirm] {
      panel->DialogDelete();
      onConfirm();
    };
  };
  framework::RequestScreen<VornLayerErrorPanel>("Common/VornLayerErrorPanel",
                                                framework::Shown | framework::Separate, show);
}

void VornLayerErrorPanel::OnCreate() {
  ZarnBaseDialog::OnCreate();
  Message->Text.clear();
  AcceptButton->OnClick.Add(this, &VornLayerErrorPanel::SetButtonCallback);
}

void VornLayerErrorPanel::SetTitle(const std::string& title) {
  Title->Text = title;
}

void VornLayerErrorPanel::SetMessage(const std::string& message) {
  Message->Text = message;
}

void VornLayerErrorPanel::SetConfirm(const std::string& confirm) {
  Confirm->Text = confirm;
}

void VornLayerErrorPanel::DialogShow() {
  ZarnBaseDialog::DialogShow();
  GetObject().SetAsLastSibling();  // in front of earlier errors
}

void VornLayerErrorPanel::SetButtonCallback() {
  // Hiding comes first, or it would undo a DialogShow made by the callback.
  DialogHide();
  OnButtonClicked();
}

}  // namespace ui

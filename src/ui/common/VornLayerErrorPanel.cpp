#include "ui/common/VornLayerErrorPanel.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/layers/ZarnDialogSystem.h"

namespace ui {

REGISTER_CLASS(VornLayerErrorPanel, "Zarn.Vorn.Layer.VornLayerErrorPanel");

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
  m_System->CommandChangeSort(DialogType(), framework::ZarnDialogSort::Font);
}

void VornLayerErrorPanel::SetButtonCallback() {
  DialogHide();
  OnButtonClicked();
}

}  // namespace ui

#include "ui/common/VornLayerConfirmPopup.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace ui {

REGISTER_CLASS(VornLayerConfirmPopup, "Zarn.Vorn.Layer.VornLayerConfirmPopup");

namespace {
constexpr float MB_TO_BYTE = 1048576;
constexpr float KB_TO_BYTE = 1024;
}  // namespace

void VornLayerConfirmPopup::OnCreate() {
  ZarnBaseDialog::OnCreate();
  m_ConfirmButton->OnClick.Add(this, &VornLayerConfirmPopup::Confirm);
  m_CancelButton->OnClick.Add(this, &VornLayerConfirmPopup::Cancel);
}

void VornLayerConfirmPopup::SetPrimaryText(const std::string& text) {
  m_PrimaryText->Text = text;
}

void VornLayerConfirmPopup::SetSecondaryText(const std::string& text) {
  m_SecondaryText->Text = text;
}

void VornLayerConfirmPopup::SetConfirmText(const std::string& text) {
  m_ConfirmText->Text = text;
}

void VornLayerConfirmPopup::SetCancelText(const std::string& text) {
  m_CancelText->Text = text;
}

void VornLayerConfirmPopup::SetDownloadAmount(float bytes) {
  m_DownloadAmountText->Text = bytes > MB_TO_BYTE ? engine::Format("{0:N2} MB", bytes / MB_TO_BYTE)
                                                  : engine::Format("{0:N2} kB", bytes / KB_TO_BYTE);
}

void VornLayerConfirmPopup::SetForceConfirm(bool force) {
  m_CancelButton->GetObject().SetActive(!force);
}

void VornLayerConfirmPopup::Confirm() {
  OnConfirm();
  DialogHide();
}

void VornLayerConfirmPopup::Cancel() {
  OnCancel();
  DialogHide();
}

}  // namespace ui

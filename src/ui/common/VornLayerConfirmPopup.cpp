/*
 * Fills a question with texts and two buttons, whose clicks run Confirm or Cancel. Each of the two
 * calls its callback first and then hides the screen. The setters do not depend on each other, so
 * they can be called in any order.
 */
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

// An empty line is switched off, so that it takes no space.
void ShowLine(engine::Label& line, std::string text) {
  // The test has to come before the move, which leaves `text` in an unspecified state.
  line.GetObject().SetActive(!text.empty());
  line.Text = std::move(text);
}

}  // namespace

void VornLayerConfirmPopup::OnCreate() {
  ZarnBaseDialog::OnCreate();
  m_ConfirmButton->OnClick.Add(this, &VornLayerConfirmPopup::Confirm);
  m_CancelButton->OnClick.Add(this, &VornLayerConfirmPopup::Cancel);
}

void VornLayerConfirmPopup::SetPrimaryText(const std::string& text) {
  ShowLine(*m_PrimaryText, text);
}

void VornLayerConfirmPopup::SetSecondaryText(const std::string& text) {
  ShowLine(*m_SecondaryText, text);
}

void VornLayerConfirmPopup::SetConfirmText(const std::string& text) {
  m_ConfirmText->Text = text;
}

void VornLayerConfirmPopup::SetCancelText(const std::string& text) {
  m_CancelText->Text = text;
}

void VornLayerConfirmPopup::SetDownloadAmount(float bytes) {
  // 1572864 bytes give "1.50 MB" and 524288 bytes give "512.00 kB". The text is never empty, so
  // even 0 bytes show the line.
  ShowLine(*m_DownloadAmountText, bytes > MB_TO_BYTE
                                      ? engine::Format("{0:N2} MB", bytes / MB_TO_BYTE)
                                      : engine::Format("{0:N2} kB", bytes / KB_TO_BYTE));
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

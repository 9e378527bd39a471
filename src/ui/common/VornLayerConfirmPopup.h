#pragma once

#include <string>

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

// Asks the player to confirm or to cancel. It can show the size of a download.
class VornLayerConfirmPopup : public framework::ZarnBaseDialog {
 public:
  // Called before the screen hides.
  engine::Callback<> OnConfirm;
  engine::Callback<> OnCancel;

  void SetPrimaryText(const std::string& text);
  void SetSecondaryText(const std::string& text);
  void SetConfirmText(const std::string& text);
  void SetCancelText(const std::string& text);
  void SetDownloadAmount(float bytes);
  // With true, the player cannot cancel.
  void SetForceConfirm(bool force);

  void Confirm();
  void Cancel();

  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_PrimaryText, m_SecondaryText, m_DownloadAmountText,
         m_ConfirmButton, m_ConfirmText, m_CancelButton, m_CancelText)

 private:
  engine::Ref<engine::Label> m_PrimaryText;
  engine::Ref<engine::Label> m_SecondaryText;
  engine::Ref<engine::Label> m_DownloadAmountText;
  engine::Ref<engine::Button> m_ConfirmButton;
  engine::Ref<engine::Label> m_ConfirmText;
  engine::Ref<engine::Button> m_CancelButton;
  engine::Ref<engine::Label> m_CancelText;
};

}  // namespace ui

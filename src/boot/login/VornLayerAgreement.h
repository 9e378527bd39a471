#pragma once

#include <string>

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace boot {

// A long text to read, such as the terms of service.
class VornLayerAgreement : public framework::ZarnBaseDialog {
 public:
  void SetAgreementHeader(const std::string& text);
  void SetAgreementDetail(const std::string& text);

  void OnStart() override;

  FIELDS(BASE(ZarnBaseDialog), m_AgreementHeader, m_AgreementText, m_CloseButton)

 private:
  engine::Ref<engine::Label> m_AgreementHeader;
  engine::Ref<engine::Label> m_AgreementText;
  engine::Ref<engine::Button> m_CloseButton;
};

}  // namespace boot

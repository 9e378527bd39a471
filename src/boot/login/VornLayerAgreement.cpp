/*
 * Fills a dialog with a heading and a body text supplied by the caller, and hides it when the
 * player presses the close button wired in OnStart.
 */
#include "boot/login/VornLayerAgreement.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace boot {

REGISTER_CLASS(VornLayerAgreement, "Zarn.Vorn.Layer.VornLayerAgreement");

void VornLayerAgreement::OnStart() {
  m_CloseButton->OnClick.Add(this, &VornLayerAgreement::DialogHide);
}

void VornLayerAgreement::SetAgreementHeader(const std::string& text) {
  m_AgreementHeader->Text = text;
}

void VornLayerAgreement::SetAgreementDetail(const std::string& text) {
  m_AgreementText->Text = text;
}

}  // namespace boot

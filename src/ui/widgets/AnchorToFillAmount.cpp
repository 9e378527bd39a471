/*
 * Keeps a marker at the end of a bar's fill by reading the fill amount on each update.
 */
#include "ui/widgets/AnchorToFillAmount.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace ui {

REGISTER_CLASS(AnchorToFillAmount, "Zarn.Vorn.Widget.AnchorToFillAmount");

void AnchorToFillAmount::SetFillAmount(float amount) {
  // A bar 200 wide at 0.25 puts the marker at x = 50.
  const float width = m_Target->GetRectTransform().Width();
  m_Transform->SetAnchoredPosition({width * amount, m_Transform->AnchoredPosition().y});
}

void AnchorToFillAmount::OnUpdate() {
  SetFillAmount(m_Target->FillAmount());
}

}  // namespace ui

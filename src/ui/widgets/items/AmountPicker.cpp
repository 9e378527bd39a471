/*
 * Keeps a chosen amount between 1 and a maximum; buttons and finished typing go through Set, which
 * rewrites the text, while typing in progress goes through Take alone.
 */
#include "ui/widgets/items/AmountPicker.h"

#include <algorithm>

#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "ui/widgets/Amounts.h"

namespace ui {

REGISTER_CLASS(AmountPicker, "Zarn.Vorn.Ui.AmountPicker");

void AmountPicker::SetUp(int32_t maximum) {
  // A maximum of 0 becomes 1, because std::clamp needs an upper bound that is not below the lower
  // one.
  m_Maximum = std::max(1, maximum);
  Set(1);
}

void AmountPicker::Set(int64_t amount) {
  Take(amount);
  m_QuantityField->SetText(AmountText(m_Amount));
}

void AmountPicker::Take(int64_t amount) {
  m_Amount = int32_t(std::clamp<int64_t>(amount, 1, m_Maximum));
  m_MinButton->IsInteractable = m_MinusButton->IsInteractable = m_Amount > 1;
  m_PlusButton->IsInteractable = m_MaxButton->IsInteractable = m_Amount < m_Maximum;
  OnChanged(m_Amount);
}

int64_t ReadAmount(const std::string& text, int64_t otherwise) {
  return engine::TryParseInt64(engine::Replace(text, ",", "")).value_or(otherwise);
}

}  // namespace ui

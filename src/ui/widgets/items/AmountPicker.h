#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Button;
class InputField;
}  // namespace engine

namespace ui {

// Reads a number typed by the player or formatted with "{0:n0}". Returns `otherwise` for any other
// text.
int64_t ReadAmount(const std::string& text, int64_t otherwise);

// Lets the player choose an amount from 1 to a maximum, with buttons or by typing.
class AmountPicker : public engine::Component {
 public:
  engine::Callback<int32_t> OnChanged;  // also called by SetUp

  // Starts with 1.
  void SetUp(int32_t maximum);
  int32_t Amount() const { return m_Amount; }

  void OnClickMin() { Set(1); }
  void OnClickMinus() { Set(m_Amount - 1); }
  void OnClickPlus() { Set(m_Amount + 1); }
  void OnClickMax() { Set(m_Maximum); }
  // The player is typing, or has finished. A text that is not a number counts as 1.
  void OnTypeAmount(const std::string& text) { Take(ReadAmount(text, 1)); }
  void OnSetAmount(const std::string& text) { Set(ReadAmount(text, 1)); }

  FIELDS(m_QuantityField, m_MinButton, m_MinusButton, m_PlusButton, m_MaxButton)
  using Self = AmountPicker;
  OPERATIONS(&Self::OnClickMin, &Self::OnClickMinus, &Self::OnClickPlus, &Self::OnClickMax,
             &Self::OnTypeAmount, &Self::OnSetAmount)

 private:
  void Set(int64_t amount);
  // Leaves the text as it is.
  void Take(int64_t amount);

  engine::Ref<engine::InputField> m_QuantityField;
  engine::Ref<engine::Button> m_MinButton;
  engine::Ref<engine::Button> m_MinusButton;
  engine::Ref<engine::Button> m_PlusButton;
  engine::Ref<engine::Button> m_MaxButton;
  int32_t m_Maximum = 1;
  int32_t m_Amount = 1;
};

}  // namespace ui

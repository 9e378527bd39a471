#pragma once

#include <string_view>

#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Label;
}  // namespace engine

namespace ui {

// Two lines before the match begins: what the match is waiting for, and the time.
class VornLayerBattleLobbyStatus : public framework::ZarnBaseDialog {
 public:
  void SetUpperText(std::string_view text);
  void SetLowerText(std::string_view text);

  FIELDS(BASE(ZarnBaseDialog), m_UpperText, m_LowerText)

 private:
  engine::Ref<engine::Label> m_UpperText;
  engine::Ref<engine::Label> m_LowerText;
};

}  // namespace ui

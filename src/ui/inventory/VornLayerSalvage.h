#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Label;
}

namespace ui {

class VornDisenchant;

ENUM(SalvageType, int32_t, Card, Fashion);

// The workshop in which players salvage cards or fashion.
class VornLayerSalvage : public framework::ZarnBaseDialog {
 public:
  VornDisenchant& Panel() const { return *m_Disenchant; }

  void OpenWindow(SalvageType type);

  FIELDS(BASE(ZarnBaseDialog), m_Disenchant, m_Title)
  OPERATIONS(&VornLayerSalvage::DialogHide)

 private:
  engine::Ref<VornDisenchant> m_Disenchant;
  engine::Ref<engine::Label> m_Title;
};

}  // namespace ui

#pragma once

#include "engine/core/Object.h"
#include "engine/ui/Image.h"

namespace ui {

// A bar that is partly filled.
class FillBarUI : public engine::Component {
 public:
  float Current() const { return m_CurrentUI->FillAmount(); }
  // The share is limited to 0..1.
  void SetCurrent(float share) { m_CurrentUI->SetFillAmount(share); }
  bool ActiveUI() const { return Shown().IsActive(); }
  void SetActiveUI(bool isActive) { Shown().SetActive(isActive); }
  virtual void Clear() { SetActiveUI(false); }

  engine::Ref<engine::Object> m_RectUI;  // what is shown and hidden; none: the bar's own object
  engine::Ref<engine::Image> m_CurrentUI;
  FIELDS(m_RectUI, m_CurrentUI)

 private:
  engine::Object& Shown() const { return m_RectUI ? *m_RectUI : GetObject(); }
};

}  // namespace ui

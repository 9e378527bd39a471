#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Graphic;
}

namespace presentation {

// The violet edge of the screen that shows while the local character is outside the safe zone.
class VornLayerZoneDamage : public framework::ZarnBaseDialog {
 public:
  float MaxAlpha = 0.45f;

  void FadeIn() { FadeTo(MaxAlpha); }
  void FadeOut() { FadeTo(0); }

  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), MaxAlpha, m_ThisColor)

 private:
  void FadeTo(float alpha);

  engine::Ref<engine::Graphic> m_ThisColor;
};

}  // namespace presentation

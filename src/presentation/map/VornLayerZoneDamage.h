#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class AudioSource;
class Graphic;
}  // namespace engine

namespace presentation {

// The violet edge of the screen that shows while the local character is outside the safe zone, and
// its sound, which is as loud as the edge is strong.
class VornLayerZoneDamage : public framework::ZarnBaseDialog {
 public:
  float MaxAlpha = 0.45f;

  void FadeIn() { FadeTo(MaxAlpha); }
  void FadeOut() { FadeTo(0); }

  void OnCreate() override;
  void OnUpdate() override;

  FIELDS(BASE(ZarnBaseDialog), MaxAlpha, m_ThisColor, m_Sound)

 private:
  void FadeTo(float alpha);

  engine::Ref<engine::Graphic> m_ThisColor;
  engine::Ref<engine::AudioSource> m_Sound;
};

}  // namespace presentation

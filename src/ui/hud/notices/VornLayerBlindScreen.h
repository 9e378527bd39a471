#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Image;
}  // namespace engine

namespace ui {

// Darkens the view while the followed actor is blind. A hidden screen gets no events, so hiding it
// also ends the effect.
class VornLayerBlindScreen : public framework::ZarnBaseDialog {
 public:
  void OnBlind(bool inBlind) { inBlind ? FadeIn() : FadeOut(); }
  void FadeIn() { FadeTo(MaxAlpha); }
  void FadeOut() { FadeTo(0); }

  void OnDisable() override;

  FIELDS(BASE(ZarnBaseDialog), BackgroundImage, MaxAlpha, FadeTime)

 private:
  void FadeTo(float alpha);

  engine::Ref<engine::Image> BackgroundImage;
  float MaxAlpha = 0.45f;
  float FadeTime = 1.5f;  // seconds

  float m_TargetAlpha = 0;
  engine::Tween m_Fade;
};

}  // namespace ui

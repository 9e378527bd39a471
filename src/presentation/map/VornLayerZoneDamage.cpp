/*
 * Fades a graphic and derives the volume from its alpha on each update, so that one animated value
 * drives both.
 */
#include "presentation/map/VornLayerZoneDamage.h"

#include "engine/animation/Tween.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Graphic.h"

namespace presentation {

REGISTER_CLASS(VornLayerZoneDamage, "Zarn.Vorn.UI.VornLayerZoneDamage");

void VornLayerZoneDamage::OnCreate() {
  ZarnBaseDialog::OnCreate();
  m_ThisColor->Color.a = 0;
}

void VornLayerZoneDamage::OnUpdate() {
  m_Sound->Volume = m_ThisColor->Color.a / MaxAlpha;
}

void VornLayerZoneDamage::FadeTo(float alpha) {
  // An earlier fade would otherwise go on changing the same alpha.
  engine::Tween::StopAll(m_ThisColor);
  // While the screen is inactive, the final value is set without an animation.
  if (!GetObject().IsActiveInScene()) {
    m_ThisColor->Color.a = alpha;
    return;
  }
  engine::Tween::Fade(m_ThisColor, alpha, 1.5f).Ease(engine::Easing::Linear);
}

}  // namespace presentation

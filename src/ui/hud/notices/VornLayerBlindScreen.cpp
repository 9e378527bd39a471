#include "ui/hud/notices/VornLayerBlindScreen.h"

#include <utility>

#include "engine/core/Object.h"
#include "engine/math/Easing.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Tween;

REGISTER_CLASS(VornLayerBlindScreen, "Zarn.Vorn.Layer.BattleGround.VornLayerBlindScreen");

void VornLayerBlindScreen::OnDisable() {
  m_Fade.Stop();
  m_TargetAlpha = 0;
  if (BackgroundImage) BackgroundImage->Color.a = 0;
  SetShown(BackgroundImage, false);
}

void VornLayerBlindScreen::FadeTo(float alpha) {
  if (!GetObject().IsActiveInScene() || std::exchange(m_TargetAlpha, alpha) == alpha) return;
  m_Fade.Stop();
  // The image is only enabled while it is visible, because even a transparent one costs drawing
  // time.
  SetShown(BackgroundImage, true);
  m_Fade = Tween::Fade(BackgroundImage, alpha, FadeTime)
               .Ease(engine::Easing::Linear)
               .OnDone([this, alpha] { SetShown(BackgroundImage, alpha > 0); });
}

}  // namespace ui

/*
 * Starts a tween whenever an object is enabled. Each OnEnable picks its target and builds a tween,
 * which Play delays, reverses if IsFrom is set and stores in m_Tween. A tween can be cut off
 * midway, so the resting value must not be taken from the current state: some classes record it in
 * OnCreate and restore it before they play, others set a fixed Position when they are disabled,
 * and the picture fades remember the alpha from before the fade.
 */
#include "ui/widgets/Transitions.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"

namespace ui {
namespace {

using engine::Ref;
using engine::Tween;

template <class Part>
Ref<Part> OrOwn(Ref<Part> target, const engine::Component& transition) {
  return target ? target : transition.GetObject().GetComponent<Part>();
}

engine::Vector2 Flat(const engine::Vector3& point) {
  return {point.x, point.y};
}

}  // namespace

REGISTER_CLASS(Transition, "Zarn.Vorn.Transition.Transition");
REGISTER_CLASS(GraphicFade, "Zarn.Vorn.Transition.GraphicFade");
REGISTER_CLASS(DoAnchorPositionTarget, "Zarn.Vorn.Transition.DoAnchorPositionTarget");
REGISTER_CLASS(DoAnchorPositionTargetOnDisable,
               "Zarn.Vorn.Transition.DoAnchorPositionTargetOnDisable");
REGISTER_CLASS(DoFade, "Zarn.Vorn.Transition.DoFade");
REGISTER_CLASS(DoFadeRawImage, "Zarn.Vorn.Transition.DoFadeRawImage");
REGISTER_CLASS(DoFadeCanvasGroup, "Zarn.Vorn.Transition.DoFadeCanvasGroup");
REGISTER_CLASS(DoMove, "Zarn.Vorn.Transition.DoMove");
REGISTER_CLASS(DoScaleTarget, "Zarn.Vorn.Transition.DoScaleTarget");

void Transition::Play(Tween tween) {
  m_Tween.Stop();
  m_Tween = tween.Delay(Delay);
  if (IsFrom) m_Tween.Reversed();
}

void DoAnchorPositionTarget::OnCreate() {
  Rect = OrOwn(Rect, *this);
  m_OriginPosition = Rect->AnchoredPosition();
}

void DoAnchorPositionTarget::OnEnable() {
  // The last tween may have been interrupted on its way, and a reversed tween ends where the rect
  // is now.
  Rect->SetAnchoredPosition(m_OriginPosition);
  PlayEased(Tween::MoveAnchored(Rect, Flat(TagetPosition), Duration));
}

void DoAnchorPositionTargetOnDisable::OnEnable() {
  Rect = OrOwn(Rect, *this);
  PlayEased(Tween::MoveAnchored(Rect, Flat(TagetPosition), Duration));
}

void DoAnchorPositionTargetOnDisable::OnDisable() {
  // Stopped first, or the tween could move the rect away from Position again.
  m_Tween.Stop();
  if (Rect) Rect->SetAnchoredPosition(Flat(Position));
}

void GraphicFade::Fade(engine::Graphic& graphic) {
  // During a fade the current alpha is only an intermediate value. If a fade from 0 to 1 is
  // restarted at 0.4, the remembered 1 is used again, so the picture does not stay at 0.4.
  if (m_Tween.IsDone()) m_AlphaBefore = graphic.Color.a;
  graphic.Color.a = m_AlphaBefore;
  Play(Tween::Fade(&graphic, Alpha, Duration));
}

void DoFade::OnEnable() {
  Fade(*OrOwn(TargetImage, *this));
}

void DoFadeRawImage::OnEnable() {
  Fade(*OrOwn(TargetImage, *this));
}

void DoFadeCanvasGroup::OnCreate() {
  TargetImage = OrOwn(TargetImage, *this);
  m_OriginAlpha = TargetImage->Alpha;
}

void DoFadeCanvasGroup::OnEnable() {
  TargetImage->Alpha = m_OriginAlpha;
  Play(Tween::Fade(TargetImage, Alpha, Duration));
}

void DoMove::OnEnable() {
  PlayEased(Tween::Move(&GetObject(), TagetPosition, Duration));
}

void DoMove::OnDisable() {
  m_Tween.Stop();
  GetObject().SetPosition(Position);
}

void DoScaleTarget::OnCreate() {
  m_OriginScale = GetObject().LocalScale();
}

void DoScaleTarget::OnEnable() {
  GetObject().SetLocalScale(m_OriginScale);
  PlayEased(Tween::Scale(&GetObject(), TagetScale, Duration));
}

}  // namespace ui

#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class RawImage;
}  // namespace engine

namespace ui {

// Base of animations that play whenever their object becomes active. Templates contain them, and no
// code is needed:
//   <object name="Window"><DoScaleTarget TagetScale="0.8,0.8,1" EaseType="EaseOutBack"/></object>
// The default target is the object with the transition.
class Transition : public engine::Component {
 public:
  float Duration = 0.25F;
  float Delay = 0;
  bool IsFrom = true;  // starts at the given value and ends at the one in the template
  engine::Easing EaseType = engine::Easing::EaseOutQuad;  // not used by fades
  FIELDS(Duration, Delay, IsFrom, EaseType)

 protected:
  // Replaces the tween of the previous activation.
  void Play(engine::Tween tween);
  void PlayEased(engine::Tween tween) { Play(tween.Ease(EaseType)); }

  engine::Tween m_Tween;
};

class DoAnchorPositionTarget : public Transition {
 public:
  engine::Ref<engine::RectTransform> Rect;
  engine::Vector3 TagetPosition;
  FIELDS(BASE(Transition), Rect, TagetPosition)

  void OnCreate() override;
  void OnEnable() override;

 private:
  engine::Vector2 m_OriginPosition;
};

class DoAnchorPositionTargetOnDisable : public Transition {
 public:
  engine::Ref<engine::RectTransform> Rect;
  engine::Vector3 TagetPosition;
  engine::Vector3 Position;  // set when the object becomes inactive
  FIELDS(BASE(Transition), Rect, TagetPosition, Position)

  void OnEnable() override;
  void OnDisable() override;
};

// Fades one picture.
class GraphicFade : public Transition {
 public:
  float Alpha = 0;
  FIELDS(BASE(Transition), Alpha)

 protected:
  void Fade(engine::Graphic& graphic);

 private:
  float m_AlphaBefore = 1;  // final opacity, if a fade-in is restarted before its end
};

class DoFade : public GraphicFade {
 public:
  engine::Ref<engine::Image> TargetImage;
  FIELDS(BASE(GraphicFade), TargetImage)

  void OnEnable() override;
};

class DoFadeRawImage : public GraphicFade {
 public:
  engine::Ref<engine::RawImage> TargetImage;
  FIELDS(BASE(GraphicFade), TargetImage)

  void OnEnable() override;
};

class DoFadeCanvasGroup : public Transition {
 public:
  engine::Ref<engine::CanvasGroup> TargetImage;
  float Alpha = 0;
  FIELDS(BASE(Transition), TargetImage, Alpha)

  void OnCreate() override;
  void OnEnable() override;

 private:
  float m_OriginAlpha = 1;
};

// Moves its own object in the world.
class DoMove : public Transition {
 public:
  engine::Vector3 TagetPosition;
  engine::Vector3 Position;  // set when the object becomes inactive
  FIELDS(BASE(Transition), TagetPosition, Position)

  void OnEnable() override;
  void OnDisable() override;
};

class DoScaleTarget : public Transition {
 public:
  engine::Vector3 TagetScale;
  FIELDS(BASE(Transition), TagetScale)

  void OnCreate() override;
  void OnEnable() override;

 private:
  engine::Vector3 m_OriginScale;
};

}  // namespace ui

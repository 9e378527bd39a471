#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class RawImage;
}  // namespace engine

namespace ui {

// An animation that plays each time its object is enabled. Templates carry them, and no code calls
// them:
//
//   <object name="Window"><DoScaleTarget TagetScale="0.8,0.8,1" EaseType="EaseOutBack"/></object>
//
// A target that the template leaves out is the transition's own object.
class Transition : public engine::Component {
 public:
  float Duration = 0.25F;
  float Delay = 0;
  bool IsFrom = true;  // an entrance: from the given value to the designed one
  engine::Easing EaseType = engine::Easing::EaseOutQuad;  // fades ignore it
  FIELDS(Duration, Delay, IsFrom, EaseType)

 protected:
  // Takes the place of the tween of an earlier showing.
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
  engine::Vector3 Position;  // where it is put when it is disabled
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
  float m_AlphaBefore = 1;  // An entrance that is begun anew must not end half transparent.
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
  engine::Vector3 Position;  // where it is put when it is disabled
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

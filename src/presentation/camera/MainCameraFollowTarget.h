#pragma once

#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Camera;
}

namespace presentation {

// The main camera of hall and match. It follows a target smoothly at the chosen zoom, keeps the
// audio listener at the target, and shows close-ups.
class MainCameraFollowTarget : public engine::Component {
 public:
  engine::Event<> OnUnfocus;
  engine::Vector3 Anchor;   // offset from the target until the first zoom
  engine::Vector3 ZoomMin;  // offsets at zoom 0 and 1; x is not used
  engine::Vector3 ZoomMax;
  float RotationMin = 0;  // pitch in degrees at zoom 0 and 1
  float RotationMax = 0;
  float gachaRollupTime = 0.5f;  // these four are in seconds
  float gachaRollupDelay = 1.8f;
  float gachaReturnTime = 0.5f;
  float gachaReturnDelay = 2.5f;
  bool IsFocus = false;  // the camera does not follow during a close-up
  float FocusPositionDistance = 3;
  float FocusPositionHeight = 0.8f;
  float FocusFov = 35;

  void ChangeTarget(engine::Ref<engine::Object> target, bool setPosition);
  engine::Ref<engine::Object> Target() const { return m_target; }
  // The ratios may be outside of 0..1.
  void ZoomTo(float positionRatio, float rotationRatio);
  void SetZoomMax(float x, float y, float z);

  // Shows the target from the front, with a pitch in degrees and an offset as a share of the
  // screen's width.
  void Focus(float PaddingRotationX, float PaddingRotationY);
  // Moves to `pos`. If it is none, the camera moves in front of the target.
  void UnrotateFocus(engine::Ref<engine::Object> pos);
  void FixedFocus(const engine::Vector3& position, const engine::Vector3& rotation);
  // Moves up to the sky and back. The close-up continues afterwards.
  void GachaSequence(const engine::Vector3& position, const engine::Vector3& rotation, bool isWarp);
  // IsFocus stays set until the camera is back.
  void Unfocus();

  void ShowLayer(const std::vector<std::string>& layers);
  void HideLayer(const std::vector<std::string>& layers);

  void OnCreate() override;
  void OnFixedStep() override;

  FIELDS(m_target, m_speed, Anchor, ZoomMin, ZoomMax, RotationMin, RotationMax, gachaRollupTime,
         gachaRollupDelay, gachaReturnTime, gachaReturnDelay, m_AudioListenerObject,
         FocusPositionDistance, FocusPositionHeight, FocusFov)

 private:
  void BeginFocus();
  engine::Vector3 CloseUpPoint() const;

  engine::Ref<engine::Object> m_target;
  float m_speed = 10;  // share of the remaining distance covered in a second
  engine::Ref<engine::Object> m_AudioListenerObject;
  engine::Vector3 m_Zoom;
  engine::Vector3 m_Rotate;
  float m_ZoomPositionRatio = 1;
  float m_ZoomRotationRatio = 1;
  float m_Fov = 0;
  engine::Ref<engine::Camera> m_Camera;
};

}  // namespace presentation

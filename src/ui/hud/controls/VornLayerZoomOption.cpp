/*
 * Steps through the zoom levels with one button and keeps the picture and the camera in line with
 * the level. Toggle raises the level, then calls ShowLevel for the picture and ApplyLevel for the
 * camera, and lets the button pulse. The camera and the level lists come from outside, and a tap
 * has no effect until both are there.
 */
#include "ui/hud/controls/VornLayerZoomOption.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Tween.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractiveClickButton.h"

namespace ui {

using engine::Color;
using engine::List;
using engine::Object;
using engine::RectOf;
using engine::RectTransform;
using engine::Ref;
using engine::Tween;
using engine::Vector2;
using engine::Vector3;

REGISTER_CLASS(VornLayerZoomOption, "Zarn.Vorn.Layer.BattleGround.VornLayerZoomOption");

namespace {

constexpr Vector3 ToggleScale{1.1f, 1.1f, 1.1f};
constexpr float PulseSeconds = 0.2f;

}  // namespace

void VornLayerZoomOption::SetFollowCamera(Ref<presentation::MainCameraFollowTarget> camera) {
  m_FollowCamera = camera;
  // Only the picture is updated here. The camera moves at the next enabling or tap.
  m_currentLevel = 0;
  ShowLevel();
}

void VornLayerZoomOption::SetZoomLevel(List<float> zoomLevelPosition,
                                       List<float> zoomLevelRotation) {
  m_ZoomLevelPosition = std::move(zoomLevelPosition);
  m_ZoomLevelRotation = std::move(zoomLevelRotation);
}

void VornLayerZoomOption::SetActiveUI(bool isActive) {
  SetShown(ToggleButton, isActive);
}

void VornLayerZoomOption::OnEnable() {
  ApplyLevel();
  ToggleButton->SetConfirmCallback({this, &VornLayerZoomOption::Toggle});
}

void VornLayerZoomOption::Toggle(Vector2) {
  if (!m_FollowCamera || m_ZoomLevelPosition.IsEmpty()) return;
  // Wraps round to the start: with three levels, 2 is followed by 0. The test above keeps the
  // divisor from being zero.
  m_currentLevel = (m_currentLevel + 1) % m_ZoomLevelPosition.Count();
  ShowLevel();
  ApplyLevel();
  const Ref<Object> pulsing = &ToggleImage->GetObject();
  // A quick second tap would otherwise start its pulse from a half-grown image, with the old tween
  // still running.
  Tween::StopAll(pulsing);
  pulsing->SetLocalScale(Vector3::One);
  Tween::Scale(pulsing, ToggleScale, PulseSeconds).OnDone([pulsing] {
    pulsing->SetLocalScale(Vector3::One);
  });
}

void VornLayerZoomOption::ShowLevel() {
  // The picture stays as it was if there is none for this level.
  if (m_currentLevel >= int(m_SpZooms.size())) {
    return engine::LogMessage("!!VornLayerZoomOption : set image zoom index out of length");
  }
  m_ImgZoom->Sprite = ElementAt(m_SpZooms, m_currentLevel);
}

void VornLayerZoomOption::ApplyLevel() {
  // Both lists are read at the same index, so the shorter one sets the limit. With 3 positions and
  // 2 rotations, level 2 leaves the camera where it is.
  const int levels = std::min(m_ZoomLevelPosition.Count(), m_ZoomLevelRotation.Count());
  if (!m_FollowCamera || m_currentLevel >= levels) return;
  m_FollowCamera->ZoomTo(m_ZoomLevelPosition[m_currentLevel], m_ZoomLevelRotation[m_currentLevel]);
}

void VornLayerZoomOption::MoveTo(const RectTransform& point, const Color& color) {
  RectOf(ToggleButton->GetObject()).CopyFrom(point);
  m_ImgZoom->Color = color;
}

}  // namespace ui

/*
 * Declares a zoom button that can sit in three different places. The owner supplies the camera and
 * the values of the levels, and picks a place with one of the point setters. A single level number
 * ties together the picture, the position and the rotation.
 */
#pragma once

#include <vector>

#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Image;
class RectTransform;
class Sprite;
}  // namespace engine

namespace presentation {
class MainCameraFollowTarget;
}  // namespace presentation

namespace ui {

class InteractiveClickButton;

// The button that changes the zoom level of the camera.
class VornLayerZoomOption : public framework::ZarnBaseDialog {
 public:
  engine::Ref<InteractiveClickButton> ToggleButton;
  engine::Ref<engine::Image> ToggleImage;  // pulses with each change

  // Starts with level 0.
  void SetFollowCamera(engine::Ref<presentation::MainCameraFollowTarget> camera);
  // One entry for each level, from 0 (nearest position, lowest pitch) to 1 (farthest and highest).
  void SetZoomLevel(engine::List<float> zoomLevelPosition, engine::List<float> zoomLevelRotation);

  void SetComHallPoint() { MoveTo(*m_ComHallPoint, m_AlphaColorCommunityHall); }
  // Shares its colour with the hall, so a change of that field affects both places.
  void SetPracticeRoomPoint() { MoveTo(*m_PracticeRoomPoint, m_AlphaColorCommunityHall); }
  void SetBattleGroundPoint() { MoveTo(*m_BattleGroundPoint, m_AlphaColorBattleGround); }
  void SetActiveUI(bool isActive);

  void OnEnable() override;

  FIELDS(BASE(ZarnBaseDialog), ToggleButton, ToggleImage, m_ImgZoom, m_SpZooms, m_ComHallPoint,
         m_PracticeRoomPoint, m_BattleGroundPoint, m_AlphaColorBattleGround,
         m_AlphaColorCommunityHall)

 private:
  void Toggle(engine::Vector2);
  // Changes the picture only, while ApplyLevel changes the camera only. A new level needs both
  // calls.
  void ShowLevel();
  void ApplyLevel();
  // Copies the layout of the point to the button and tints the zoom picture, not the pulsing
  // image.
  void MoveTo(const engine::RectTransform& point, const engine::Color& color);

  engine::Ref<engine::Image> m_ImgZoom;
  std::vector<engine::Shared<engine::Sprite>> m_SpZooms;  // one for each level
  engine::Ref<engine::RectTransform> m_ComHallPoint;
  engine::Ref<engine::RectTransform> m_PracticeRoomPoint;
  engine::Ref<engine::RectTransform> m_BattleGroundPoint;
  engine::Color m_AlphaColorBattleGround = engine::Color::White;
  engine::Color m_AlphaColorCommunityHall = engine::Color::White;

  // None until SetFollowCamera is called. Toggle and ApplyLevel do nothing without it.
  engine::Ref<presentation::MainCameraFollowTarget> m_FollowCamera;
  // Starts as an empty list, not as none, so its count can be read before SetZoomLevel is called.
  engine::List<float> m_ZoomLevelPosition = engine::List<float>::New();
  engine::List<float> m_ZoomLevelRotation = engine::List<float>::New();
  // Index into the pictures and both lists. SetZoomLevel doesn't reset it, so it can lie beyond a
  // shorter new list, and ApplyLevel checks it for that reason.
  int m_currentLevel = 0;
};

}  // namespace ui

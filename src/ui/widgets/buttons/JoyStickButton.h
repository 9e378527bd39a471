#pragma once

#include <cstdint>
#include <optional>
#include <utility>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/input/Input.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace engine {
class CanvasGroup;
class RectTransform;
}  // namespace engine

namespace ui {

ENUM(JoystickMode, int32_t, AllAxis, Horizontal, Vertical);

// The movement stick. It uses one finger on the left half of the screen, within its ring unless a
// window is in front, or, if it is adaptive, anywhere outside of other controls. Its element covers
// the screen with the pivot at the lower left. All positions are in units of that element.
class JoyStickButton : public engine::Component {
 public:
  float handleLimit = 1;  // largest distance of the handle, as a share of the ring's radius
  // Limits the handle, but not the reported direction.
  JoystickMode joystickMode = JoystickMode::AllAxis;
  engine::Ref<engine::RectTransform> background;
  engine::Ref<engine::RectTransform> handle;
  bool IsPressed = false;
  float MinAlpha = 0.6f;
  float MaxAlpha = 1;
  float AlphaSpeed = 10;
  bool ForceUnlockDpad = false;  // adaptive, whatever the player's setting is

  // Gets one of sixteen directions of length 1 in each frame while the stick is held, and zero when
  // it is released.
  void SetOnNavigateCallback(engine::Callback<engine::Vector2> callback) {
    onNavigateCallback = std::move(callback);
  }
  // The position of the stick when it is not used.
  engine::Vector2 JoystickPosition() const { return m_AncheredPosition; }
  void SetJoystickPosition(engine::Vector2 position);
  // Reports a stop, and nothing more until Resume or until another touch. A thumb that stays on the
  // stick then goes on.
  void Pause();
  void Resume() { m_IsPaused = false; }

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

  FIELDS(handleLimit, joystickMode, background, handle, MinAlpha, MaxAlpha, AlphaSpeed,
         ForceUnlockDpad, m_AxisCount, m_MinimumMagnitude)

 private:
  void Fade();
  // Takes a finger that has just touched the screen or, after a break, that rests on the ring.
  void ClaimTouch();
  bool MayClaim(const engine::Touch& touch, bool isJustEnabled) const;
  void FollowTouch();
  void HandleDrag(engine::Vector2 point);
  engine::Vector2 LockAxis(engine::Vector2 direction) const;
  bool IsAdaptive() const;
  bool IsInRing(engine::Vector2 screenPoint) const;
  bool IsOnLeftHalf(engine::Vector2 screenPoint) const;
  engine::Vector2 ToUnits(engine::Vector2 screenPoint) const;

  int m_AxisCount = 16;
  float m_MinimumMagnitude = 20;  // distance from the centre below which nothing is reported

  engine::Callback<engine::Vector2> onNavigateCallback;
  engine::Ref<engine::CanvasGroup> m_CanvasGroup;
  engine::Vector2 m_AncheredPosition;  // centre while it is not used
  engine::Vector2 m_JoystickPosition;  // centre for the present finger
  std::optional<int> m_TouchId;
  bool m_IsPaused = false;
  bool m_IsJustEnabled = false;
};

}  // namespace ui

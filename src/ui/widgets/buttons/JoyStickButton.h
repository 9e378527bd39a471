#pragma once

#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace engine {
class CanvasGroup;
class Object;
class RectTransform;
}  // namespace engine

namespace ui {

ENUM(JoystickMode, int32_t, AllAxis, Horizontal, Vertical);

// The movement stick. It claims one finger on the left half of the screen: within its ring, or,
// when it is adaptive, wherever no control is. Its element covers the screen, with the pivot at the
// lower left, and all places are that element's units.
class JoyStickButton : public engine::Component {
 public:
  float handleLimit = 1;  // The handle's reach as a share of the ring's radius.
  JoystickMode joystickMode = JoystickMode::AllAxis;  // limits the handle, not what is reported
  engine::Ref<engine::RectTransform> background;
  engine::Ref<engine::RectTransform> handle;
  bool IsPressed = false;
  float MinAlpha = 0.6f;
  float MaxAlpha = 1;
  float AlphaSpeed = 10;
  bool ForceUnlockDpad = false;  // adaptive, whatever the player has set

  // Hears one of sixteen unit directions in each frame that it is held, and zero at the release.
  void SetOnNavigateCallback(engine::Callback<engine::Vector2> callback) {
    onNavigateCallback = std::move(callback);
  }
  // Where it rests.
  void SetJoystickPosition(engine::Vector2 position);
  // Back to rest. A finger that stays down steers again as soon as the stick is updated.
  void HandlePointerUp();

  void OnCreate() override;
  void OnEnable() override { m_IsJustEnabled = true; }
  void OnUpdate() override;

  FIELDS(handleLimit, joystickMode, background, handle, MinAlpha, MaxAlpha, AlphaSpeed,
         ForceUnlockDpad, m_AxisCount, m_MinimumMagnitude)

 private:
  void Fade();
  void ClaimTouch();
  void ClaimRestingTouch();
  void FollowTouch();
  void HandleDrag(engine::Vector2 point);
  engine::Vector2 LockAxis(engine::Vector2 direction) const;
  bool IsAdaptive() const;
  bool IsInRing(engine::Vector2 screenPoint) const;
  engine::Vector2 ToUnits(engine::Vector2 screenPoint) const;

  int m_AxisCount = 16;
  float m_MinimumMagnitude = 20;  // a finger nearer to the centre reports nothing

  engine::Callback<engine::Vector2> onNavigateCallback;
  engine::Ref<engine::CanvasGroup> m_CanvasGroup;
  engine::Vector2 m_AncheredPosition;  // The centre at rest.
  engine::Vector2 m_JoystickPosition;  // the centre for the present finger
  std::optional<int> m_TouchId;
  bool m_IsJustEnabled = false;
  std::vector<engine::Ref<engine::Object>> m_RaycastResults;
};

}  // namespace ui

#pragma once

#include <cstdint>
#include <functional>

#include "engine/core/Object.h"
#include "engine/math/Easing.h"

namespace engine {

class CanvasGroup;
class Graphic;
class RectTransform;

// Changes one value of an object over some game time. The start value is read when the delay is
// over. A tween ends silently if its target is destroyed.
//   Tween::Move(panel, place, 0.3f).Ease(Easing::EaseOutBack).OnDone([this] { Close(); });
//   co_await Tween::Scale(icon, Vector3::One, 0.2f);
// A Tween object only refers to the running tween, so it can be copied and dropped freely. Its
// functions do nothing once the tween has ended.
class Tween {
 public:
  Tween() = default;

  static Tween Move(Ref<Object> object, const Vector3& position, float seconds);
  static Tween MoveLocal(Ref<Object> object, const Vector3& position, float seconds);
  // Each angle takes the shorter direction.
  static Tween Turn(Ref<Object> object, const Vector3& degrees, float seconds);
  static Tween TurnLocal(Ref<Object> object, const Vector3& degrees, float seconds);
  static Tween Scale(Ref<Object> object, const Vector3& scale, float seconds);
  // Moves an interface element within its parent. See RectTransform::AnchoredPosition.
  static Tween MoveAnchored(Ref<RectTransform> element, Vector2 position, float seconds);
  static Tween MoveAnchoredX(Ref<RectTransform> element, float x, float seconds);
  // Changes the opacity, 0 to 1, of a single picture or label, or of everything in a group.
  static Tween Fade(Ref<Graphic> graphic, float alpha, float seconds);
  static Tween Fade(Ref<CanvasGroup> group, float alpha, float seconds);
  // Changes a member of the owner: Tween::Number(camera, camera->FieldOfView, 30, 0.5f).
  static Tween Number(Ref<Tracked> owner, float& number, float to, float seconds);
  // For all other values. The tween ends with its owner.
  static Tween Value(Ref<Tracked> owner, float from, float to, float seconds,
                     std::function<void(float)> set);

  Tween& Ease(Easing easing);
  Tween& Delay(float seconds);
  // Sets the given value at once and returns to the present one. Call it last.
  Tween& Reversed();
  // Not called if the tween is stopped or its target is destroyed.
  Tween& OnDone(std::function<void()> call);
  // Starts another tween, with its own delay, when this one is done. If this tween is stopped, the
  // other one never starts. Returns the other tween, so that calls can be chained.
  Tween Then(Tween next);

  bool IsDone() const;
  // Stops the tween at the present value.
  void Stop();
  // Stops all tweens of this object or component. For an object, also those of its components.
  static void StopAll(Ref<Tracked> target);

  // Lets routines wait for the tween with co_await.
  const Tween* operator->() const { return this; }

 private:
  friend class TweenRunner;

  uint32_t m_Index = 0;
  uint32_t m_Serial = 0;
};

}  // namespace engine

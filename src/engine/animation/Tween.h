#pragma once

#include <cstdint>
#include <functional>

#include "engine/core/Object.h"
#include "engine/math/Easing.h"

namespace engine {

class CanvasGroup;
class Graphic;
class RectTransform;

// One value of an object on its way to another, in game time. A tween sets out from what it finds
// when its delay is over, and ends without a word when its target is gone.
//
//   Tween::Move(panel, place, 0.3f).Ease(Easing::EaseOutBack).OnDone([this] { Close(); });
//   co_await Tween::Scale(icon, Vector3::One, 0.2f);
//
// A Tween names the running one: copy it, keep it, drop it. All is harmless once it has ended.
class Tween {
 public:
  Tween() = default;

  static Tween Move(Ref<Object> object, const Vector3& position, float seconds);
  static Tween MoveLocal(Ref<Object> object, const Vector3& position, float seconds);
  // Each angle goes the short way round, unless the tween is relative.
  static Tween Turn(Ref<Object> object, const Vector3& degrees, float seconds);
  static Tween TurnLocal(Ref<Object> object, const Vector3& degrees, float seconds);
  static Tween Scale(Ref<Object> object, const Vector3& scale, float seconds);
  // An interface element within its parent, see RectTransform::AnchoredPosition.
  static Tween MoveAnchored(Ref<RectTransform> element, Vector2 position, float seconds);
  static Tween MoveAnchoredX(Ref<RectTransform> element, float x, float seconds);
  static Tween MoveAnchoredY(Ref<RectTransform> element, float y, float seconds);
  // Opacity, 0..1, of a picture or label alone, or of all below a group.
  static Tween Fade(Ref<Graphic> graphic, float alpha, float seconds);
  static Tween Fade(Ref<CanvasGroup> group, float alpha, float seconds);
  // A member of the owner: Tween::Number(camera, camera->FieldOfView, 30, 0.5f).
  static Tween Number(Ref<Tracked> owner, float& number, float to, float seconds);
  // Anything else; it ends with its owner.
  static Tween Value(Ref<Tracked> owner, float from, float to, float seconds,
                     std::function<void(float)> set);

  Tween& Ease(Easing easing);
  Tween& Delay(float seconds);
  // By the given value, not to it.
  Tween& Relative();
  // The other way: starts at the given value, which it takes at once, and ends at the present one.
  // Call it last.
  Tween& Reversed();
  // Not called when the tween is stopped or its target gone.
  Tween& OnDone(std::function<void()> call);
  // The other one, with its own delay, follows when this one is done, and is dropped when this one
  // is. Gives the other, so that calls add up to a sequence.
  Tween Then(Tween next);

  bool IsDone() const;
  // Leaves the value where it is.
  void Stop();
  // Everything that moves this object or component, and an object's components too.
  static void StopAll(Ref<Tracked> target);

  // For co_await.
  const Tween* operator->() const { return this; }

 private:
  friend class TweenRunner;

  uint32_t m_Index = 0;
  uint32_t m_Serial = 0;
};

}  // namespace engine

/*
 * Turns one finger into movement directions. ClaimTouch, a handler of TouchesRead, picks a finger
 * if none is held and takes it from the input. OnUpdate then finds it by its id, moves the ring
 * and the handle, and reports a direction. When the finger is gone, Pause puts the stick back and
 * reports zero.
 */
#include "ui/widgets/buttons/JoyStickButton.h"

#include <algorithm>
#include <vector>

#include "engine/core/Object.h"
#include "engine/math/Mathf.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectTransform.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "ui/widgets/Approach.h"

namespace ui {

using engine::RectOf;
using engine::Vector2;

using engine::Touch;
using engine::TouchPhase;

REGISTER_CLASS(JoyStickButton, "Zarn.Vorn.Widget.JoyStickButton");

namespace {

const std::vector<Touch>& Touches() {
  return engine::Input::Current().Touches();
}

// Small screens that are always visible are no windows. The player may move the stick to them.
bool IsInWindow(const engine::Object& object) {
  const auto screen = object.GetComponentInParent<framework::ZarnBaseDialog>();
  return screen && screen->DialogSort() != framework::ZarnDialogSort::Low;
}

}  // namespace

void JoyStickButton::OnCreate() {
  m_AncheredPosition = background->AnchoredPosition();
  m_CanvasGroup = GetObject().GetComponent<engine::CanvasGroup>();
}

void JoyStickButton::SetJoystickPosition(Vector2 position) {
  m_AncheredPosition = position;
  background->SetAnchoredPosition(position);
  handle->SetAnchoredPosition(position);
}

void JoyStickButton::Pause() {
  // m_TouchId is kept, so that the same finger can go on after Resume().
  m_IsPaused = true;
  IsPressed = false;
  SetJoystickPosition(m_AncheredPosition);
  onNavigateCallback(Vector2::Zero);
}

void JoyStickButton::OnEnable() {
  // Lets the next ClaimTouch accept a finger that is already down.
  m_IsJustEnabled = true;
  engine::Input::Current().TouchesRead.Add(this, &JoyStickButton::ClaimTouch);
  Resume();
}

void JoyStickButton::OnDisable() {
  engine::Input::Current().TouchesRead.Remove(this, &JoyStickButton::ClaimTouch);
}

void JoyStickButton::OnUpdate() {
  Fade();
  if (m_TouchId) FollowTouch();
}

void JoyStickButton::Fade() {
  if (m_CanvasGroup) Approach(m_CanvasGroup->Alpha, IsPressed ? MaxAlpha : MinAlpha, AlphaSpeed);
}

void JoyStickButton::ClaimTouch() {
  // Cleared before the early return, so the exception holds for one read only, even if a finger is
  // already held.
  const bool isJustEnabled = std::exchange(m_IsJustEnabled, false);
  if (m_TouchId) return;
  const auto touch = std::ranges::find_if(
      Touches(), [&](const Touch& each) { return MayClaim(each, isJustEnabled); });
  if (touch == Touches().end()) return;
  m_TouchId = touch->FingerId;
  engine::Input::Current().TakeFinger(*m_TouchId);
  // Only an adaptive stick jumps to a new touch. For a finger that was already resting, the centre
  // is the place at rest, so its offset counts at once.
  m_JoystickPosition = IsAdaptive() && touch->Phase == TouchPhase::Began ? ToUnits(touch->Position)
                                                                         : m_AncheredPosition;
  Resume();
}

bool JoyStickButton::MayClaim(const Touch& touch, bool isJustEnabled) const {
  const bool isNew = touch.Phase == TouchPhase::Began;
  if (!IsOnLeftHalf(touch.Position) || !(isNew || isJustEnabled)) return false;
  const engine::Ref<engine::Object> hit = engine::Pointers::Current().FindScreenHit(touch.Position);
  // What covers the whole screen is meant for no place on it.
  const bool isFree =
      !hit || hit->IsBelow(GetObject()) || RectOf(*hit).Width() >= RectOf(GetObject()).Width();
  // In the ring, something that covers the stick blocks it only if it belongs to a window.
  // Elsewhere the touch must be free and new, and the stick adaptive. IsInWindow never gets a null
  // hit, because that makes isFree true.
  return IsInRing(touch.Position) ? isFree || !IsInWindow(*hit) : isFree && isNew && IsAdaptive();
}

void JoyStickButton::FollowTouch() {
  const auto touch = std::ranges::find(Touches(), *m_TouchId, &Touch::FingerId);
  // While the joystick was switched off, the system may have given its finger's id to the other
  // thumb.
  const bool isGone = touch == Touches().end() || HasEnded(touch->Phase) ||
                      (!IsPressed && !IsOnLeftHalf(touch->Position));
  if (isGone) {
    m_TouchId.reset();
    return Pause();
  }
  // Comes after the search, so that a finger lifted during a pause is still let go.
  if (m_IsPaused) return;
  // From now on the finger may cross to the right half, because the side is checked only while
  // this is false.
  IsPressed = true;
  background->SetAnchoredPosition(m_JoystickPosition);
  HandleDrag(ToUnits(touch->Position));
}

void JoyStickButton::HandleDrag(Vector2 point) {
  const Vector2 offset = point - m_JoystickPosition;
  // With a ring 200 wide, a handleLimit of 0.5 and an offset of (150, 0), the travel is (100, 0)
  // and the handle stands 50 from the centre. The direction comes from the full offset.
  Vector2 travel = engine::MoveTowards(Vector2::Zero, offset, background->Width() / 2);
  if (joystickMode == JoystickMode::Horizontal) travel.y = 0;
  if (joystickMode == JoystickMode::Vertical) travel.x = 0;
  handle->SetAnchoredPosition(m_JoystickPosition + travel * handleLimit);
  // Nearer to the centre nothing is sent, not even zero.
  if (offset.Length() >= m_MinimumMagnitude) onNavigateCallback(LockAxis(offset));
}

Vector2 JoyStickButton::LockAxis(Vector2 direction) const {
  // With x as the first argument of Atan2, angle 0 points up and grows clockwise, which fits sine
  // for x and cosine for y. With 16 axes a step is 22.5 degrees: 30 degrees are 1.33 steps,
  // rounded to 1, which gives about (0.38, 0.92). m_AxisCount must be above zero.
  const float step = 2 * engine::Pi / float(m_AxisCount);
  const float angle =
      step * float(engine::RoundHalfEven(engine::Atan2(direction.x, direction.y) / step));
  return {engine::Sin(angle), engine::Cos(angle)};
}

bool JoyStickButton::IsAdaptive() const {
  const framework::VornSettingLocalCache* settings = framework::Settings();
  // Without settings, the stick stays locked unless it is forced.
  return ForceUnlockDpad || (settings != nullptr && !settings->Data.LockDpadPosition);
}

bool JoyStickButton::IsInRing(Vector2 screenPoint) const {
  // Measured from the place at rest, not from where an adaptive stick stands now.
  return Distance(ToUnits(screenPoint), m_AncheredPosition) < background->Width() / 2;
}

bool JoyStickButton::IsOnLeftHalf(Vector2 screenPoint) const {
  return ToUnits(screenPoint).x < RectOf(GetObject()).Width() / 2;
}

Vector2 JoyStickButton::ToUnits(Vector2 screenPoint) const {
  Vector2 point;
  RectOf(GetObject()).ScreenToLocal(screenPoint, point);
  return point;
}

}  // namespace ui

/*
 * Turns pressed keys into touches that run through Input like those of a real finger. At each
 * KeysRead event, KeyboardFinger either cancels its touch, because text is being typed, or lets
 * ReadKeys of the subclass choose between PutDown, MoveTo and Lift. A nonzero m_FingerId marks a
 * running touch. The hints listen to the same event and stay hidden until a shared flag records a
 * key press outside a text.
 */
#include "engine/ui/KeyFinger.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/device/Device.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectTransform.h"

namespace engine {

REGISTER_CLASS(KeyFinger, "Engine.KeyFinger");
REGISTER_CLASS(KeyStick, "Engine.KeyStick");
REGISTER_CLASS(KeyHint, "Engine.KeyHint");

namespace {

// Ids far above those of real fingers. They are reused in turn, long after their last touch.
struct FingerIds {
  static constexpr int First = 1000;
  static constexpr int Count = 64;
  int Next = 0;

  int Take() {
    const std::vector<Touch>& touches = Input::Current().Touches();
    int id = 0;
    // The ids run from 1000 to 1063 and then start again; one that a present touch still has is
    // skipped.
    do {
      id = First + Next;
      Next = (Next + 1) % Count;
    } while (std::ranges::count(touches, id, &Touch::FingerId) > 0);
    return id;
  }
};

// Whether the player has pressed a key for something else than a text.
struct KeyboardUse {
  bool HasBegun = false;
};

bool IsAnyDown(const Input& input, const std::vector<Key>& keys) {
  return std::ranges::any_of(keys, [&](Key key) { return input.IsDown(key); });
}

}  // namespace

void KeyboardFinger::OnEnable() {
  Input::Current().KeysRead.Add(this, &KeyboardFinger::OnKeysRead);
}

void KeyboardFinger::OnDisable() {
  Input::Current().KeysRead.Remove(this, &KeyboardFinger::OnKeysRead);
  Lift(TouchPhase::Cancelled);
}

void KeyboardFinger::OnFocus(bool hasFocus) {
  if (!hasFocus) Lift(TouchPhase::Cancelled);
}

void KeyboardFinger::OnKeysRead() {
  if (InputField::IsAnyEditing()) {
    Lift(TouchPhase::Cancelled);
  } else {
    ReadKeys(Input::Current());
  }
}

void KeyboardFinger::PutDown() {
  const Vector3 middle = [&] {
    const Vector2 local = RectOf(GetObject()).GetRect().Center();
    return GetObject().ToWorld({local.x, local.y, 0});
  }();
  m_Start = m_Position = {middle.x, middle.y};
  const Ref<Object> hit = Pointers::Current().FindHit(m_Start);
  // If something else is hit, the id stays 0 and MoveTo and Lift do nothing. KeyStick then tries
  // again at each reading while its keys are held, KeyFinger only at the next press.
  if (!hit || !hit->IsBelow(GetObject())) return;
  m_FingerId = Local<FingerIds>().Take();
  Input::Current().FeedTouch(m_FingerId, TouchPhase::Began, m_Start);
}

void KeyboardFinger::MoveTo(Vector2 offset) {
  if (!IsDown() || m_Position == m_Start + offset) return;
  m_Position = m_Start + offset;
  Input::Current().FeedTouch(m_FingerId, TouchPhase::Moved, m_Position);
}

void KeyboardFinger::Lift(TouchPhase phase) {
  // The id is cleared before FeedTouch runs, so a second Lift feeds nothing.
  if (IsDown()) Input::Current().FeedTouch(std::exchange(m_FingerId, 0), phase, m_Position);
}

void KeyFinger::ReadKeys(const Input& input) {
  // Without IsHeld a touch lasts from one reading to the next. Lifting comes first, so that a new
  // press can start another touch in the same reading.
  if (!IsHeld || !IsAnyDown(input, Keys)) Lift();
  const auto wentDown = [&](Key key) { return input.WentDown(key); };
  if (!IsDown() && std::ranges::any_of(Keys, wentDown)) PutDown();
}

void KeyStick::ReadKeys(const Input& input) {
  const Vector2 direction{float(IsAnyDown(input, Right) - IsAnyDown(input, Left)),
                          float(IsAnyDown(input, Up) - IsAnyDown(input, Down))};
  // Opposite keys cancel out, so A with D lifts the finger as if no key were down.
  if (direction == Vector2::Zero) return Lift();
  if (!IsDown()) PutDown();
  const float width = RectOf(GetObject()).Width() * GetObject().LossyScale().x;
  // With a width of 200 pixels and a Reach of 0.45, D moves the finger 90 pixels; W and D together
  // move it about 64 along each axis.
  MoveTo(direction.Normalized() * width * Reach);
}

void KeyHint::OnStart() {
  if (!Local<KeyboardUse>().HasBegun) {
    GetObject().SetActive(false);
    Input::Current().KeysRead.Add(this, &KeyHint::OnKeysRead);
  }
  const Ref<Label> label = GetObject().GetComponentInChildren<Label>();
  if (!label) return;
  std::string names;
  for (const std::string_view name : Split(label->Text, " ")) {
    const bool isLetter = name.size() == 1 && name[0] >= 'A' && name[0] <= 'Z';
    names += names.empty() ? "" : " ";
    // Only single capital letters are replaced: in "W Space" the second name stays as it is.
    names += isLetter ? Device::KeyCap(name[0]) : std::string(name);
  }
  label->Text = names;
}

void KeyHint::OnKeysRead() {
  bool& hasBegun = Local<KeyboardUse>().HasBegun;
  if (Input::Current().WentAnyKeyDown() && !InputField::IsAnyEditing()) hasBegun = true;
  if (!hasBegun) return;
  Input::Current().KeysRead.Remove(this, &KeyHint::OnKeysRead);
  GetObject().SetActive(true);
}

}  // namespace engine

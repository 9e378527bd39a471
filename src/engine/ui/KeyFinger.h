#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/input/Input.h"
#include "engine/reflect/Fields.h"

namespace engine {

// Lets the keyboard touch the element with this component. The game receives normal touches. An
// element that is covered is not touched, and none is while the player types text.
class KeyboardFinger : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
  void OnFocus(bool hasFocus) override;

 protected:
  virtual void ReadKeys(const Input& input) = 0;

  bool IsDown() const { return m_FingerId != 0; }
  // Touches the middle of the element, unless something else is in front of it.
  void PutDown();
  // The offset in pixels from the start of the touch.
  void MoveTo(Vector2 offset);
  void Lift(TouchPhase phase = TouchPhase::Ended);

 private:
  void OnKeysRead();

  int m_FingerId = 0;  // 0 while nothing is touched
  Vector2 m_Start;
  Vector2 m_Position;
};

// Taps its element when one of the keys is pressed: <KeyFinger Keys="Q"/>.
class KeyFinger : public KeyboardFinger {
 public:
  std::vector<Key> Keys;
  bool IsHeld = false;  // touches the element as long as the key is pressed
  FIELDS(Keys)

 protected:
  void ReadKeys(const Input& input) override;
};

// Drags from the middle of its element in the direction of the pressed keys.
class KeyStick : public KeyboardFinger {
 public:
  std::vector<Key> Up{Key::W, Key::Up};
  std::vector<Key> Down{Key::S, Key::Down};
  std::vector<Key> Left{Key::A, Key::Left};
  std::vector<Key> Right{Key::D, Key::Right};
  float Reach = 0.45f;  // share of the element's width
  FIELDS(Up, Down, Left, Right, Reach)

 protected:
  void ReadKeys(const Input& input) override;
};

// Shows the name of a key next to its control, as soon as the player has used the keyboard. The
// label contains the letters of an American keyboard, and others get those that their keys have in
// the same places.
class KeyHint : public Component {
 public:
  void OnStart() override;

 private:
  void OnKeysRead();
};

}  // namespace engine

#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/input/Input.h"
#include "engine/reflect/Fields.h"

namespace engine {

// A finger that the keyboard puts on the element that has this component. The game sees nothing but
// its touches. It stays off an element that is covered, and off all while a text is being edited.
class KeyboardFinger : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
  void OnFocus(bool hasFocus) override;

 protected:
  virtual void ReadKeys(const Input& input) = 0;

  bool IsDown() const { return m_FingerId != 0; }
  // In the middle of the element; nothing happens where something else lies in front.
  void PutDown();
  // In pixels from where it came down.
  void MoveTo(Vector2 offset);
  void Lift(TouchPhase phase = TouchPhase::Ended);

 private:
  void OnKeysRead();

  int m_FingerId = 0;  // 0 while it is up
  Vector2 m_Start;
  Vector2 m_Position;
};

// Holds its element while one of the keys is held: <KeyFinger Keys="Q"/>.
class KeyFinger : public KeyboardFinger {
 public:
  std::vector<Key> Keys;
  FIELDS(Keys)

 protected:
  void ReadKeys(const Input& input) override;
};

// Drags from the middle of its element in the direction of the held keys.
class KeyStick : public KeyboardFinger {
 public:
  std::vector<Key> Up{Key::W, Key::Up};
  std::vector<Key> Down{Key::S, Key::Down};
  std::vector<Key> Left{Key::A, Key::Left};
  std::vector<Key> Right{Key::D, Key::Right};
  float Reach = 0.45f;  // A share of the element's width.
  FIELDS(Up, Down, Left, Right, Reach)

 protected:
  void ReadKeys(const Input& input) override;
};

// Shows its object only where there is a keyboard: the name of a key beside its control.
class KeyHint : public Component {
 public:
  void OnStart() override;
};

}  // namespace engine

#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Enum.h"

namespace engine {

ENUM(TouchPhase, uint8_t, Began, Moved, Stationary, Ended, Cancelled);
constexpr bool HasEnded(TouchPhase phase) {
  return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled;
}

// A finger on the screen. The mouse with its first button pressed counts as finger 0.
struct Touch {
  int FingerId = 0;
  TouchPhase Phase = TouchPhase::Began;
  Vector2 Position;      // pixels from the lower left
  Vector2 Delta;         // since the last frame
  double Time = 0;       // when the finger was there, like Time::UnscaledNow
  bool IsTaken = false;  // it holds the stick, so it touches nothing in the world
};

ENUM(Key, uint8_t, None, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y,
     Z, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Space,
     Enter, Escape, Backspace, Delete, Tab, Left, Right, Up, Down, Home, End, Shift, Control, Back,
     BackQuote, Count);

// The player's input, collected at the start of each frame. The window adds it, and so can a test.
class Input {
 public:
  static Input& Current();

  // The fingers on the screen, in the order in which they have touched it. A finger that is lifted
  // is still listed in that frame.
  const std::vector<Touch>& Touches() const { return m_Touches; }
  // The position of the mouse, even if nothing is pressed.
  Vector2 PointerPosition() const { return m_Pointer; }
  bool PointerWentDown() const;
  bool IsDown(Key key) const { return m_Held[int(key)]; }
  bool WentDown(Key key) const { return m_Pressed[int(key)]; }
  bool WentAnyKeyDown() const;  // except the back key, which every phone has
  // Hides a key press from the code that runs later in this frame.
  void UseUp(Key key) { m_Pressed[int(key)] = false; }
  // The text typed since the last frame, as UTF-8. It contains the presses of the backspace key,
  // because a phone's keyboard corrects a word with several of them and new text at once.
  const std::string& Typed() const { return m_Typed; }
  static constexpr char Backspace = '\b';
  float WheelSteps() const { return m_Wheel; }  // up is positive

  bool IsMultiTouch = true;  // otherwise only the first finger counts

  // Raised in each frame after the keys and before the touches. Touches that its handlers add take
  // effect in the same frame.
  Event<> KeysRead;
  // Raised after the touches, before anybody else sees them. Handlers may take fingers.
  Event<> TouchesRead;
  void TakeFinger(int fingerId);

  // Cancels all touches and releases all keys, for example when the window loses the focus.
  void ReleaseAll();

  // These add input, which takes effect in the next frame.
  void FeedTouch(int fingerId, TouchPhase phase, const Vector2& position, double secondsAgo = 0);
  void FeedPointer(const Vector2& position);
  void FeedKey(Key key, bool isDown);
  void FeedText(std::string text);
  void FeedWheel(float steps);

  Input();

 private:
  void BeginFrame();
  // False if the event must wait for the next frame.
  bool Take(const Touch& report);

  std::vector<Touch> m_Touches;
  Vector2 m_Pointer;
  bool m_Held[int(Key::Count)] = {};
  bool m_Pressed[int(Key::Count)] = {};
  std::string m_Typed;
  float m_Wheel = 0;
  std::vector<Touch> m_ReportedTouches;
  std::vector<std::pair<Key, bool>> m_ReportedKeys;
  std::string m_ReportedText;
  float m_ReportedWheel = 0;
  Vector2 m_ReportedPointer;
};

}  // namespace engine

/*
 * Translates SDL's mouse, touch, keyboard and text events into calls to Input, with positions in
 * pixels counted from the lower left corner. The mouse acts as touch 0 while its left button is
 * down, and fingers get numbers from 1. m_Fingers and m_Pressed carry state from one event to the
 * next, so that a finger keeps its number and a key its meaning until release.
 */
#include "engine/device/WindowInput.h"

#include <SDL.h>

#include <algorithm>

#include "engine/input/Input.h"

namespace engine {
namespace {

// Take uses scancodes as indices into m_Pressed.
static_assert(SDL_NUM_SCANCODES <= 512);

Key ToKey(SDL_Scancode code) {
  if (code >= SDL_SCANCODE_A && code <= SDL_SCANCODE_Z) {
    // Needs the letters of Key in one unbroken run from A: SDL_SCANCODE_C gives Key::A + 2.
    return Key(int(Key::A) + code - SDL_SCANCODE_A);
  }
  // SDL places 0 after 9, so 0 is outside this range and has its own case.
  if (code >= SDL_SCANCODE_1 && code <= SDL_SCANCODE_9) {
    return Key(int(Key::Digit1) + code - SDL_SCANCODE_1);
  }
  switch (code) {
    case SDL_SCANCODE_0:
      return Key::Digit0;
    case SDL_SCANCODE_SPACE:
      return Key::Space;
    case SDL_SCANCODE_RETURN:
    case SDL_SCANCODE_KP_ENTER:
      return Key::Enter;
    case SDL_SCANCODE_ESCAPE:
      return Key::Escape;
    case SDL_SCANCODE_BACKSPACE:
      return Key::Backspace;
    case SDL_SCANCODE_DELETE:
      return Key::Delete;
    case SDL_SCANCODE_TAB:
      return Key::Tab;
    case SDL_SCANCODE_LEFT:
      return Key::Left;
    case SDL_SCANCODE_RIGHT:
      return Key::Right;
    case SDL_SCANCODE_UP:
      return Key::Up;
    case SDL_SCANCODE_DOWN:
      return Key::Down;
    case SDL_SCANCODE_HOME:
      return Key::Home;
    case SDL_SCANCODE_GRAVE:
      return Key::BackQuote;
    case SDL_SCANCODE_END:
      return Key::End;
    case SDL_SCANCODE_LSHIFT:
    case SDL_SCANCODE_RSHIFT:
      return Key::Shift;
    case SDL_SCANCODE_LCTRL:
    case SDL_SCANCODE_RCTRL:
      return Key::Control;
    case SDL_SCANCODE_AC_BACK:
      return Key::Back;
    default:
      return Key::None;
  }
}

}  // namespace

// Stores the system's id plus 1, so that 0 can mark a free place even if an id is 0. Fingers 7 and
// 9 get numbers 1 and 2; when 7 is lifted, the next new finger gets 1 again.
int WindowInput::FingerNumber(int64_t systemId) {
  auto place = std::find(m_Fingers.begin(), m_Fingers.end(), systemId + 1);
  if (place == m_Fingers.end()) place = std::find(m_Fingers.begin(), m_Fingers.end(), 0);
  if (place == m_Fingers.end()) place = m_Fingers.insert(place, 0);
  *place = systemId + 1;
  return int(place - m_Fingers.begin()) + 1;  // 0 is the mouse
}

void WindowInput::Take(const SDL_Event& event, const Vector2& points, const Vector2& pixels) {
  Input& input = Input::Current();
  // SDL's times are in milliseconds: 1520 - 1500 gives 0.02 seconds.
  const double secondsAgo = (SDL_GetTicks() - event.common.timestamp) / 1000.0;
  const auto mouse = [&](int x, int y) {
    // In a window of 800x600 points and 1600x1200 pixels, (200, 150) becomes (0.25, 0.75) and then
    // (400, 900).
    const Vector2 part{float(x) / points.x, 1 - float(y) / points.y};
    input.FeedPointer(Scale(part, pixels));
    return Scale(part, pixels);
  };
  const auto finger = [&](TouchPhase phase) {
    const int number = FingerNumber(event.tfinger.fingerId);
    // SDL already gives finger positions as parts of the window, so only y is turned over.
    input.FeedTouch(number, phase, Scale({event.tfinger.x, 1 - event.tfinger.y}, pixels),
                    secondsAgo);
    if (HasEnded(phase)) m_Fingers[std::size_t(number - 1)] = 0;
  };
  switch (event.type) {
    case SDL_MOUSEMOTION: {
      const Vector2 position = mouse(event.motion.x, event.motion.y);
      if (event.motion.state & SDL_BUTTON_LMASK) {
        input.FeedTouch(0, TouchPhase::Moved, position, secondsAgo);
      }
      break;
    }
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_LEFT) {
        const bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
        input.FeedTouch(0, isDown ? TouchPhase::Began : TouchPhase::Ended,
                        mouse(event.button.x, event.button.y), secondsAgo);
      }
      break;
    case SDL_MOUSEWHEEL:
      input.FeedWheel(event.wheel.preciseY);
      break;
    case SDL_FINGERDOWN:
      finger(TouchPhase::Began);
      break;
    case SDL_FINGERMOTION:
      finger(TouchPhase::Moved);
      break;
    case SDL_FINGERUP:
      finger(TouchPhase::Ended);
      break;
    case SDL_KEYDOWN:
    case SDL_KEYUP: {
      // Keys count by their place on the keyboard, but shortcuts such as Ctrl+A by their letter.
      const SDL_Keysym& key = event.key.keysym;
      const bool isDown = event.type == SDL_KEYDOWN;
      // On a French keyboard the key marked A sits where Q is on an American one: with Ctrl it
      // gives Key::A, otherwise Key::Q.
      const bool isShortcut = (key.mod & KMOD_CTRL) != 0 && key.sym >= SDLK_a && key.sym <= SDLK_z;
      // The release must report the same key as the press, even if Ctrl was let go first.
      Key& pressed = m_Pressed[key.scancode];
      // A key that is held stays what it was, even if Ctrl is pressed meanwhile.
      if (isDown && event.key.repeat == 0)
        pressed = isShortcut ? Key(int(Key::A) + key.sym - SDLK_a) : ToKey(key.scancode);
      input.FeedKey(pressed, isDown);
      break;
    }
    case SDL_TEXTINPUT:
      input.FeedText(event.text.text);
      break;
  }
}

}  // namespace engine

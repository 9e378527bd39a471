/*
 * Feeds made-up SDL events to a window and checks what input makes of them, then how text fields
 * and a hidden window behave. Events are pushed to SDL's queue, and the next Step picks them up
 * and makes them visible through Input in that same frame. All cases need an application that is
 * not headless, since they depend on a real window.
 */
#include "engine/device/Window.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <chrono>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/ui/InputField.h"

namespace engine {
namespace {

TEST(WindowTest, MouseFingersAndKeysReachInputInTheSameFrame) {
  Application application({.IsHeadless = false, .WindowWidth = 200, .WindowHeight = 100});
  Application::Scope scope(application);
  SDL_Event events[4] = {};
  events[0].button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 50, .y = 20};
  events[1].tfinger = {.type = SDL_FINGERDOWN, .fingerId = 77, .x = 0.5f, .y = 0.75f};
  events[2].key.type = SDL_KEYDOWN;
  events[2].key.keysym.scancode = SDL_SCANCODE_W;
  events[3].text = {.type = SDL_TEXTINPUT, .text = "w"};
  for (SDL_Event& event : events) SDL_PushEvent(&event);
  application.Step(0.02);

  const Input& input = Input::Current();
  ASSERT_EQ(input.Touches().size(), 2u);
  EXPECT_EQ(input.Touches()[0].FingerId, 0);
  // SDL counts y from the top and input from the bottom, so 20 becomes 100 - 20 = 80. Fingers come
  // as fractions of the window: 0.5 * 200 = 100 across and 100 - 0.75 * 100 = 25 up.
  EXPECT_EQ(input.Touches()[0].Position, Vector2(50, 80));
  // SDL's own number 77 is replaced by a small one; the mouse has 0.
  EXPECT_EQ(input.Touches()[1].FingerId, 1);
  EXPECT_EQ(input.Touches()[1].Position, Vector2(100, 25));
  EXPECT_TRUE(input.WentDown(Key::W));
  EXPECT_EQ(input.Typed(), "w");

  events[0].type = SDL_QUIT;
  SDL_PushEvent(&events[0]);
  application.Step(0.02);
  EXPECT_TRUE(application.IsQuitting());
}

TEST(WindowTest, KeysCountByTheirPlaceAndShortcutsByTheirLetter) {
  Application application({.IsHeadless = false, .WindowWidth = 200, .WindowHeight = 100});
  Application::Scope scope(application);
  // The key next to Tab on a French keyboard.
  SDL_Event event = {};
  // Sends a key that sits where Q is but carries the letter A, then runs one frame.
  const auto press = [&](uint16_t modifiers, bool isDown, bool isRepeated = false) {
    event.key = {.type = uint32_t(isDown ? SDL_KEYDOWN : SDL_KEYUP),
                 .repeat = isRepeated,
                 .keysym = {SDL_SCANCODE_Q, SDLK_a, modifiers, 0}};
    SDL_PushEvent(&event);
    application.Step(0.02);
  };
  const Input& input = Input::Current();
  press(0, true);
  EXPECT_TRUE(input.IsDown(Key::Q) && !input.IsDown(Key::A));
  press(0, false);
  press(KMOD_LCTRL, true);
  EXPECT_TRUE(input.IsDown(Key::A) && !input.IsDown(Key::Q));
  // The release must lift the key that was recorded on pressing, which is A, although without Ctrl
  // this event alone would mean Q.
  press(0, false);  // Ctrl was released first
  EXPECT_FALSE(input.IsDown(Key::A));

  press(0, true);
  // A repeat with Ctrl now held must not turn the pressed Q into an A.
  press(KMOD_LCTRL, true, true);
  EXPECT_TRUE(input.IsDown(Key::Q) && !input.IsDown(Key::A));
  press(KMOD_LCTRL, false);
  EXPECT_FALSE(input.IsDown(Key::Q));
}

TEST(WindowTest, TypingGoesOnFromOneFieldToTheNext) {
  Application application({.IsHeadless = false, .WindowWidth = 200, .WindowHeight = 100});
  Application::Scope scope(application);
  InputField& name = *Object::Create("Name")->AddComponent<InputField>();
  InputField& password = *Object::Create("Password")->AddComponent<InputField>();
  name.BeginEdit();
  // Editing moves on while the first field is still active; text input must stay on until the
  // second field ends.
  password.BeginEdit();
  EXPECT_TRUE(SDL_IsTextInputActive());
  password.EndEdit();
  EXPECT_FALSE(SDL_IsTextInputActive());
}

TEST(WindowTest, AHiddenWindowIsNotDrawnAndTheGameGoesOnSlowly) {
  Application application({.IsHeadless = false, .WindowWidth = 20, .WindowHeight = 10});
  Application::Scope scope(application);
  const Ref<Camera> camera = Object::Create("Camera")->AddComponent<Camera>();
  camera->Background = CameraBackground::Color;
  const auto show = [&](const Color& color) {
    camera->BackgroundColor = color;
    application.Step(0.02);
    // The first byte is the red part of the first pixel: 255 for red, 0 for black.
    return Graphics::Current().ReadFrame()->Pixels()[0];
  };
  EXPECT_EQ(show(Color::Red), 255);
  SDL_HideWindow(SDL_GL_GetCurrentWindow());
  EXPECT_EQ(show(Color::Black), 255) << "the last frame stays";

  int frames = 0;
  application.AddStep(Phase::Update, [&] {
    if (++frames == 4) application.Quit();
  });
  const auto start = std::chrono::steady_clock::now();
  application.Run();
  // Four updates must take at least 300 ms, so a hidden game runs at some 13 frames a second at
  // most.
  EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(300));

  SDL_ShowWindow(SDL_GL_GetCurrentWindow());
  EXPECT_EQ(show(Color::Black), 0);
}

}  // namespace
}  // namespace engine

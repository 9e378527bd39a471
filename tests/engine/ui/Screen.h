#pragma once

#include "engine/content/TemplateReader.h"
#include "engine/core/Application.h"
#include "engine/device/Window.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// An application with a canvas of 800 x 600 units, which are also pixels, and functions to touch
// it.
struct Screen {
  Application Game;
  Application::Scope Scope{Game};
  Ref<Object> Root = Object::Create("Canvas");

  Screen()
      : Game({.ContentFolders = {"tests/engine/ui/content", "content"},
              .WindowWidth = 800,
              .WindowHeight = 600}) {
    Root->AddComponent<Canvas>();
  }

  // Adds the elements of a template to the canvas.
  Object& Show(std::string_view xml) {
    return *Object::Copy(ReadObjects("test.xml", xml).at(0), Root);
  }
  Object& Find(std::string_view path) { return *Root->Find(path); }
  template <class T>
  T& Get(std::string_view path) {
    return *Find(path).GetComponent<T>();
  }

  void Touch(TouchPhase phase, Vector2 point, int finger = 0) {
    Input::Current().FeedTouch(finger, phase, point);
    Game.Step(0.02);
  }
  void Tap(Vector2 point) {
    Touch(TouchPhase::Began, point);
    Touch(TouchPhase::Ended, point);
  }
  // How far a finger moves before that is a drag, in pixels.
  static float Slack() {
    return Pointers::Current().DragMillimetres * Window::Current().PixelsPerMillimetre();
  }
  // Moves the finger in small steps.
  void Drag(Vector2 from, Vector2 to, int finger = 0) {
    Touch(TouchPhase::Began, from, finger);
    for (float t : {0.25f, 0.5f, 0.75f, 1.0f}) Touch(TouchPhase::Moved, Lerp(from, to, t), finger);
  }
};

}  // namespace engine

#pragma once

#include <string>
#include <string_view>

#include "engine/core/Object.h"

namespace engine {

class Image;
class Label;
class Polyline;
class RectTransform;

// What widgets are made of where a template does not give them parts of its own.

// A new element that covers its parent.
RectTransform& AddPart(Object& parent, std::string name);
Image& AddShape(Object& object, std::string shape);
Label& AddLabel(Object& parent, std::string name, std::string text);
// A small drawing in the middle of a square of this size: a tick, or an arrow that points down.
Polyline& AddTick(Object& parent, std::string name, float size);
Polyline& AddArrow(Object& parent, std::string name, float size);
// Whether anything is to be seen in the object or below it.
bool HasGraphic(const Object& object);

// Whether the back key has just been pressed, or Escape; nobody else hears of it then.
bool TakeBackKey();

}  // namespace engine

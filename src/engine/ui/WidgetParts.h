#pragma once

#include <string>
#include <string_view>

#include "engine/core/Object.h"

namespace engine {

class Image;
class Label;
class Polyline;
class RectTransform;

// The default parts of widgets, for templates that do not define their own.

// Adds an element that covers its parent.
RectTransform& AddPart(Object& parent, std::string name);
Image& AddShape(Object& object, std::string shape);
Label& AddLabel(Object& parent, std::string name, std::string text);
// Adds a small mark in the middle of a square of this size: a tick, or an arrow that points down.
Polyline& AddTick(Object& parent, std::string name, float size);
Polyline& AddArrow(Object& parent, std::string name, float size);
// The share of a bar that is shown, from 0 to 1. Bars grow by whole pixels, so that slow ones are
// not drawn again in every frame. The axis is 0 for the width and 1 for the height.
float InWholePixels(const RectTransform& bar, float share, int axis);
// Whether the object or one of its children has a graphic.
bool HasGraphic(const Object& object);

// Whether the back key or Escape was pressed in this frame. It then has no further effect.
bool TakeBackKey();

}  // namespace engine

#pragma once

#include <string>
#include <string_view>

#include "engine/core/Object.h"

namespace engine {

// Where an interface element stands, as templates write it:
//
//   <object name="Ok" anchor="bottom-right" size="200,80" at="-20,20">
//   <object name="List" anchor="stretch" margin="10,20,10,20">
//
// anchor: the place in the parent that it is held to, "top-left" ... "bottom-right", or "stretch",
//   "stretch-top", "stretch-left" ..., "stretch-x", "stretch-y", or the corners as four numbers.
//   The same corner or edge of the element is its pivot.
// size, width, height: in units; along a stretched side, how much more than the parent has.
// at: from the anchor to the pivot.
// margin: left, top, right, bottom, or one number for all: the distances from the parent's sides.
// pivot: 0,0 for the lower left to 1,1 for the upper right.
//
// Without any of these, an element below another one covers it.
struct RectText {
  std::string_view Anchor, Pivot, Size, Width, Height, At, Margin;

  bool IsEmpty() const;
};

// Changes what the text tells. What is wrong with it is returned, else an empty text.
std::string PlaceRect(Object& object, const RectText& text);

}  // namespace engine

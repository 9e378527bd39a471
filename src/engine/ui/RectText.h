#pragma once

#include <string>
#include <string_view>

#include "engine/core/Object.h"

namespace engine {

// The position of an interface element, as written in templates:
//   <object name="Ok" anchor="bottom-right" size="200,80" at="-20,20">
//   <object name="List" anchor="stretch" margin="10,20,10,20">
// anchor: the place in the parent that the element is attached to: "top-left" ... "bottom-right",
//   "stretch", "stretch-top", "stretch-left" ..., "stretch-x", "stretch-y", or two corners as four
//   numbers. The pivot is at the same corner or edge of the element.
// size, width, height: in units; on a stretched side, the difference to the size of the parent.
// at: the offset of the pivot from the anchor.
// margin: the distances from the parent's left, top, right and bottom side, or one number for all.
// pivot: from 0,0 for the lower left corner to 1,1 for the upper right corner.
// Without any of these, an element covers its parent.
struct RectText {
  std::string_view Anchor, Pivot, Size, Width, Height, At, Margin;

  bool IsEmpty() const;
};

// Applies the attributes that are given. Returns the error, or an empty text.
std::string PlaceRect(Object& object, const RectText& text);

}  // namespace engine

#pragma once

#include <string>
#include <string_view>

#include "engine/core/Object.h"

namespace engine {

class Image;
class Label;
class RectTransform;

// What widgets are made of where a template does not give them parts of its own.

// A new element that covers its parent.
RectTransform& AddPart(Object& parent, std::string name);
Image& AddShape(Object& object, std::string shape);
Label& AddLabel(Object& parent, std::string name, std::string text);
// Whether anything is to be seen in the object or below it.
bool HasGraphic(const Object& object);

}  // namespace engine

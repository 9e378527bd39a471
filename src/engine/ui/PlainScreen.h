#pragma once

#include <string_view>

#include "engine/core/Object.h"

namespace engine {

class Class;

// A template for a screen that nobody has designed yet: a small titled window with an element for
// every listed member, bound to it, and a button for every operation. It can be dragged away, and
// leaves the rest of the display free.
Ref<Object> BuildPlainScreen(const Class& screen);

// The same for the component class that the last part of a template's path names; none where there
// is no such class.
Ref<Object> BuildPlainScreen(std::string_view path);

}  // namespace engine

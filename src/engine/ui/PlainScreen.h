#pragma once

#include "engine/core/Object.h"

namespace engine {

class Class;

// A template for a screen that nobody has designed yet: a small titled window with an element for
// every listed member, bound to it, and a button for every operation. It can be dragged away, and
// leaves the rest of the display free. Templates that have no file get one, if the last part of
// their path names a component class.
Ref<Object> BuildPlainScreen(const Class& screen);

}  // namespace engine

#pragma once

#include "engine/core/Object.h"

namespace engine {

class Class;

// Creates a template for a screen that has no design yet: a small window with an element for every
// listed member and a button for every operation. The player can drag it, and use the rest of the
// screen. It is used for templates without a file if the last part of the path is the name of a
// component class.
Ref<Object> BuildPlainScreen(const Class& screen);

}  // namespace engine

#pragma once

#include <string>

#include "engine/core/Routine.h"

namespace ui {

// Shares a picture of the display, and tells the player where it is. The description is for the
// analytics.
engine::Routine SharePicture(std::string description);

}  // namespace ui

#pragma once

#include <string>
#include <string_view>

#include "engine/text/DateTime.h"

namespace ui {

// For example "14 November 2023", with the month in the player's language. The pattern of the year
// is "yy" or "yyyy".
std::string DateText(const engine::DateTime& date, std::string_view yearPattern);

}  // namespace ui

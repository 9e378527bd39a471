#pragma once

#include <string>

namespace engine {

// Offers the last finished frame to other programs, with a text. A desktop has no such thing: there
// the picture is saved as the file with the ending ".png".
bool ShareScreenshot(const std::string& file, const std::string& message,
                     const std::string& subject);

}  // namespace engine

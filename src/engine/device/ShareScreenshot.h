#pragma once

#include <string>

namespace engine {

// Shares the last finished frame with other programs, together with a text. A desktop cannot share,
// and saves the picture as this file with the extension ".png".
bool ShareScreenshot(const std::string& file, const std::string& message,
                     const std::string& subject);

}  // namespace engine

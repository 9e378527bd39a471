/*
 * Saves a picture through SaveFrame and logs its name; success means that it was saved, not that
 * anyone received it.
 */
#include "engine/device/ShareScreenshot.h"

#include "engine/core/Log.h"
#include "engine/graphics/Graphics.h"

namespace engine {

bool ShareScreenshot(const std::string& file, const std::string& message,
                     const std::string& subject) {
  const std::string picture = file + ".png";
  if (!SaveFrame(picture)) return false;
  LogMessage("saved the picture to share as " + picture);
  return true;
}

}  // namespace engine

#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"

namespace engine {
class Image;
}

namespace ui {

// Shows the picture of an achievement's topic, or of a page of a story. One that arrives after a
// later request is dropped, and without one the image is hidden.
class TopicPicture : public engine::Tracked {
 public:
  void Load(engine::Ref<engine::Image> image, const std::string& assetPath);

 private:
  uint32_t m_Ticket = 0;
};

}  // namespace ui

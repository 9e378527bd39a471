#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"

namespace engine {
class Image;
}

namespace ui {

// Loads and shows the picture of an achievement's topic, or of a page of a story. Only the last
// request counts. If there is no picture, the image is hidden.
class TopicPicture : public engine::Tracked {
 public:
  void Load(engine::Ref<engine::Image> image, const std::string& assetPath);

 private:
  uint32_t m_Ticket = 0;
};

}  // namespace ui

#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"

namespace engine {
class Image;
}

namespace ui {

// Loads item icons for a cell that is filled more than once. An icon that arrives after a later
// request is dropped.
class LatestIcon : public engine::Tracked {
 public:
  // The image is hidden until its icon is there. A missing icon shows as the error icon.
  void Load(engine::Ref<engine::Image> image, const std::string& assetPath);
  void Cancel() { ++m_Ticket; }

 private:
  uint32_t m_Ticket = 0;
};

}  // namespace ui

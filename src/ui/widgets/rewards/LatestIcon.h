#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace ui {

// Loads the icons of items for a reusable cell. Only the last request counts.
class LatestIcon : public engine::Tracked {
 public:
  // The image is hidden until its icon is loaded. If the icon is missing, the error icon is shown.
  void Load(engine::Ref<engine::Image> image, const std::string& assetPath);
  void Cancel() { ++m_Ticket; }
  // Returns a callback for another picture of the same item, such as its frame.
  std::function<void(engine::Shared<engine::Sprite>)> Filling(engine::Ref<engine::Image> image);

 private:
  uint32_t m_Ticket = 0;
};

}  // namespace ui

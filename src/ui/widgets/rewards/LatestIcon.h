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

// Loads item icons for a cell that is filled more than once. An icon that arrives after a later
// request is dropped.
class LatestIcon : public engine::Tracked {
 public:
  // The image is hidden until its icon is there. A missing icon shows as the error icon.
  void Load(engine::Ref<engine::Image> image, const std::string& assetPath);
  void Cancel() { ++m_Ticket; }
  // A callback for another picture of the thing whose icon was loaded last, such as its frame.
  std::function<void(engine::Shared<engine::Sprite>)> Filling(engine::Ref<engine::Image> image);

 private:
  uint32_t m_Ticket = 0;
};

}  // namespace ui

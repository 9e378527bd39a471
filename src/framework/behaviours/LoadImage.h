#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"
#include "engine/graphics/Texture.h"

namespace framework {

// Downloads a small picture from the web. The callback does not run if the download fails.
class LoadImage : public engine::Component {
 public:
  using Callback = std::function<void(engine::Shared<engine::Texture>)>;

  void Load(std::string path, Callback cb);

 private:
  engine::Routine Fetch(std::string path, Callback cb);
};

}  // namespace framework

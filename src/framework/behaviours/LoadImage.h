#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"
#include "engine/graphics/Texture.h"

namespace framework {

// Fetches a picture from the web. Nobody is called where there is none.
class LoadImage : public engine::Component {
 public:
  using Callback = std::function<void(engine::Shared<engine::Texture>)>;

  void Load(std::string path, Callback cb);

 private:
  engine::Routine Fetch(std::string path, Callback cb);
};

}  // namespace framework

#pragma once

#include <string>

#include "engine/content/Asset.h"

namespace engine {

// A file whose content is not interpreted, such as a text, a table or raw bytes.
class TextAsset : public Asset {
 public:
  std::string Text;
};

}  // namespace engine

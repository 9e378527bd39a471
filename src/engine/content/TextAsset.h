#pragma once

#include <string>

#include "engine/content/Asset.h"

namespace engine {

// A file that is read as it is: texts, tables, raw bytes.
class TextAsset : public Asset {
 public:
  std::string Text;
};

}  // namespace engine

#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace data {

// Gives the label beside it the text of a key: <Label/><LocalizedLabel Key="PARTY"/>.
class LocalizedLabel : public engine::Component {
 public:
  std::string Key;
  FIELDS(Key)

  void OnCreate() override;
};

}  // namespace data

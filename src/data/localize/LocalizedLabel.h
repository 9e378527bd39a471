#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace data {

// Sets the text of the label on the same object: <Label/><LocalizedLabel Key="PARTY"/>.
class LocalizedLabel : public engine::Component {
 public:
  std::string Key;
  FIELDS(Key)

  void OnCreate() override;
};

}  // namespace data

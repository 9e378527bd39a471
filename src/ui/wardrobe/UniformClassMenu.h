#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Label;
class Toggle;
}  // namespace engine

namespace ui {

// A toggle with the name of a class.
class UniformClassMenu : public engine::Component {
 public:
  int32_t ClassId = 0;
  engine::Ref<engine::Toggle> Toggle;

  // Shows the name of the class from the table.
  void SetDisplay();

  FIELDS(ClassId, Toggle, ClassName)

 private:
  engine::Ref<engine::Label> ClassName;
};

}  // namespace ui

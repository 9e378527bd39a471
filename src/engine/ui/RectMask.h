#pragma once

#include "engine/reflect/Fields.h"
#include "engine/ui/UiTree.h"

namespace engine {

// Cuts off what sticks out of its element's rectangle; for elements that are not turned.
class RectMask : public UiComponent {
 public:
  void Join(UiNode& node) override { node.Clip = this; }
  void AddLook(Look&) const override {}
};

}  // namespace engine

#pragma once

#include "engine/reflect/Fields.h"
#include "engine/ui/UiTree.h"

namespace engine {

// Hides the parts of its children that are outside of its rectangle. The element must not be
// rotated.
class RectMask : public UiComponent {
 public:
  void Join(UiNode& node) override { node.Clip = this; }
  void AddLook(Look&) const override {}
};

}  // namespace engine

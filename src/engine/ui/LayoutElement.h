#pragma once

#include "engine/reflect/Fields.h"
#include "engine/ui/UiTree.h"

namespace engine {

// What an element wants from the layout group above it, in place of what its content wants. Below
// zero: as the content says.
class LayoutElement : public UiComponent {
 public:
  bool IgnoresLayout = false;
  float MinWidth = -1;
  float MinHeight = -1;
  float PreferredWidth = -1;
  float PreferredHeight = -1;
  float FlexibleWidth = -1;
  float FlexibleHeight = -1;

  void Apply(int axis, LayoutSize& size) const;

  void Join(UiNode& node) override { node.Wishes = this; }
  void AddLook(Look& look) const override;

  FIELDS(IgnoresLayout, MinWidth, MinHeight, PreferredWidth, PreferredHeight, FlexibleWidth,
         FlexibleHeight)
};

}  // namespace engine

#pragma once

#include "engine/reflect/Fields.h"
#include "engine/ui/UiTree.h"

namespace engine {

// Sets the size that its element requests from the parent's layout group. Negative values keep the
// request of the content.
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

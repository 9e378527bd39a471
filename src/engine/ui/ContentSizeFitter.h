#pragma once

#include "engine/reflect/Fields.h"
#include "engine/ui/UiTree.h"

namespace engine {

// Sets the size of its element to the preferred size of its text, picture or layout group.
class ContentSizeFitter : public UiComponent {
 public:
  bool FitsWidth = true;
  bool FitsHeight = true;

  bool Fits(int axis) const { return axis == 0 ? FitsWidth : FitsHeight; }

  void Join(UiNode& node) override { node.Fitter = this; }
  void AddLook(Look& look) const override { look.Add(FitsWidth).Add(FitsHeight); }

  FIELDS(FitsWidth, FitsHeight)
};

}  // namespace engine

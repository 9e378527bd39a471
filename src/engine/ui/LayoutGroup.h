#pragma once

#include "engine/math/Alignment.h"
#include "engine/math/Vector4.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/UiTree.h"

namespace engine {

// Base of components that arrange the active elements directly below them. Elements keep their
// size, unless the group controls it. Then they get the preferred size of their content or
// LayoutElement.
class LayoutGroup : public UiComponent {
 public:
  Vector4 Padding;  // left, top, right, bottom
  Alignment ChildAlignment = Alignment::TopLeft;
  bool ControlsWidth = false;
  bool ControlsHeight = false;

  bool Controls(int axis) const { return axis == 0 ? ControlsWidth : ControlsHeight; }
  virtual LayoutSize Measure(const std::vector<UiNode>& nodes, int self, int axis) const = 0;
  virtual void Place(std::vector<UiNode>& nodes, int self, int axis) const = 0;

  void Join(UiNode& node) override { node.Layout = this; }
  void AddLook(Look& look) const override;

  FIELDS(Padding, ChildAlignment, ControlsWidth, ControlsHeight)

 protected:
  // Calls the function with the node of each element that takes part.
  template <class Visit>
  static void ForEachChild(const std::vector<UiNode>& nodes, int self, Visit visit) {
    for (int i = self + 1; i < nodes[std::size_t(self)].End; i = nodes[std::size_t(i)].End) {
      if (TakesPart(nodes[std::size_t(i)])) visit(i);
    }
  }
  float PaddingBefore(int axis) const { return axis == 0 ? Padding.x : Padding.y; }
  float PaddingAlong(int axis) const {
    return axis == 0 ? Padding.x + Padding.z : Padding.y + Padding.w;
  }
  // The position of the content in the remaining space, from 0 (left or top) to 1.
  float Align(int axis) const;
  // The distance is from the left or top edge of the group.
  static void PlaceChild(const UiNode& child, int axis, float distance, float size);
  static float SizeOf(const UiNode& node, int axis);

 private:
  static bool TakesPart(const UiNode& node);
};

}  // namespace engine

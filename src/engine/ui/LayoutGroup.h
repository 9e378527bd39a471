#pragma once

#include "engine/math/Alignment.h"
#include "engine/math/Vector4.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/UiTree.h"

namespace engine {

// Places the active elements directly below it. They keep their own sizes, unless the group
// controls them: then they get what their content and LayoutElement want.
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
  // The elements that take part, by node.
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
  // How far the content is moved into the room that is left over, 0..1 from the left or top.
  float Align(int axis) const;
  // The distance from the group's left or top edge.
  static void PlaceChild(const UiNode& child, int axis, float distance, float size);
  static float SizeOf(const UiNode& node, int axis);

 private:
  static bool TakesPart(const UiNode& node);
};

}  // namespace engine

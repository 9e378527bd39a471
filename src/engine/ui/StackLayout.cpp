/*
 * Measures and places children one after the other along m_Axis and side by side with the group's
 * edges in the other direction. Measure combines what Wanted reports for each child, and
 * PlaceAlong uses the same totals to divide the room. The children's Sizes must therefore be
 * filled before their group is measured.
 */
#include "engine/ui/StackLayout.h"

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(LayoutGroup, "Engine.LayoutGroup");
REGISTER_CLASS(StackLayout, "Engine.StackLayout");
REGISTER_CLASS(RowLayout, "Engine.RowLayout");
REGISTER_CLASS(ColumnLayout, "Engine.ColumnLayout");

// A size that the group does not control counts as both minimum and preferred, with no flexible
// part. So PlaceAlong can neither shrink nor stretch that child.
LayoutSize StackLayout::Wanted(const UiNode& node, int axis) const {
  if (Controls(axis)) return node.Sizes[axis];
  const float size = SizeOf(node, axis);
  return {size, size, 0};
}

LayoutSize StackLayout::Measure(const std::vector<UiNode>& nodes, int self, int axis) const {
  LayoutSize total;
  int count = 0;
  ForEachChild(nodes, self, [&](int i) {
    const LayoutSize size = Wanted(nodes[std::size_t(i)], axis);
    if (axis == m_Axis) {
      total.Min += size.Min;
      total.Preferred += size.Preferred;
      total.Flexible += size.Flexible;
    } else {
      total.Min = std::max(total.Min, size.Min);
      total.Preferred = std::max(total.Preferred, size.Preferred);
      total.Flexible = std::max(total.Flexible, size.Flexible);
    }
    ++count;
  });
  // Gaps lie only between children: three children with a spacing of 10 need 20.
  const float gaps = axis == m_Axis && count > 1 ? Spacing * float(count - 1) : 0;
  const float extra = gaps + PaddingAlong(axis);
  total.Min += extra;
  total.Preferred += extra;
  return total;
}

void StackLayout::Place(std::vector<UiNode>& nodes, int self, int axis) const {
  if (axis == m_Axis) {
    PlaceAlong(nodes, self);
    return;
  }
  const float room = SizeOf(nodes[std::size_t(self)], axis) - PaddingAlong(axis);
  ForEachChild(nodes, self, [&](int i) {
    const UiNode& child = nodes[std::size_t(i)];
    const float size = Controls(axis) ? room : SizeOf(child, axis);
    // With a room of 100, a size of 60 and an alignment of 0.5, the child starts 20 after the
    // padding.
    PlaceChild(child, axis, PaddingBefore(axis) + (room - size) * Align(axis), size);
  });
}

void StackLayout::PlaceAlong(std::vector<UiNode>& nodes, int self) const {
  const int axis = m_Axis;
  const LayoutSize total = Measure(nodes, self, axis);
  const float size = SizeOf(nodes[std::size_t(self)], axis);
  // The total already includes padding and gaps. For example, 130 units for children that prefer
  // 100 and 60, both with a minimum of 50, give a rest of -30 and a shrink of 0.5, so they get 75
  // and 55. Shrink ends at 1: children keep their minimum even if they then overflow.
  const float rest = size - total.Preferred;
  // If there is too little room, every child shrinks in proportion to how far it exceeds its
  // minimum.
  const float shrink = rest < 0 && total.Preferred > total.Min
                           ? std::min(1.0f, -rest / (total.Preferred - total.Min))
                           : 0;
  // If 100 units remain, flexible sizes of 1 and 3 add 25 and 75.
  const float share = rest > 0 && total.Flexible > 0 ? rest / total.Flexible : 0;
  float distance = PaddingBefore(axis);
  // Alignment matters only if no flexible child takes the rest. A negative rest must not pull the
  // first child into the padding.
  if (share == 0) distance += std::max(rest, 0.0f) * Align(axis);
  ForEachChild(nodes, self, [&](int i) {
    const UiNode& child = nodes[std::size_t(i)];
    const LayoutSize wanted = Wanted(child, axis);
    const float own =
        wanted.Preferred - (wanted.Preferred - wanted.Min) * shrink + wanted.Flexible * share;
    PlaceChild(child, axis, distance, own);
    distance += own + Spacing;
  });
}

void StackLayout::AddLook(Look& look) const {
  LayoutGroup::AddLook(look);
  look.Add(Spacing);
}

}  // namespace engine

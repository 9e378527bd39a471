#pragma once

#include "engine/ui/LayoutGroup.h"

namespace engine {

// Arranges elements one after the other, in a row or a column. If the group controls sizes, each
// element gets its preferred size in that direction, and the remaining space is divided by the
// flexible sizes in LayoutElement. In the other direction, elements fill the group.
class StackLayout : public LayoutGroup {
 public:
  float Spacing = 0;

  LayoutSize Measure(const std::vector<UiNode>& nodes, int self, int axis) const override;
  void Place(std::vector<UiNode>& nodes, int self, int axis) const override;
  void AddLook(Look& look) const override;

  FIELDS(BASE(LayoutGroup), Spacing)

 protected:
  explicit StackLayout(int axis) : m_Axis(axis) {}

 private:
  void PlaceAlong(std::vector<UiNode>& nodes, int self) const;
  LayoutSize Wanted(const UiNode& node, int axis) const;

  int m_Axis;
};

class RowLayout : public StackLayout {
 public:
  RowLayout() : StackLayout(0) {}
  FIELDS(BASE(StackLayout))
};

class ColumnLayout : public StackLayout {
 public:
  ColumnLayout() : StackLayout(1) {}
  FIELDS(BASE(StackLayout))
};

}  // namespace engine

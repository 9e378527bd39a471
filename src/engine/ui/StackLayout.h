#pragma once

#include "engine/ui/LayoutGroup.h"

namespace engine {

// One element after the other. Along the way, a group that controls sizes gives each what it wants
// and shares out the rest by their LayoutElement's flexible sizes; across, they fill the group.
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

/*
 * Overrides the measured minimum, preferred and flexible size of an element along one axis,
 * wherever a wish is not negative.
 */
#include "engine/ui/LayoutElement.h"

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(LayoutElement, "Engine.LayoutElement");

void LayoutElement::Apply(int axis, LayoutSize& size) const {
  const auto set = [](float wish, float& value) {
    if (wish >= 0) value = wish;
  };
  set(axis == 0 ? MinWidth : MinHeight, size.Min);
  set(axis == 0 ? PreferredWidth : PreferredHeight, size.Preferred);
  set(axis == 0 ? FlexibleWidth : FlexibleHeight, size.Flexible);
  // Runs after all three wishes are set: a MinWidth of 100 also raises a preferred width of 80 to
  // 100.
  size.Preferred = std::max(size.Preferred, size.Min);
}

void LayoutElement::AddLook(Look& look) const {
  look.Add(IgnoresLayout).Add(MinWidth).Add(MinHeight).Add(PreferredWidth).Add(PreferredHeight);
  look.Add(FlexibleWidth).Add(FlexibleHeight);
}

}  // namespace engine

/*
 * Holds the ratio and the mode for an element and enters itself in the element's node, through
 * which it can be found for the layout.
 */
#pragma once

#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/UiTree.h"

namespace engine {

// Keeps the aspect ratio of its element.
class AspectRatioFitter : public UiComponent {
 public:
  MEMBER_ENUM(Fitting, uint8_t, WidthControlsHeight, HeightControlsWidth, FitInParent,
              EnvelopeParent);

  Fitting Mode = Fitting::FitInParent;
  float Ratio = 1;  // width / height

  void Fit(RectTransform& rect) const;

  void Join(UiNode& node) override { node.Aspect = this; }
  // A canvas arranges its elements again only when the look changes, so what affects the size
  // belongs here.
  void AddLook(Look& look) const override { look.Add(Mode).Add(Ratio); }

  FIELDS(Mode, Ratio)
};

}  // namespace engine

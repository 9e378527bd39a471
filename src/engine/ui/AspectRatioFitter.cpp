/*
 * Sets the size of an element from Ratio and either one of its own sides or the size of its
 * parent; a ratio of 0 or less changes nothing.
 */
#include "engine/ui/AspectRatioFitter.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"

namespace engine {

REGISTER_CLASS(AspectRatioFitter, "Engine.AspectRatioFitter");

void AspectRatioFitter::Fit(RectTransform& rect) const {
  if (Ratio <= 0) return;
  if (Mode == Fitting::WidthControlsHeight) {
    rect.SetHeight(rect.Width() / Ratio);
    return;
  }
  if (Mode == Fitting::HeightControlsWidth) {
    rect.SetWidth(rect.Height() * Ratio);
    return;
  }
  const Ref<Object> parent = rect.GetObject().Parent();
  const RectTransform* around = parent ? FindRect(*parent) : nullptr;
  if (around == nullptr) return;
  const Vector2 room = around->Size();
  const bool isRoomWider = room.x > room.y * Ratio;
  // In a room of 200 x 100 with ratio 1, FitInParent takes the height and gives 100 x 100, while
  // EnvelopeParent takes the width and gives 200 x 200.
  const bool takesHeight = isRoomWider == (Mode == Fitting::FitInParent);
  rect.SetSize(takesHeight ? Vector2(room.y * Ratio, room.y) : Vector2(room.x, room.x / Ratio));
}

}  // namespace engine

/*
 * Gives the ScrollRect of its own object elastic movement, on creation or, with InitByUser, when
 * the owner calls Init. A missing ScrollRect is logged and ends Init, while scrolling in both
 * directions is logged but stays enabled.
 */
#include "ui/widgets/VornScrollRect.h"

#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/ScrollRect.h"

namespace ui {

REGISTER_CLASS(VornScrollRect, "Zarn.Vorn.Ui.VornScrollRect");

void VornScrollRect::Init() {
  const auto view = GetObject().GetComponent<engine::ScrollRect>();
  if (!view) return engine::LogError("UI_InfiniteScroll => No ScrollRect component found");
  view->MovementType = engine::ScrollRect::Movement::Elastic;
  if (view->IsHorizontal && view->IsVertical) {
    engine::LogError(
        "UI_InfiniteScroll doesn't support scrolling in both directions, plase choose one "
        "direction (horizontal or vertical)");
  }
}

void VornScrollRect::OnCreate() {
  if (!InitByUser) Init();
}

}  // namespace ui

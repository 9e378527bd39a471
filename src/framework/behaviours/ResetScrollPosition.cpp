/*
 * Collects the scroll lists once, hidden ones included, and rewinds them on each enable. Lists
 * that are added later are not reset.
 */
#include "framework/behaviours/ResetScrollPosition.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(ResetScrollPosition, "Zarn.Vorn.Ui.ResetScrollPosition");

void ResetScrollPosition::OnStart() {
  m_ScrollRectArray = GetObject().GetComponentsInChildren<engine::ScrollRect>(true);
}

void ResetScrollPosition::OnEnable() {
  for (const engine::Ref<engine::ScrollRect>& list : m_ScrollRectArray) {
    if (!list) continue;
    if (list->IsHorizontal) list->SetHorizontalPosition(0);
    // Vertical positions count from the bottom, so 1 is the top.
    if (list->IsVertical) list->SetVerticalPosition(1);
  }
}

}  // namespace framework

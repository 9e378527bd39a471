/*
 * Switches the highlight of one filter button; the owner decides which one is active.
 */
#include "ui/hall/channels/FilterChannelItem.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(FilterChannelItem, "Zarn.Vorn.ChannelSelection.FilterChannelItem");

void FilterChannelItem::UpdateCurrentFilter(bool isActive) {
  m_ActiveUI->SetActive(isActive);
}

}  // namespace ui

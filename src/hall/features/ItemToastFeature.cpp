#include "hall/features/ItemToastFeature.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/ConvertToEnum.h"
#include "ui/hall/toasts/VornLayerItemReceivePopupMessage.h"

namespace hall {

REGISTER_CLASS(ItemToastFeature, "Zarn.Vorn.Hall.ItemToastFeature");

void ItemToastFeature::OnShowPopupItem(const net::UserItem& item) {
  OnShowPopupItem(item, item.Amount);
}

void ItemToastFeature::OnShowPopupItem(const net::UserItem& item, int32_t amount) {
  const net::ItemGroupType group = net::ConvertToEnum::ToItemGroupType(item.ObjectType);
  const auto facts = battle::InventoryHelper::GetData(item.ItemId, group);
  if (facts)
    OnShowPopUpMessage(*facts, amount, group == net::ItemGroupType::Currency ? facts->Id : 0);
}

void ItemToastFeature::OnShowPopUpMessage(const net::BridgeItem& item, int32_t amount,
                                          int32_t currencyId, bool isExpire,
                                          int32_t rentalDuration) {
  if (!m_LayerItemReceivePopup) return;
  m_LayerItemReceivePopup->DialogShow();
  m_LayerItemReceivePopup->ShowPopUpMessage(item, amount, currencyId, isExpire, rentalDuration);
}

void ItemToastFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerPopupMessage", framework::Hidden, m_LayerItemReceivePopup);
}

}  // namespace hall

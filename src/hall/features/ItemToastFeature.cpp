/*
 * Turns received items into toasts with a sound. Announcements from the hall's Goods enter through
 * OnShowPopupItem, which looks up the item's data and passes it on to OnShowPopUpMessage, the
 * method that other features can call directly.
 */
#include "hall/features/ItemToastFeature.h"

#include "economy/inventory/ItemKind.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"
#include "framework/sound/SoundManager.h"
#include "ui/hall/toasts/VornLayerItemReceivePopupMessage.h"

namespace hall {

REGISTER_CLASS(ItemToastFeature, "Zarn.Vorn.Hall.ItemToastFeature");

void ItemToastFeature::OnShowPopupItem(const net::UserItem& item, int32_t amount) {
  const auto facts = economy::FactsOf(item);
  const bool isMoney = economy::GroupOf(item) == net::ItemGroupType::Currency;
  if (!facts) return;
  // Money passes its own id as the currency, and other items pass 0.
  OnShowPopUpMessage(*facts, amount, isMoney ? facts->Id : 0);
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                     framework::UniversalSoundName::Collect);
}

void ItemToastFeature::OnShowPopUpMessage(const net::BridgeItem& item, int32_t amount,
                                          int32_t currencyId, bool isExpire,
                                          int32_t rentalDuration) {
  // Start listens for goods before the screen is sure to exist, so an early item must end here.
  if (!m_LayerItemReceivePopup) return;
  m_LayerItemReceivePopup->DialogShow();
  m_LayerItemReceivePopup->ShowPopUpMessage(item, amount, currencyId, isExpire, rentalDuration);
}

// Sets a fixed position, 370 or 0, so repeated calls do not add up. Unlike the toasts, it needs
// the screen to exist.
void ItemToastFeature::StandAside(bool isAside) const {
  constexpr float Distance = 370;
  engine::RectOf(m_LayerItemReceivePopup->GetObject())
      .SetAnchoredPosition({isAside ? Distance : 0, 0});
}

void ItemToastFeature::Start() {
  GetHall().Goods.OnToast.Add(this, &ItemToastFeature::OnShowPopupItem);
}

void ItemToastFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerPopupMessage", framework::Hidden, m_LayerItemReceivePopup);
}

}  // namespace hall

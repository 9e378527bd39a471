#pragma once

#include "hall/HallFeature.h"

namespace net {
struct BridgeItem;
struct UserItem;
}  // namespace net
namespace ui {
class VornLayerItemReceivePopupMessage;
}

namespace hall {

// Shows a toast for each item that the player receives, including those that Hall::Goods announces.
// Does nothing before the screens exist.
class ItemToastFeature : public HallFeature {
 public:
  // An item without a row is not shown.
  void OnShowPopupItem(const net::UserItem& item, int32_t amount);
  void OnShowPopUpMessage(const net::BridgeItem& item, int32_t amount, int32_t currencyId,
                          bool isExpire = false, int32_t rentalDuration = 0);

  // Moves the toasts to the side while there is a large picture in the middle.
  void StandAside(bool isAside) const;

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;

 private:
  engine::Ref<ui::VornLayerItemReceivePopupMessage> m_LayerItemReceivePopup;
};

}  // namespace hall

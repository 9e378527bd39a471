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

// Tells the player of items that have arrived, all that Hall::Goods announces among them. Before
// the screens exist it does nothing.
class ItemToastFeature : public HallFeature {
 public:
  // An item without a row is not shown.
  void OnShowPopupItem(const net::UserItem& item, int32_t amount);
  void OnShowPopUpMessage(const net::BridgeItem& item, int32_t amount, int32_t currencyId,
                          bool isExpire = false, int32_t rentalDuration = 0);

  // Beside the middle, where a large picture is.
  void StandAside(bool isAside) const;

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;

 private:
  engine::Ref<ui::VornLayerItemReceivePopupMessage> m_LayerItemReceivePopup;
};

}  // namespace hall

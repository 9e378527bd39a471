#pragma once

#include "hall/HallFeature.h"

namespace net {
struct ItemPrice;
struct UserInventory;
}  // namespace net
namespace ui {
class VornLayerOpenPack;
}

namespace hall {

// Shows the contents of packs and boxes that other features open.
class PackFeature : public HallFeature {
 public:
  ui::VornLayerOpenPack& Screen() const { return *m_LayerOpenPack; }
  // Shows the contents of a pack. The caller adds them to the inventory. If there is a price, the
  // player may draw again; see the screen's DrawAgainCallback.
  void Open(const engine::Shared<net::UserInventory>& contents,
            const engine::Shared<net::ItemPrice>& price);

  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;

 private:
  engine::Ref<ui::VornLayerOpenPack> m_LayerOpenPack;
};

}  // namespace hall

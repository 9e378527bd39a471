#pragma once

#include <array>

#include "hall/HallFeature.h"
#include "net/protocol/inventory/HallInventoryRecords.h"

namespace battle {
class VornActorCharacter;
}
namespace ui {
class SkinPage;
class VornCard;
class VornLayerCard;
class VornLayerCardButton;
class VornLayerCharacterCustomize;
class VornLayerFashionPreview;
class WornPage;
struct SkinLook;
}  // namespace ui

namespace hall {

// Connects the screens for dressing the player's classes to the inventory and the avatar.
class WardrobeFeature : public HallFeature {
 public:
  ui::VornLayerCharacterCustomize& Room() const;
  // Shows clothes on a separate character, in front of all open screens.
  ui::VornLayerFashionPreview& Preview() const;

  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;
  void OnLoaded(bool isReconnect) override;
  void Stop() override;

 private:
  // The card pages of the fitting room and of the separate card screen.
  std::array<ui::VornCard*, 2> CardPages() const;
  void ConnectRoom();
  void ConnectPage(ui::WornPage& page);
  void ConnectPage(ui::SkinPage& page);
  // Shows an item that was just crafted.
  void Present(const ui::SkinLook& look);
  void ConnectAnswers();
  void OnBodyRebuilt(battle::VornActorCharacter& avatar);
  void OnInventoryChanged(net::InventoryType type);

  engine::Ref<ui::VornLayerCharacterCustomize> m_LayerCharacterCustomize;
  engine::Ref<ui::VornLayerFashionPreview> m_LayerFashionPreview;
  engine::Ref<ui::VornLayerCard> m_LayerCard;
  engine::Ref<ui::VornLayerCardButton> m_CardButton;
};

}  // namespace hall

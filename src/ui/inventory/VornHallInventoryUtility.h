#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "ui/inventory/HallItemPage.h"

namespace net {
struct BoosterData;
struct UseBoosterResponse;
}  // namespace net

namespace ui {

// The utility page of the hall's inventory: boosters and other things to use.
class VornHallInventoryUtility : public HallItemPage {
 public:
  engine::Callback<Slot> m_OnUseBooster;
  // With the account's boosters, for whoever tells the player and shows them.
  engine::Event<const engine::List<engine::Shared<net::BoosterData>>&> OnBoosterActivated;

  void OnUseItemPointerUp() override;
  // A use has succeeded. With none, the inventory counts without it already.
  void OnUseBooster(const net::UseBoosterResponse& response, const Slot& used);

  FIELDS(BASE(HallItemPage))

 private:
  Pocket GetPocket() const override;
  void ShowItemInfo(int index, bool isEquipment) override;
};

}  // namespace ui

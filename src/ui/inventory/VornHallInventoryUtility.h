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

// The utility page of the hall's inventory, with boosters and other items to use.
class VornHallInventoryUtility : public HallItemPage {
 public:
  engine::Callback<Slot> m_OnUseBooster;
  // Gets the account's boosters.
  engine::Event<const engine::List<engine::Shared<net::BoosterData>>&> OnBoosterActivated;

  void OnUseItemPointerUp() override;
  // Call it after a successful use.
  void OnUseBooster(const net::UseBoosterResponse& response, const Slot& used);

  FIELDS(BASE(HallItemPage))

 private:
  Pocket GetPocket() const override;
  void ShowItemInfo(int index, bool isEquipment) override;
};

}  // namespace ui

#pragma once

#include "battle/actors/InterfaceRef.h"
#include "engine/core/Application.h"
#include "engine/math/Vector3.h"
#include "net/protocol/gameplay/SkillRecords.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "net/protocol/map/PingRecords.h"
#include "net/protocol/shop/MatchShopRecords.h"
#include "net/protocol/spawn/LootRecords.h"

namespace battle {

// The commands of the local player that come from the skill buttons.
class SkillCommands {
 public:
  virtual void UseSkill(const net::SkillCommandRequest&) {}
  virtual void StartCharge(const net::SkillCommandRequest&) {}
  virtual void ChangeChargeDirection(const net::SkillCommandRequest&) {}
  virtual void CancelCharge(const net::SkillCommandRequest&) {}
  // The player pressed a button whose combo advances while it is held, or let go of it without
  // using the skill.
  virtual void StartCombo(uint8_t /*sequence*/) {}
  virtual void CancelCombo(uint8_t /*sequence*/) {}

 protected:
  ~SkillCommands() = default;
};

// All commands that the local player can give in a match. Online they are sent to the server;
// offline they go straight to the rules. Each mode ignores the commands that it does not need.
// Walking goes through NavigationSystem instead.
class PlayerCommands : public SkillCommands {
 public:
  virtual void ChooseDropPosition(engine::Vector3 /*position*/) {}
  virtual void ChangeClass(int32_t /*weaponId*/) {}
  virtual void Rescue(int32_t /*targetUid*/) {}
  virtual void Ping(net::ZarnPingType, engine::Vector3 /*position*/) {}
  virtual void Spectate(int32_t /*targetId*/, int32_t /*previousId*/) {}

  virtual void SearchItems(const net::PlayerSearchItemRequest&) {}
  virtual void OpenBox(const net::ItemSearchRequest&) {}
  virtual void LootItem(const net::PlayerLootItemRequest&) {}

  virtual void UseItem(const net::UseItemRequest&) {}
  virtual void EquipItem(const net::EquipItemRequest&) {}
  virtual void UnequipItem(const net::UnequipItemRequest&) {}
  virtual void DropItem(const net::DropItemRequest&) {}
  virtual void MoveItem(const net::MoveItemRequest&) {}
  virtual void SortItem(const net::SortItemRequest&) {}

  virtual void OpenShop(const net::ShopOpenRequest&) {}
  virtual void Purchase(const net::PlayerPurchaseItemRequest&) {}
  virtual void CompletePurchase(const net::PlayerPurchaseCompletedWithConditionRequest&) {}
  virtual void Sell(const net::PlayerSellItemRequest&) {}

  // Set by the controller of the running mode; none outside a match.
  static InterfaceRef<PlayerCommands>& Current() {
    return engine::Local<InterfaceRef<PlayerCommands>>();
  }

 protected:
  ~PlayerCommands() = default;
};

}  // namespace battle

/*
 * Declares the online implementation of PlayerCommands, which callers use through that interface
 * without knowing that a server is involved. The class has no data members of its own, so each
 * call depends only on its arguments and on what the client module and user cache hold at that
 * moment.
 */
#pragma once

#include <cstdint>

#include "battle/actors/PlayerCommands.h"
#include "engine/core/Tracked.h"
#include "engine/math/Vector3.h"
#include "net/protocol/map/PingRecords.h"

namespace net {
// Declarations are enough because these records are only passed by reference. Code that fills one
// in must include the header that defines it.
struct DropItemRequest;
struct EquipItemRequest;
struct ItemSearchRequest;
struct MoveItemRequest;
struct PlayerLootItemRequest;
struct PlayerPurchaseCompletedWithConditionRequest;
struct PlayerPurchaseItemRequest;
struct PlayerSearchItemRequest;
struct PlayerSellItemRequest;
struct ShopOpenRequest;
struct SkillCommandRequest;
struct SortItemRequest;
struct UnequipItemRequest;
struct UseItemRequest;
}  // namespace net

namespace battle::client {

// The player's commands in an online match: sends each one to the battle server.
class RemoteCommands final : public PlayerCommands, public engine::Tracked {
 public:
  // For the skill commands that take a record, the caller fills in everything, including the
  // button's sequence and the target; nothing is added on the way.
  void UseSkill(const net::SkillCommandRequest& request) override;
  void StartCharge(const net::SkillCommandRequest& request) override;
  void ChangeChargeDirection(const net::SkillCommandRequest& request) override;
  void CancelCharge(const net::SkillCommandRequest& request) override;
  void StartCombo(uint8_t sequence) override;
  void CancelCombo(uint8_t sequence) override;

  // These commands take plain values, and the implementation builds the record and adds what it
  // needs about the local user.
  void ChooseDropPosition(engine::Vector3 position) override;
  void ChangeClass(int32_t weaponId) override;
  void Rescue(int32_t targetUid) override;
  void Ping(net::ZarnPingType type, engine::Vector3 position) override;
  void Spectate(int32_t targetId, int32_t previousId) override;

  void SearchItems(const net::PlayerSearchItemRequest& request) override;
  void OpenBox(const net::ItemSearchRequest& request) override;
  void LootItem(const net::PlayerLootItemRequest& request) override;

  // The item and shop requests below are also sent exactly as the caller filled them in.
  void UseItem(const net::UseItemRequest& request) override;
  void EquipItem(const net::EquipItemRequest& request) override;
  void UnequipItem(const net::UnequipItemRequest& request) override;
  void DropItem(const net::DropItemRequest& request) override;
  void MoveItem(const net::MoveItemRequest& request) override;
  void SortItem(const net::SortItemRequest& request) override;

  void OpenShop(const net::ShopOpenRequest& request) override;
  void Purchase(const net::PlayerPurchaseItemRequest& request) override;
  void CompletePurchase(const net::PlayerPurchaseCompletedWithConditionRequest& request) override;
  void Sell(const net::PlayerSellItemRequest& request) override;
};

}  // namespace battle::client

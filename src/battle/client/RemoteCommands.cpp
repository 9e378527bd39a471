/*
 * Turns each player command into one message and passes it to Send, with the manager and message
 * id of the system that handles it. Requests that arrive complete are forwarded unchanged; the
 * others are built here from plain arguments, some with the user id or player state from the user
 * cache. All use Send's defaults, the battle channel with reliable, ordered delivery, so a later
 * command does not overtake an earlier one. Nothing is returned to the caller, and Send drops a
 * message whose manager is absent. The client module must exist before a command is given.
 */
#include "battle/client/RemoteCommands.h"

#include "battle/client/BattleLink.h"
#include "data/cache/VornUserCache.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/gameplay/SkillRecords.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "net/protocol/position/Position.h"
#include "net/protocol/shop/MatchShopRecords.h"
#include "net/protocol/spawn/DropoutRecords.h"
#include "net/protocol/spawn/LootRecords.h"
#include "net/transport/Message.h"

namespace battle::client {
namespace {

using Game = net::Gameplay::MessageId;
using Items = net::Inventory::MessageId;
using Loot = net::Spawn::MessageId;

// The combo messages identify only the button. The other fields of the record keep their defaults.
net::SkillCommandRequest AboutButton(uint8_t sequence) {
  net::SkillCommandRequest request;
  request.Sequence = sequence;
  return request;
}

}  // namespace

// Six commands share the SkillCommandRequest record, from here to CancelCombo. Only the message id
// tells them apart, so a wrong id would still compile but arrive as a different command.
void RemoteCommands::UseSkill(const net::SkillCommandRequest& request) {
  Send<net::Gameplay::Manager>(Game::SkillCommandRequest, request);
}

void RemoteCommands::StartCharge(const net::SkillCommandRequest& request) {
  Send<net::Gameplay::Manager>(Game::SkillChargeRequest, request);
}

// Relies on the ordered delivery: a new direction must not arrive before the charge that it
// changes.
void RemoteCommands::ChangeChargeDirection(const net::SkillCommandRequest& request) {
  Send<net::Gameplay::Manager>(Game::SkillChangeDirectionRequest, request);
}

void RemoteCommands::CancelCharge(const net::SkillCommandRequest& request) {
  Send<net::Gameplay::Manager>(Game::SkillCancelChargeRequest, request);
}

void RemoteCommands::StartCombo(uint8_t sequence) {
  Send<net::Gameplay::Manager>(Game::SkillStartComboRequest, AboutButton(sequence));
}

void RemoteCommands::CancelCombo(uint8_t sequence) {
  Send<net::Gameplay::Manager>(Game::SkillCancelComboRequest, AboutButton(sequence));
}

// The player is identified by the cached user id, and the position is wrapped in a new object
// because the record holds it by pointer.
void RemoteCommands::ChooseDropPosition(engine::Vector3 position) {
  net::DropoutInformRequest request;
  request.UserId = data::UserCache()->UserId();
  request.DropPosition = engine::New<net::Position>(position);
  Send<net::Dropout::Manager>(net::Dropout::MessageId::DropoutInformRequest, request);
}

void RemoteCommands::ChangeClass(int32_t weaponId) {
  net::ChangeClassRequest request;
  request.WeaponId = weaponId;
  Send<net::Gameplay::Manager>(Game::ChangeClassRequest, request);
}

// The local user is always the rescuer, and targetUid is the one to be rescued. The id is named
// StartRescueRequest although the record is a RescueRequest.
void RemoteCommands::Rescue(int32_t targetUid) {
  net::RescueRequest request;
  request.RescuerUid = data::UserCache()->UserId();
  request.TargetUid = targetUid;
  Send<net::Gameplay::Manager>(Game::StartRescueRequest, request);
}

void RemoteCommands::Ping(net::ZarnPingType type, engine::Vector3 position) {
  net::PingRequest request;
  request.PingType = type;
  request.Position = engine::New<net::Position>(position);
  Send<net::Ping::Manager>(net::Ping::MessageId::PingRequest, request);
}

// The player state is read from the cache when the command is sent, so it must be up to date by
// then.
void RemoteCommands::Spectate(int32_t targetId, int32_t previousId) {
  net::SpectatorRequest request;
  request.TargetId = targetId;
  request.PreviousId = previousId;
  request.PlayerState = data::UserCache()->PlayerState;
  Send<net::Gameplay::Manager>(Game::SpectatorRequest, request);
}

void RemoteCommands::SearchItems(const net::PlayerSearchItemRequest& request) {
  Send<net::Spawn::Manager>(Loot::PlayerSearchItemRequest, request);
}

// The record is an ItemSearchRequest but travels under the open-box id. SearchItems has a record
// and an id of its own, and the two are easily confused.
void RemoteCommands::OpenBox(const net::ItemSearchRequest& request) {
  Send<net::Spawn::Manager>(Loot::PlayerOpenBoxRequest, request);
}

void RemoteCommands::LootItem(const net::PlayerLootItemRequest& request) {
  Send<net::Spawn::Manager>(Loot::PlayerLootItemRequest, request);
}

// Inventory messages go through ClientManager, where the other systems here use a class called
// Manager.
void RemoteCommands::UseItem(const net::UseItemRequest& request) {
  Send<net::Inventory::ClientManager>(Items::UseItemRequest, request);
}

void RemoteCommands::EquipItem(const net::EquipItemRequest& request) {
  Send<net::Inventory::ClientManager>(Items::EquipItemRequest, request);
}

void RemoteCommands::UnequipItem(const net::UnequipItemRequest& request) {
  Send<net::Inventory::ClientManager>(Items::UnequipItemRequest, request);
}

void RemoteCommands::DropItem(const net::DropItemRequest& request) {
  Send<net::Inventory::ClientManager>(Items::DropItemRequest, request);
}

void RemoteCommands::MoveItem(const net::MoveItemRequest& request) {
  Send<net::Inventory::ClientManager>(Items::MoveItemRequest, request);
}

void RemoteCommands::SortItem(const net::SortItemRequest& request) {
  Send<net::Inventory::ClientManager>(Items::SortItemRequest, request);
}

// Shop commands belong to the gameplay system: their ids come from its enum and its manager sends
// them, although the records are declared with the shop.
void RemoteCommands::OpenShop(const net::ShopOpenRequest& request) {
  Send<net::Gameplay::Manager>(Game::ShopOpenRequest, request);
}

void RemoteCommands::Purchase(const net::PlayerPurchaseItemRequest& request) {
  Send<net::Gameplay::Manager>(Game::PlayerPurchaseRequest, request);
}

void RemoteCommands::CompletePurchase(
    const net::PlayerPurchaseCompletedWithConditionRequest& request) {
  Send<net::Gameplay::Manager>(Game::PlayerPurchaseConditionRequest, request);
}

void RemoteCommands::Sell(const net::PlayerSellItemRequest& request) {
  Send<net::Gameplay::Manager>(Game::PlayerSellRequest, request);
}

}  // namespace battle::client

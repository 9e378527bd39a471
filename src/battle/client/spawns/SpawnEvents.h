#pragma once

#include <cstdint>
#include <functional>

#include "engine/core/Event.h"
#include "net/protocol/spawn/LootRecords.h"
#include "net/protocol/spawn/SpawnRecords.h"

namespace engine {
class Sprite;
}
namespace battle {
class VornActorMonster;
}

namespace battle::client {

class VornSpawnObject;

// The events from the client's spawn manager to the HUD. All handlers are removed when a match
// ends.
struct SpawnEvents {
  engine::Event<VornSpawnObject&> OnObjectSpawned;
  engine::Event<int32_t> OnItemDisposed;  // It gets the object's uid.
  engine::Event<VornActorMonster&> OnMonsterSpawned;
  engine::Event<const engine::Shared<engine::Sprite>&>
      OnMVPMonsterAppear;  // It gets the boss's icon.

  // Raised again and again while a closed box is within reach, because there is only one button for
  // all boxes. The function asks the server to open it.
  engine::Event<VornSpawnObject&, const std::function<void(VornSpawnObject&)>&> OnTriggerToOpenBox;
  engine::Event<VornSpawnObject&> OnTriggerExitBox;  // It is opened, empty or out of reach.
  engine::Event<VornSpawnObject&> OnBoxRequested;    // The server is about to be asked to open it.
  engine::Event<VornSpawnObject&> OnTriggerToSearchItem;
  engine::Event<VornSpawnObject&> OnRemoveNearItem;
  engine::Event<VornSpawnObject&> OnTriggerToOpenShop;  // repeated while it is near
  engine::Event<VornSpawnObject&> OnTriggerExitShop;
  engine::Event<> OnRemoveAllNearItems;
  engine::Event<> OnEmptyNearBoxAndShop;

  engine::Event<int32_t, float> OnStartOpeningBox;  // It gets the user id and the seconds.
  engine::Event<int32_t> OnFinishOpeningBox;  // The local character opened the box of this uid.
  engine::Event<> OnOpenBag;
  engine::Event<const engine::List<engine::Shared<net::ItemSearchResponse>>&> OnSearchItems;
  // Uid, item id, kind, and the uid of the backpack that held it.
  engine::Event<int32_t, int32_t, framework::ObjectType, int32_t> OnLootItem;
  engine::Event<const net::SpawnData&> OnEndMoveToOwner;

  // The id of the row, the place, and the seconds left.
  engine::Event<int32_t, const net::Position&, float> OnNotificationAirdrop;
  engine::Event<int32_t, const net::Position&, float> OnNotificationMonster;
};

}  // namespace battle::client

#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Object.h"
#include "engine/reflect/Shared.h"
#include "framework/resources/ObjectType.h"
#include "net/protocol/inventory/ItemEnums.h"
#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/position/Position.h"
#include "net/protocol/shop/ShopEnums.h"

namespace net {
struct SpawnData;
}

namespace battle {

class VornActorBase;
class VornSpawnObjectPoint;

// Anything on the server's map other than a player: a monster, box, shop, item or pile of money.
struct InstanceData {
  int32_t ID = 0;   // The id of its row in the table of its kind.
  int32_t UID = 0;  // unique among all kinds
  int32_t SpawnPointUID = 0;
  framework::ObjectType ObjectType = {};
  net::ZarnDropItemType DropItemType = {};
  net::ZarnSpecialDropType SpecialDropType = {};
  net::ItemRarity ItemRarity = {};         // highest rarity in a backpack
  engine::Shared<net::SlotData> SlotData;  // only for things from a player's inventory
  std::vector<engine::Shared<InstanceData>> InstanceList;  // contents of a backpack
  float Rotation = 0;                                      // degrees
  bool IsSpawn = false;                                    // was given its position on the map
  bool IsRandom = false;  // appears at a random place around its spawn point
  bool IsOpened = false;
  // The actor of a monster. The server has no scene objects for other things.
  engine::Ref<engine::Object> RefferenceObject;
  // Who summoned the monster, or who earned the material.
  engine::Ref<VornActorBase> Owner;

  // Only for summoned monsters.
  float Duration = 0;  // seconds of life; 0 for no limit
  bool IsUseOwnerStatistic = false;
  int32_t ForceUseSkillLevel = 0;
  int32_t PartyId = 0;

  // Its position on the map or, before it has one, that of its spawn point.
  const net::Position& Position() const { return m_Position; }
  void SetPosition(const net::Position& position);
  // None if the point was removed.
  engine::Ref<VornSpawnObjectPoint> GetSpawnObjectPoint() const { return m_Point; }
  void SetParent(VornSpawnObjectPoint& point);

  int32_t Quantity() const;
  void SetItemRarity();
  void SetActiveObject(bool isActive);
  // Returns a monster's actor to its pool.
  void Pool();
  // The record that clients receive about it.
  engine::Shared<net::SpawnData> ToSpawnData(bool isAlwaysActive) const;

 private:
  engine::Ref<VornSpawnObjectPoint> m_Point;
  net::Position m_Position;
  bool m_HasPosition = false;
};

using Instances = std::vector<engine::Shared<InstanceData>>;

}  // namespace battle

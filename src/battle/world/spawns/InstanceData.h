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
  net::ItemRarity ItemRarity = {};         // the best of a backpack's contents
  engine::Shared<net::SlotData> SlotData;  // Set for what comes from a player's inventory.
  std::vector<engine::Shared<InstanceData>> InstanceList;  // what a backpack holds
  float Rotation = 0;                                      // degrees
  bool IsSpawn = false;                                    // has its place on the map
  bool IsRandom = false;                                   // lands somewhere around its spawn point
  bool IsOpened = false;
  // A monster's actor. The server keeps no scene object for things that merely lie somewhere.
  engine::Ref<engine::Object> RefferenceObject;
  // Who summoned the monster, or who earned the material.
  engine::Ref<VornActorBase> Owner;

  // Of summoned monsters.
  float Duration = 0;  // seconds of life; 0 for no limit
  bool IsUseOwnerStatistic = false;
  int32_t ForceUseSkillLevel = 0;
  int32_t PartyId = 0;

  // Where it was placed; until then, where its spawn point is.
  const net::Position& Position() const { return m_Position; }
  void SetPosition(const net::Position& position);
  // None once the point is gone.
  engine::Ref<VornSpawnObjectPoint> GetSpawnObjectPoint() const { return m_Point; }
  void SetParent(VornSpawnObjectPoint& point);

  int32_t Quantity() const;
  void SetItemRarity();
  void SetActiveObject(bool isActive);
  // Gives a monster's actor back to its pool.
  void Pool();
  // As clients are told of it.
  engine::Shared<net::SpawnData> ToSpawnData(bool isAlwaysActive) const;

 private:
  engine::Ref<VornSpawnObjectPoint> m_Point;
  net::Position m_Position;
  bool m_HasPosition = false;
};

using Instances = std::vector<engine::Shared<InstanceData>>;

}  // namespace battle

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "battle/world/grid/CellGrid.h"
#include "battle/world/grid/Parties.h"
#include "engine/core/Event.h"
#include "engine/reflect/List.h"
#include "framework/layers/ZarnMapSystem.h"
#include "framework/resources/ObjectType.h"
#include "net/protocol/position/Position.h"
#include "net/protocol/shop/ShopEnums.h"
#include "net/transport/Reliability.h"
#include "net/transport/SystemAddress.h"
#include "net/transport/ZarnUdpRakNetId.h"

namespace data {
class VornUserCache;
}
namespace net {
class ZarnUdpRakNetBaseServer;
struct SpawnResponse;
}  // namespace net

namespace battle {

class Audience;
class Perception;
class ViewMessages;
class VornActorBase;

class VornMapConfig : public framework::ZarnBaseConfig {
 public:
  int32_t WorldMapUnitSize = 0;
  int32_t CellSize = 8;  // metres
  FIELDS(BASE(ZarnBaseConfig), WorldMapUnitSize, CellSize)
};

// The positions of everything in a match, and its parties. On the battle server it also decides who
// sees what, informs clients of what enters and leaves their view, and sends records to everybody
// who sees a thing. Positions of things that are not registered are ignored.
class VornMapSystem : public framework::ZarnMapSystem {
 public:
  using Position = net::Position;
  using ObjectType = framework::ObjectType;
  using ObjectFinder = std::function<engine::Shared<net::SpawnResponse>(
      std::span<const int32_t> cellIds, float x, float z, float squaredRadius)>;

  // User id, position, and whether it is the local character. Not raised on the server.
  engine::Event<int32_t, const Position&, bool> OnUpdatePositionActor;
  engine::Event<int32_t, const Position&> OnUpdatePositionMonster;
  engine::Event<int32_t, const Position&> OnUpdatePositionBackpack;
  // Uid, the id of its row, position.
  engine::Event<int32_t, int32_t, const Position&> OnUpdatePositionShop;
  engine::Event<int32_t, int32_t, const Position&> OnUpdatePositionEquipment;
  // Uid, position, and whether it is open.
  engine::Event<int32_t, const Position&, bool> OnUpdatePositionChest;
  engine::Event<int32_t, const Position&, bool> OnUpdatePositionAirDrop;
  engine::Event<int32_t> OnRemoveActor;
  engine::Event<int32_t> OnRemoveMonster;
  engine::Event<int32_t> OnRemoveShop;
  engine::Event<int32_t> OnRemoveReward;
  engine::Event<int32_t> OnRemoveEquipment;
  engine::Event<const std::vector<int32_t>&> OnUpdateParty;
  engine::Event<int32_t, net::ZarnDropItemType> OnOpenBoxReward;

  int32_t MapSizeX = 0;  // metres
  int32_t MapSizeZ = 0;
  // Finds the things around a point for ActiveCellRequest. The server's spawn manager sets it.
  ObjectFinder FindObjects;

  VornMapSystem();
  ~VornMapSystem() override;
  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;
  void SetMapSize(int32_t x, int32_t z);
  // Removes everything when a match ends. There is no grid until the next SetMapSize.
  void Reset();
  int32_t GetMapSize() const { return std::max(MapSizeX, MapSizeZ); }
  int32_t GetSizeMap() const { return m_config->WorldMapUnitSize; }

  void RegisterActor(int32_t userId) { Register(GridKind::User, userId); }
  void RegisterMonster(int32_t uid) { Register(GridKind::Monster, uid); }
  void RegisterReward(int32_t uid) { Register(GridKind::Reward, uid); }
  void RegisterItem(int32_t uid) { Register(GridKind::Item, uid); }
  void RegisterEquipment(int32_t uid) { Register(GridKind::Equipment, uid); }
  void RegisterShop(int32_t uid) { Register(GridKind::Shop, uid); }
  void RegisterVirtualCurrency(int32_t uid) { Register(GridKind::VirtualCurrency, uid); }
  void RegisterSpawnPoint(int32_t uid) { Register(GridKind::SpawnPoint, uid); }
  void Register(GridKind kind, int32_t id);

  // Removing does not inform the clients. The caller must do that.
  void RemoveActor(int32_t userId) { Remove(GridKind::User, userId); }
  void RemoveMonster(int32_t uid) { Remove(GridKind::Monster, uid); }
  void RemoveReward(int32_t uid) { Remove(GridKind::Reward, uid); }
  void RemoveItem(int32_t uid) { Remove(GridKind::Item, uid); }
  void RemoveEquipment(int32_t uid) { Remove(GridKind::Equipment, uid); }
  void RemoveShop(int32_t uid) { Remove(GridKind::Shop, uid); }
  void RemoveVirtualCurrency(int32_t uid) { Remove(GridKind::VirtualCurrency, uid); }
  void RemoveSpawnPoint(int32_t uid) { Remove(GridKind::SpawnPoint, uid); }
  void Remove(GridKind kind, int32_t id);

  void UpdateActorPosition(int32_t userId, const Position& position);
  void UpdateMonsterPosition(int32_t uid, const Position& position);
  void UpdateItemPosition(int32_t uid, const Position& position);
  void UpdateShopPosition(int32_t uid, int32_t shopId, const Position& position);
  void UpdateRewardPosition(int32_t uid, const Position& position, bool isOpened,
                            net::ZarnDropItemType type);
  void UpdateEquipmentPosition(int32_t uid, int32_t equipmentId, const Position& position);
  void UpdateVirtualCurrencyPosition(int32_t uid, const Position& position);
  void UpdateSpawnPointPosition(int32_t uid, const Position& position);
  void OnOpenRewardBox(int32_t uid, net::ZarnDropItemType type) { OnOpenBoxReward(uid, type); }

  // Lists of members include the user. They are empty if the user has no party, and are valid until
  // the parties change.
  void SetParty(int32_t partyId, const std::vector<int32_t>& userIds,
                std::span<const int32_t> leavingUserIds = {});
  void AddToParty(int32_t partyId, int32_t userId);
  void CleanUpPartyDictionary(std::span<const int32_t> activeUserIds);
  const std::vector<int32_t>& GetPartyMember(int32_t userId) const;
  const std::vector<int32_t>& GetPartyMemberByPartyId(int32_t partyId) const;
  const Parties::Table& GetAllParty() const { return m_Parties.All(); }
  bool IsInParty(int32_t userId, int32_t targetUserId) const;

  // These searches return whole cells and do not test distances.
  CellGrid& Grid() { return m_Grid; }
  VornMapCell* GetCellFromPosition(float x, float z) { return m_Grid.CellAt(x, z); }
  VornMapCell* GetCellByUserID(int32_t userId) { return m_Grid.CellOf(GridKind::User, userId); }
  VornMapCell& GetCellByID(int32_t id) { return m_Grid.CellById(id); }
  // The ids of the cells that a circle touches.
  std::vector<int32_t> GetCellsFromArea(float x, float z, float radius);
  // Appends the characters in the cells of a square. Monsters follow unless the type is Character.
  // Allocates nothing if the list has enough capacity.
  void GetActorFromArea(std::vector<engine::Ref<VornActorBase>>& actorList,
                        const engine::Vector3& center, float halfSize, int32_t actorType);
  // The number of living characters in the cell and its neighbours.
  int32_t CheckDeadPlayerWithRelevenceUser(const VornMapCell& cell);

  // Sets the active cells around a player when no server decides what is in view.
  void UpdateUserActiveCellOffline(int32_t userId, const std::vector<int32_t>& cellIds);
  // The same by whole cells. On the server, opponents in the new cells see the user from now on,
  // and those in the lost cells no longer do.
  void UpdateEnterAndLeaveArea(int32_t userId, const std::vector<int32_t>& cellIds);
  std::vector<int32_t> GetActiveCellsIdByUserID(int32_t userId);

  // On a client: sets the actor that the camera follows. Without one, both tests below are false.
  void ChangeTarget(engine::Ref<VornActorBase> target) { m_TargetActor = target; }
  engine::Ref<VornActorBase> TargetActor() const { return m_TargetActor; }
  bool IsVisibleObjectInArea(const engine::Vector3& point) const;
  bool IsObjectNearyWithActor(const engine::Vector3& point) const;
  // Shows the characters near the followed one and hides the others, except for the user's party.
  void UpdateActorOnScreenWhenMoved(int32_t targetUserId);
  void ForceActiveActor(bool isActive, int32_t targetUserId);

  // The functions below do nothing except on the battle server.

  // From now on the user and its party see each other at any distance.
  void EnterPartyPerceptionArea(int32_t userId);
  // Sets whether everybody sees a thing, wherever it is.
  void AlwaysActiveUser(int32_t userId, bool isActive) {
    SetAlwaysActive(GridKind::User, userId, isActive);
  }
  void AlwaysActiveMonster(int32_t uid, bool isActive) {
    SetAlwaysActive(GridKind::Monster, uid, isActive);
  }
  void AlwaysActiveEquipment(int32_t uid, bool isActive) {
    SetAlwaysActive(GridKind::Equipment, uid, isActive);
  }
  void AlwaysActiveReward(int32_t uid, bool isActive) {
    SetAlwaysActive(GridKind::Reward, uid, isActive);
  }
  void AlwaysActiveShop(int32_t uid, bool isActive) {
    SetAlwaysActive(GridKind::Shop, uid, isActive);
  }
  void SetAlwaysActive(GridKind kind, int32_t id, bool isActive);
  bool IsAlwaysActive(GridKind kind, int32_t id) const;
  // The users who see a thing, sorted by id. A character sees itself.
  std::span<const int32_t> Perceivers(ObjectType objectType, int32_t uid) const;

  // Sends a record to everybody who sees the thing, or to everybody who does not, and to their
  // spectators. The record is encoded only once.
  void BroadcastDataInTheArea(net::ZarnUdpRakNetBaseServer& manager,
                              net::ZarnUdpRakNetMessageId messageId,
                              const net::ZarnIUdpRakNetMessage& record, int32_t uid,
                              ObjectType objectType, const net::SystemAddress& withoutAddress = {},
                              net::Reliability reliability = net::Reliability::ReliableOrdered);
  void BroadcastDataOutsideArea(net::ZarnUdpRakNetBaseServer& manager,
                                net::ZarnUdpRakNetMessageId messageId,
                                const net::ZarnIUdpRakNetMessage& record, int32_t uid,
                                ObjectType objectType);
  void SendDataToSpectator(int32_t userId, net::ZarnUdpRakNetBaseServer& manager,
                           net::ZarnUdpRakNetMessageId messageId,
                           const net::ZarnIUdpRakNetMessage& record,
                           net::Reliability reliability = net::Reliability::ReliableOrdered);
  // Each of them gets the record once.
  void SendDataToPartyAndSpectators(int32_t userId, net::ZarnUdpRakNetBaseServer& manager,
                                    net::ZarnUdpRakNetMessageId messageId,
                                    const net::ZarnIUdpRakNetMessage& record);
  bool IsSpectator(int32_t userId) const;
  // Call it for every user who becomes a spectator. From then on the user receives only copies of
  // the messages to others.
  void DisableEventMessage(int32_t userId);
  // Whether a user's client shows the character of another one. This does not depend on distance
  // for members of a party.
  bool IsUserSeenBy(int32_t userId, int32_t viewerId) const;
  // Sends a client everything that a character sees. The client removes all other characters.
  void ActiveCellRequest(const VornActorBase& viewer, const net::SystemAddress& address);
  // Copies the present statuses of the user's character into the user's detail record.
  void UpdateUserDetailStatus(int32_t userId);

 private:
  // Returns whether the thing is on the grid.
  bool Move(GridKind kind, int32_t id, const Position& position);
  float SquaredDistanceToTarget(const engine::Vector3& point) const;

  engine::Shared<VornMapConfig> m_config;
  engine::Ref<data::VornUserCache> m_UserCache;
  engine::Ref<VornActorBase> m_TargetActor;
  CellGrid m_Grid;
  Parties m_Parties;
  std::unordered_map<int32_t, std::vector<int32_t>> m_UsersActiveCell;
  // These are none except on the battle server.
  std::unique_ptr<Audience> m_Audience;
  std::unique_ptr<ViewMessages> m_Messages;
  std::unique_ptr<Perception> m_Perception;
};

}  // namespace battle

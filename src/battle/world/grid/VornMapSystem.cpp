/*
 * Keeps where the things of a match stand on a cell grid, and ties that grid to the parties, the
 * events for listeners and, on the server, the messages to clients. A position update goes to the
 * grid first, then to Perception if there is one, then to an event. Init creates the server
 * objects, so their null tests elsewhere separate server from client. Init must run before
 * anything that reads the user cache, and SetMapSize before things can be placed. The active cells
 * of a user are kept twice, in m_UsersActiveCell and in RelevanceUsers of each cell, and both must
 * change together.
 */
#include "battle/world/grid/VornMapSystem.h"

#include <limits>

#include "battle/actors/VornActorBase.h"
#include "battle/world/grid/Perception.h"
#include "battle/world/grid/ViewMessages.h"
#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/protocol/Managers.h"

namespace battle {

using net::ZarnDropItemType;

REGISTER_CLASS(VornMapConfig, "Zarn.Vorn.Map.VornMapConfig");
REGISTER_CLASS(VornMapSystem, "Zarn.Vorn.Map.VornMapSystem");

namespace {

// A static cast is safe, because these tables contain only actors of a match.
engine::Ref<VornActorBase> ActorIn(const engine::OrderedMap<int32_t, data::ActorRef>& table,
                                   int32_t id) {
  // Gives null both for an id that is not in the table and for an entry with an empty reference,
  // so callers test only the result.
  const data::ActorRef* actor = table.Find(id);
  return actor != nullptr ? static_cast<VornActorBase*>(actor->Get()) : nullptr;
}

}  // namespace

// The default config lets SetMapSize read a CellSize, 8, even if Init gets a config of another
// type.
VornMapSystem::VornMapSystem() : m_config(engine::New<VornMapConfig>()) {
  m_SystemName = "ZarnMapSystem";
}

// Defined here because the header only declares Audience, ViewMessages and Perception, and
// unique_ptr needs the complete types to delete them.
VornMapSystem::~VornMapSystem() = default;

void VornMapSystem::Init(engine::Shared<framework::ZarnBaseConfig> config) {
  ZarnMapSystem::Init(config);
  // A config of another type leaves the present one in place.
  if (const auto mapConfig = config.As<VornMapConfig>()) m_config = mapConfig;
  m_UserCache = data::UserCache();
  m_IsInit = true;
  if (!framework::IsServer()) return;

  m_Audience = std::make_unique<Audience>(m_UserCache);
  m_Messages =
      std::make_unique<ViewMessages>(m_UserCache, net::ManagerOf<net::Map::ServerManager>());
  // Perception takes references to the audience and the messages, so it has to be created after
  // both.
  m_Perception =
      std::make_unique<Perception>(m_Grid, m_Parties, *m_Audience, *m_Messages, m_UserCache);
}

// The grid is built from the larger side: a map of 400 by 300 is passed to Build as 400. Both
// sizes must be set before that call, because GetMapSize reads them.
void VornMapSystem::SetMapSize(int32_t x, int32_t z) {
  MapSizeX = x;
  MapSizeZ = z;
  m_Grid.Build(GetMapSize(), m_config->CellSize);
  // The stored ids belong to the former grid and would name other cells in the new one.
  m_UsersActiveCell.clear();
}

void VornMapSystem::Reset() {
  m_Grid.Clear();
  m_Parties = Parties();
  m_UsersActiveCell.clear();
  // Until the next ChangeTarget, both distance tests are false.
  m_TargetActor = nullptr;
}

void VornMapSystem::Register(GridKind kind, int32_t id) {
  // Perception hears of a thing only if the grid accepted it.
  if (m_Grid.Register(kind, id) && m_Perception) m_Perception->Register(kind, id);
}

// The grid decides whether anything happens: if it reports no removal, Perception is not told and
// no event is raised. Listeners run when the thing has already left the grid. Items, virtual
// currencies and spawn points have no event.
void VornMapSystem::Remove(GridKind kind, int32_t id) {
  if (!m_Grid.Remove(kind, id)) return;
  if (m_Perception) m_Perception->Remove(kind, id);
  switch (kind) {
    case GridKind::User:
      OnRemoveActor(id);
      // The empty list takes the user out of RelevanceUsers in its active cells. This follows the
      // event, so listeners can still read those cells.
      UpdateUserActiveCellOffline(id, {});
      break;
    case GridKind::Monster:
      OnRemoveMonster(id);
      break;
    case GridKind::Reward:
      OnRemoveReward(id);
      break;
    case GridKind::Equipment:
      OnRemoveEquipment(id);
      break;
    case GridKind::Shop:
      OnRemoveShop(id);
      break;
    default:
      break;
  }
}

void VornMapSystem::UpdateActorPosition(int32_t userId, const Position& position) {
  if (!m_Grid.IsBuilt()) return;
  m_Grid.Place(GridKind::User, userId, position.X, position.Z);
  // For users the two sides exclude each other: the server informs Perception, and a client raises
  // the event, but only for a user with an actor in the cache. The other kinds that go through
  // Move do both where Perception exists.
  if (m_Perception) {
    m_Perception->UserMoved(userId, position.ToVector2());
  } else if (const auto actor = ActorIn(m_UserCache->ActorDict, userId)) {
    OnUpdatePositionActor(userId, position,
                          actor->CharacterType == framework::ZarnCharacterType::Self);
  }
}

void VornMapSystem::UpdateMonsterPosition(int32_t uid, const Position& position) {
  if (Move(GridKind::Monster, uid, position)) OnUpdatePositionMonster(uid, position);
}

void VornMapSystem::UpdateItemPosition(int32_t uid, const Position& position) {
  Move(GridKind::Item, uid, position);
}

void VornMapSystem::UpdateShopPosition(int32_t uid, int32_t shopId, const Position& position) {
  if (Move(GridKind::Shop, uid, position)) OnUpdatePositionShop(uid, shopId, position);
}

void VornMapSystem::UpdateRewardPosition(int32_t uid, const Position& position, bool isOpened,
                                         ZarnDropItemType type) {
  // Types without a case below are still placed on the grid, but raise no event. A backpack has no
  // open state, so isOpened is dropped for it.
  if (!Move(GridKind::Reward, uid, position)) return;
  switch (type) {
    case ZarnDropItemType::MonsterBox:
    case ZarnDropItemType::RewardBox:
      OnUpdatePositionChest(uid, position, isOpened);
      break;
    case ZarnDropItemType::AirDropBox:
      OnUpdatePositionAirDrop(uid, position, isOpened);
      break;
    case ZarnDropItemType::Backpack:
      OnUpdatePositionBackpack(uid, position);
      break;
    default:
      break;
  }
}

void VornMapSystem::UpdateEquipmentPosition(int32_t uid, int32_t equipmentId,
                                            const Position& position) {
  if (Move(GridKind::Equipment, uid, position))
    OnUpdatePositionEquipment(uid, equipmentId, position);
}

void VornMapSystem::UpdateVirtualCurrencyPosition(int32_t uid, const Position& position) {
  // Goes to the grid directly and not through Move, so Perception gets no ObjectMoved. Spawn
  // points do the same.
  m_Grid.Place(GridKind::VirtualCurrency, uid, position.X, position.Z);
}

void VornMapSystem::UpdateSpawnPointPosition(int32_t uid, const Position& position) {
  m_Grid.Place(GridKind::SpawnPoint, uid, position.X, position.Z);
}

// Perception holds the grid by reference, so the thing is put into its cell before Perception is
// told. Callers use the result to raise no event for a thing that was not placed.
bool VornMapSystem::Move(GridKind kind, int32_t id, const Position& position) {
  if (!m_Grid.Place(kind, id, position.X, position.Z)) return false;
  if (m_Perception) m_Perception->ObjectMoved(kind, id, position.ToVector2());
  return true;
}

void VornMapSystem::SetParty(int32_t partyId, const std::vector<int32_t>& userIds,
                             std::span<const int32_t> leavingUserIds) {
  // A copy, because the argument may be the list that is replaced.
  const std::vector<int32_t> members = userIds;
  m_Parties.Set(partyId, members, leavingUserIds);
  // The event carries the copy, so a listener that changes the parties does not alter the list
  // under the other listeners.
  OnUpdateParty(members);
}

void VornMapSystem::AddToParty(int32_t partyId, int32_t userId) {
  m_Parties.Add(partyId, userId);
  // Copied for the event, because the list of the party is valid only until the parties change.
  OnUpdateParty(std::vector(m_Parties.MembersOfParty(partyId)));
}

void VornMapSystem::CleanUpPartyDictionary(std::span<const int32_t> activeUserIds) {
  // Unlike the two methods above, this raises no OnUpdateParty.
  m_Parties.KeepOnly(activeUserIds);
}

const std::vector<int32_t>& VornMapSystem::GetPartyMember(int32_t userId) const {
  return m_Parties.MembersWith(userId);
}

const std::vector<int32_t>& VornMapSystem::GetPartyMemberByPartyId(int32_t partyId) const {
  return m_Parties.MembersOfParty(partyId);
}

bool VornMapSystem::IsInParty(int32_t userId, int32_t targetUserId) const {
  return m_Parties.AreTogether(userId, targetUserId);
}

std::vector<int32_t> VornMapSystem::GetCellsFromArea(float x, float z, float radius) {
  std::vector<int32_t> cellIds;
  m_Grid.ForCellsInCircle(x, z, radius,
                          [&](const VornMapCell& cell) { cellIds.push_back(cell.UID); });
  return cellIds;
}

void VornMapSystem::GetActorFromArea(std::vector<engine::Ref<VornActorBase>>& actorList,
                                     const engine::Vector3& center, float halfSize,
                                     int32_t actorType) {
  // Each call walks the whole square for one kind, so all characters come before the first
  // monster. Ids without an actor in the table are skipped.
  const auto gather = [&](GridKind kind, const auto& table) {
    m_Grid.ForCellsInSquare(center.x, center.z, halfSize, [&](const VornMapCell& cell) {
      for (int32_t id : cell.Ids(kind)) {
        if (const auto actor = ActorIn(table, id)) actorList.push_back(actor);
      }
    });
  };
  gather(GridKind::User, m_UserCache->ActorDict);
  if (actorType != int32_t(net::eActorType::Character)) {
    gather(GridKind::Monster, m_UserCache->MonsterDict);
  }
}

// Counts the living, whatever the name suggests: three characters nearby, one of them dead, give
// 2. Monsters are not counted.
int32_t VornMapSystem::CheckDeadPlayerWithRelevenceUser(const VornMapCell& cell) {
  int32_t living = 0;
  m_Grid.ForCellsAround(cell, [&](const VornMapCell& neighbour) {
    for (int32_t userId : neighbour.Ids(GridKind::User)) {
      const auto actor = ActorIn(m_UserCache->ActorDict, userId);
      if (actor && !actor->GetIsDead()) ++living;
    }
  });
  return living;
}

void VornMapSystem::UpdateUserActiveCellOffline(int32_t userId,
                                                const std::vector<int32_t>& cellIds) {
  // The user is first taken out of its old cells and then entered in the new ones, which keeps
  // this list and RelevanceUsers in step. The ids must belong to the present grid.
  std::vector<int32_t>& active = m_UsersActiveCell[userId];
  for (int32_t id : active) std::erase(GetCellByID(id).RelevanceUsers, userId);
  active.clear();
  for (int32_t id : cellIds) {
    // Enters the user once per cell: the ids 4, 4, 5 become the active cells 4 and 5.
    if (std::find(active.begin(), active.end(), id) != active.end()) continue;
    GetCellByID(id).RelevanceUsers.push_back(userId);
    active.push_back(id);
  }
}

void VornMapSystem::UpdateEnterAndLeaveArea(int32_t userId, const std::vector<int32_t>& cellIds) {
  // A copy, because the next call clears the stored list in place. A user without an entry gets an
  // empty one, so all its cells count as new.
  const std::vector<int32_t> before = m_UsersActiveCell[userId];
  UpdateUserActiveCellOffline(userId, cellIds);
  // An always active user is seen by everybody already, so changing cells must neither show nor
  // hide it.
  if (!m_Messages || IsAlwaysActive(GridKind::User, userId)) return;

  // Visits the cells that are in the first list but not in the second. If the user goes from cells
  // 3 and 4 to 4 and 5, opponents in 5 get Show, those in 3 get Hide, and those in 4 get nothing.
  // Party members are left out, because they see each other regardless of cells.
  const auto forOpponentsIn = [&](const auto& cells, const auto& exceptCells, auto tell) {
    for (int32_t cellId : cells) {
      if (std::ranges::count(exceptCells, cellId) > 0) continue;
      for (int32_t otherId : GetCellByID(cellId).Ids(GridKind::User)) {
        if (otherId != userId && !IsInParty(userId, otherId)) tell(m_Audience->OfViewer(otherId));
      }
    }
  };
  const std::vector<int32_t>& now = m_UsersActiveCell[userId];
  forOpponentsIn(now, before,
                 [&](auto to) { m_Messages->Show(GridKind::User, userId, false, to); });
  forOpponentsIn(before, now, [&](auto to) { m_Messages->Hide(GridKind::User, userId, to); });
}

// Falls back to the cell in which the user stands if no cells are active. An emptied entry, as
// Remove leaves it, counts as none.
std::vector<int32_t> VornMapSystem::GetActiveCellsIdByUserID(int32_t userId) {
  const auto active = m_UsersActiveCell.find(userId);
  if (active != m_UsersActiveCell.end() && !active->second.empty()) return active->second;
  const VornMapCell* cell = GetCellByUserID(userId);
  return cell != nullptr ? std::vector{cell->UID} : std::vector<int32_t>();
}

float VornMapSystem::SquaredDistanceToTarget(const engine::Vector3& point) const {
  // Infinity fails the comparison with any finite limit, so the callers need no test for a missing
  // target.
  if (!m_TargetActor) return std::numeric_limits<float>::infinity();
  return (m_TargetActor->GetObject().Position() - point).LengthSquared();
}

bool VornMapSystem::IsVisibleObjectInArea(const engine::Vector3& point) const {
  const float distance = data::GameConfigModel::I().VisibleDistance;
  // Squares are compared to avoid a root. With a distance of 20, a point 12 away along x and 16
  // along z gives 144 + 256 = 400, which still counts as visible.
  return SquaredDistanceToTarget(point) <= distance * distance;
}

// A setting of 25 therefore reaches up to a distance of 5.
bool VornMapSystem::IsObjectNearyWithActor(const engine::Vector3& point) const {
  // The setting is already a squared distance.
  return SquaredDistanceToTarget(point) <= data::GameConfigModel::I().VisibleTriggerDistance;
}

// Distances are measured from m_TargetActor, while targetUserId only tells whom to leave alone:
// that user and its party. Without a followed actor, all others are hidden.
void VornMapSystem::UpdateActorOnScreenWhenMoved(int32_t targetUserId) {
  for (const auto& [userId, actor] : m_UserCache->ActorDict) {
    if (!actor || userId == targetUserId || IsInParty(userId, targetUserId)) continue;
    actor->SetActive(IsVisibleObjectInArea(actor->GetObject().Position()));
  }
}

void VornMapSystem::ForceActiveActor(bool isActive, int32_t targetUserId) {
  if (const auto actor = ActorIn(m_UserCache->ActorDict, targetUserId)) actor->SetActive(isActive);
}

void VornMapSystem::EnterPartyPerceptionArea(int32_t userId) {
  if (m_Perception) m_Perception->EnterPartyPerceptionArea(userId);
}

void VornMapSystem::SetAlwaysActive(GridKind kind, int32_t id, bool isActive) {
  if (m_Perception) m_Perception->SetAlwaysActive(kind, id, isActive);
}

bool VornMapSystem::IsAlwaysActive(GridKind kind, int32_t id) const {
  return m_Perception && m_Perception->IsAlwaysActive(kind, id);
}

// Empty on a client and for object types that have no grid kind.
std::span<const int32_t> VornMapSystem::Perceivers(ObjectType objectType, int32_t uid) const {
  const std::optional<GridKind> kind = GridKindOf(objectType);
  return m_Perception && kind ? m_Perception->Perceivers(*kind, uid) : std::span<const int32_t>();
}

void VornMapSystem::BroadcastDataInTheArea(net::ZarnUdpRakNetBaseServer& manager,
                                           net::ZarnUdpRakNetMessageId messageId,
                                           const net::ZarnIUdpRakNetMessage& record, int32_t uid,
                                           ObjectType objectType,
                                           const net::SystemAddress& withoutAddress,
                                           net::Reliability reliability) {
  if (!m_Audience) return;
  const std::optional<GridKind> kind = GridKindOf(objectType);
  // An always active thing concerns every client, so the manager broadcasts it without a list of
  // perceivers. The excluded address applies on both paths.
  if (kind && IsAlwaysActive(*kind, uid))
    return manager.BroadcastData(messageId, withoutAddress, record, reliability);
  manager.SendData(messageId, m_Audience->OfPerceivers(Perceivers(objectType, uid), withoutAddress),
                   record, reliability);
}

void VornMapSystem::BroadcastDataOutsideArea(net::ZarnUdpRakNetBaseServer& manager,
                                             net::ZarnUdpRakNetMessageId messageId,
                                             const net::ZarnIUdpRakNetMessage& record, int32_t uid,
                                             ObjectType objectType) {
  if (!m_Audience) return;
  manager.SendData(messageId, m_Audience->OfAllExcept(Perceivers(objectType, uid)), record);
}

void VornMapSystem::SendDataToSpectator(int32_t userId, net::ZarnUdpRakNetBaseServer& manager,
                                        net::ZarnUdpRakNetMessageId messageId,
                                        const net::ZarnIUdpRakNetMessage& record,
                                        net::Reliability reliability) {
  if (m_Audience)
    manager.SendData(messageId, m_Audience->OfSpectators(userId), record, reliability);
}

// Passes the party members as if they were perceivers, so their spectators are found in the same
// way as in BroadcastDataInTheArea.
void VornMapSystem::SendDataToPartyAndSpectators(int32_t userId,
                                                 net::ZarnUdpRakNetBaseServer& manager,
                                                 net::ZarnUdpRakNetMessageId messageId,
                                                 const net::ZarnIUdpRakNetMessage& record) {
  if (m_Audience)
    manager.SendData(messageId, m_Audience->OfPerceivers(GetPartyMember(userId), {}), record);
}

bool VornMapSystem::IsSpectator(int32_t userId) const {
  return m_Audience && m_Audience->IsSpectator(userId);
}

void VornMapSystem::DisableEventMessage(int32_t userId) {
  if (m_Audience) m_Audience->DisableEventMessage(userId);
}

bool VornMapSystem::IsUserSeenBy(int32_t userId, int32_t viewerId) const {
  return m_Perception && m_Perception->IsUserSeenBy(userId, viewerId);
}

void VornMapSystem::ActiveCellRequest(const VornActorBase& viewer,
                                      const net::SystemAddress& address) {
  // Init creates the messages and Perception together, so this test also covers the use of
  // m_Perception below.
  if (!m_Messages) return;
  std::vector<int32_t> userIds;
  for (const auto& [userId, actor] : m_UserCache->ActorDict) {
    if (IsUserSeenBy(userId, viewer.UID())) userIds.push_back(userId);
  }
  // Characters are chosen by who sees whom, but objects by distance. Cells reach beyond the
  // circle, so the finder also gets the centre and the squared radius, 900 for a field of view of
  // 30.
  const float radius = data::GameConfigModel::I().FieldOfView;
  const auto [x, z] = viewer.Position().XZ();
  m_Messages->SendSnapshot(userIds,
                           FindObjects
                               ? FindObjects(GetCellsFromArea(x, z, radius), x, z, radius * radius)
                               : engine::New<net::SpawnResponse>(),
                           address);
  // Must follow the snapshot, because on receiving that the client removes all characters not in
  // it.
  m_Perception->ShowAlwaysActive(address);
}

void VornMapSystem::UpdateUserDetailStatus(int32_t userId) {
  if (m_Messages) m_Messages->UpdateUserDetailStatus(userId);
}

}  // namespace battle

/*
 * Builds the records that make clients create or remove things, and hands them to the server
 * object for sending. Show picks the record by kind and looks the thing up first, so nothing goes
 * out for an id that is gone. Hide needs only the kind and the id, and therefore also works after
 * the thing has left the cache. User details live in the cache and are brought up to date right
 * before they are sent.
 */
#include "battle/world/grid/ViewMessages.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/spawns/InstanceData.h"
#include "net/protocol/MessageIds.h"
#include "net/transport/ZarnUdpRakNetBaseServer.h"

namespace battle {

using framework::ObjectType;
using MessageId = net::Map::MessageId;

namespace {

// Boxes come first, because clients know both sorts by that type.
constexpr std::pair<ObjectType, GridKind> Kinds[] = {
    {ObjectType::Character, GridKind::User},
    {ObjectType::Monster, GridKind::Monster},
    {ObjectType::Reward, GridKind::Reward},
    {ObjectType::AlertDrop, GridKind::Reward},
    {ObjectType::Item, GridKind::Item},
    {ObjectType::Trap, GridKind::Item},
    {ObjectType::Equipment, GridKind::Equipment},
    {ObjectType::Shop, GridKind::Shop},
    {ObjectType::Currency, GridKind::VirtualCurrency},
};

// The first row of a kind wins. A trap counts as GridKind::Item, so its removal goes out as
// ObjectType::Item.
ObjectType ObjectTypeOf(GridKind kind) {
  for (const auto& [objectType, itsKind] : Kinds) {
    if (itsKind == kind) return objectType;
  }
  return ObjectType::MonsterSpawnpoint;
}

// The bush itself only notices this in the next physics step, after clients have been told.
bool HasWarpedOutOfBush(const VornActorBase& actor) {
  // The count still includes the old bush, while the position is already the new one.
  return actor.HidingColliderCount() > 0 &&
         !ObjectManager::GetClosestHidingArea(actor.Position(), actor.ActorRadius());
}

}  // namespace

std::optional<GridKind> GridKindOf(ObjectType objectType) {
  for (const auto& [itsType, kind] : Kinds) {
    if (itsType == objectType) return kind;
  }
  return std::nullopt;
}

data::VornUserCache::InstanceDict& InstancesOfKind(data::VornUserCache& cache, GridKind kind) {
  switch (kind) {
    case GridKind::Item:
      return cache.ItemDict;
    case GridKind::Equipment:
      return cache.EquipmentDict;
    case GridKind::Reward:
      return cache.RewardDict;
    case GridKind::Shop:
      return cache.ShopDict;
    case GridKind::VirtualCurrency:
      return cache.VirtualCurrencyDict;
    default:
      // Show sends all kinds other than User and Monster through ShowObject to this function, so a
      // kind without a table ends in this exception.
      throw std::invalid_argument("things of this kind do not lie on the map");
  }
}

// Fills a record that may be used again: ids and state are overwritten, and position objects are
// created only where missing. A monster that stands still gets its own position as target.
void DescribeMonster(VornActorMonster& monster, net::MonsterDetail& detail) {
  const auto set = [](Shared<net::Position>& position, const Vector3& point) {
    if (!position) position = engine::New<net::Position>();
    *position = net::Position(point);
  };
  const ActorRef owner = monster.AssistActor();
  detail.MonsterId = monster.ActorID();
  detail.MonsterUID = monster.UID();
  // Without an owner the record carries -1 as id and 0 as type.
  detail.MonsterAssistId = owner ? owner->UID() : -1;
  detail.MonsterAssistType = owner ? owner->ActorType() : 0;
  detail.MonsterPartyId = monster.PartyId();
  set(detail.MonsterPosition, monster.Position());
  set(detail.MonsterDirection, monster.Forward());
  set(detail.MonsterTarget, monster.IsMoving ? monster.TargetPosition : monster.Position());
  detail.Health = monster.Dynamic().HitPoint;
  detail.AlwaysActive = monster.AlwaysActive();
  detail.IsTargetting = monster.IsTargetting;
}

Shared<net::MonsterDetail> DescribeMonster(VornActorMonster& monster) {
  auto detail = engine::New<net::MonsterDetail>();
  DescribeMonster(monster, *detail);
  return detail;
}

// Only object records take isAlwaysActive from the caller; a monster's record reads it from the
// monster itself.
void ViewMessages::Show(GridKind kind, int32_t id, bool isAlwaysActive, Audience::Addresses to) {
  if (to.empty()) return;
  switch (kind) {
    case GridKind::User:
      return ShowUser(id, to);
    case GridKind::Monster:
      return ShowMonster(id, to);
    default:
      return ShowObject(kind, id, isAlwaysActive, to);
  }
}

void ViewMessages::Hide(GridKind kind, int32_t id, Audience::Addresses to) {
  if (to.empty()) return;
  if (kind == GridKind::User) {
    net::LeaveAreaBroadcast leave;
    leave.UserId = id;
    m_Manager->SendData(MessageId::LeaveAreaBroadcast, to, leave);
  } else {
    net::DespawnBroadcast despawn;
    despawn.Uid = id;
    despawn.ObjectType = ObjectTypeOf(kind);
    m_Manager->SendData(MessageId::DespawnBroadcast, to, despawn);
  }
}

void ViewMessages::SendSnapshot(std::span<const int32_t> userIds,
                                Shared<net::SpawnResponse> objects, const net::SystemAddress& to) {
  // Unknown users are left out, and the response is sent even if the list ends up empty.
  auto details = engine::List<Shared<net::UserFullDetail>>::New();
  for (int32_t userId : userIds) {
    if (const auto detail = UpdateUserDetailStatus(userId)) details.Add(detail);
  }
  net::SendActiveCellsResponse response;
  response.SetUserFullDetailList(details);
  response.SpawnResponse = std::move(objects);
  m_Manager->SendData(MessageId::SendActiveCellsResponse, to, response);
}

Shared<net::UserFullDetail> ViewMessages::UpdateUserDetailStatus(int32_t userId) {
  const Shared<net::UserFullDetail>* found = m_UserCache->UserDetailDict.Find(userId);
  if (found == nullptr) return nullptr;
  // This is the cache's own record, so the updates below persist and are seen by all who share it.
  net::UserFullDetail& detail = **found;
  // Without a character, the cached record is returned with the values it already has.
  if (const CharacterRef actor = FindCharacter(userId)) {
    const DynamicStatistics& state = actor->Dynamic();
    // A new position, because records that were sent before share the old one.
    detail.UserPosition = engine::New<net::Position>(actor->Position());
    detail.Angle = actor->GetObject().EulerAngles().y;
    detail.EffectStatusDataList = actor->ActorStatusEffect().Snapshot();
    // IsHiding may still be true just after a warp out of a bush; the second test keeps such a
    // character from being sent as hidden.
    detail.IsHiding = state.IsHiding && !HasWarpedOutOfBush(*actor);
    detail.IsInvisibility = state.IsInvisibility;
    detail.IsStun = state.IsStun;
    detail.IsSilence = state.IsSilence;
    detail.HpRatio = actor->ActorStatistics().HitPointRatio();
    detail.Level = state.Level;
  }
  return *found;
}

void ViewMessages::ShowUser(int32_t userId, Audience::Addresses to) {
  // Refreshes first, so that viewers get the character's present position and health ratio.
  const Shared<net::UserFullDetail> detail = UpdateUserDetailStatus(userId);
  if (!detail) return;
  net::EnterAreaBroadcast enter;
  enter.SetUserDetail(*detail);
  m_Manager->SendData(MessageId::EnterAreaBroadcast, to, enter);
}

void ViewMessages::ShowMonster(int32_t uid, Audience::Addresses to) {
  const MonsterRef monster = FindMonster(uid);
  if (!monster) return;
  net::SpawnMonsterBroadcast spawn;
  spawn.SpawnMonster = DescribeMonster(*monster);
  m_Manager->SendData(MessageId::SpawnMonsterBroadcast, to, spawn);
}

void ViewMessages::ShowObject(GridKind kind, int32_t uid, bool isAlwaysActive,
                              Audience::Addresses to) {
  const Shared<InstanceData>* instance = InstancesOfKind(*m_UserCache, kind).Find(uid);
  // The thing may be gone from the cache by now; then there is nothing to describe.
  if (instance == nullptr) return;
  net::SpawnObjectBroadcast spawn;
  spawn.SpawnObject = (*instance)->ToSpawnData(isAlwaysActive);
  m_Manager->SendData(MessageId::SpawnObjectBroadcast, to, spawn);
}

}  // namespace battle

/*
 * Takes the server's spawn and despawn messages and hands the work to helpers: m_Objects holds the
 * boxes, shops and items, m_Monsters creates the monsters, m_Near tracks what is within reach, and
 * m_Loot handles opening, searching and looting. Init builds and connects them, so it must run
 * before the other methods are used. New objects come back through SetUp, which adds handlers and
 * tells the HUD. OnUpdate checks which objects are near and passes the result to m_Near. The
 * inherited events carry news to the HUD until Clear drops their handlers.
 */
#include "battle/client/spawns/VornSpawnManager.h"

#include <algorithm>
#include <cmath>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/Scratch.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/client/spawns/LocalSummons.h"
#include "battle/client/spawns/LootReplay.h"
#include "battle/client/spawns/MonsterQueue.h"
#include "battle/client/spawns/NearObjects.h"
#include "battle/client/spawns/SpawnedObjects.h"
#include "battle/client/spawns/VornMonsterManager.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battle/world/movement/NavigationSystem.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/Managers.h"

namespace battle::client {

using framework::ZarnFramework;

REGISTER_CLASS(VornSpawnManager, "Zarn.Vorn.Controller.Spawn.Client.VornSpawnManager");

namespace {

constexpr int ScanPartition = 2;  // number of frames between two searches for near objects
constexpr float BoxReach = 1;     // distance in metres at which a walk to a box ends at the latest

// Records that arrive after the match must not create objects in the hall.
bool IsInMatch(VornMapSystem& map) {
  return data::UserCache()->IsLoggedIn && map.Grid().IsBuilt();
}

}  // namespace

// Defined here because the header only declares the helper classes, and unique_ptr needs the whole
// type to delete one.
VornSpawnManager::VornSpawnManager() = default;
VornSpawnManager::~VornSpawnManager() = default;

void VornSpawnManager::Init() {
  GetObject().GetOrAddComponent<LocalSummons>();
  // Init may run again: the summons component is then ensured, but the helpers and handlers are
  // set up only once, with m_Objects as the mark.
  if (m_Objects) return;
  GetObject().KeepAcrossScenes();
  m_MapSystem = ZarnFramework::GetSystem<VornMapSystem>();
  m_Objects = std::make_unique<SpawnedObjects>(m_MapSystem,
                                               engine::Object::Create("DropItem", &GetObject()));
  m_Objects->OnCreated = {this, &VornSpawnManager::SetUp};
  // The callback goes through the manager because m_Loot does not exist yet. LootReplay needs the
  // other two helpers, so it is made after them.
  m_Near = std::make_unique<NearObjects>(
      *this, [self = Ref(this)](VornSpawnObject& box) { self->PlayerOpenBoxRequest(box); });
  m_Loot = std::make_unique<LootReplay>(*this, *m_Objects, *m_Near);
  m_Monsters = GetObject().AddComponent<MonsterQueue>();
  m_Monsters->Init(*this);
  VornMonsterManager::I();

  if (const auto map = net::ManagerOf<net::Map::Manager>()) {
    using Id = net::Map::MessageId;
    map->SetCallBack(Id::SpawnObjectBroadcast, this, &VornSpawnManager::OnSpawnObjectBroadCast);
    map->SetCallBack(Id::SpawnMonsterBroadcast, this, &VornSpawnManager::OnSpawnMonsterBroadCast);
    map->SetCallBack(Id::DespawnBroadcast, this, &VornSpawnManager::OnDespawnBroadCast);
  }
  if (const auto spawn = net::ManagerOf<net::Spawn::Manager>()) {
    using Id = net::Spawn::MessageId;
    spawn->SetCallBack(Id::NotificationAirdropBroadcast, this,
                       &VornSpawnManager::OnNotificationAirdropBroadcast);
    spawn->SetCallBack(Id::NotificationMonsterBroadcast, this,
                       &VornSpawnManager::OnNotificationMonsterBroadcast);
  }
}

void VornSpawnManager::OnUpdate() {
  if (engine::Time::Frame() % ScanPartition != 0 || m_Objects->All().Count() == 0) return;
  const CharacterRef own = LocalCharacter();
  // Without this, things would be offered to a character that cannot take them, such as one that
  // StopWork has marked as not landed.
  if (!own || !own->IsLanded || own->GetIsIncapacitated() || own->GetIsDead()) return;
  if (data::UserCache()->TimeState == net::MatchTimeState::MatchEnd) return;

  // A copy, because a handler may pick up what it is offered at once.
  const Scratch<std::pair<int32_t, Ref<VornSpawnObject>>> objects(m_Objects->All());
  for (const auto& [uid, object] : objects) {
    if (!object || !object->IsActiveAndEnabled()) continue;
    // Nearness is passed alone as well as together with readiness, so that an object within reach
    // of a character who is not ready can be told from one out of reach.
    const bool isNear = m_MapSystem->IsObjectNearyWithActor(object->GetObject().Position());
    m_Near->CheckObjectStatus(*object, isNear, m_Loot->IsProcessing(), isNear && own->IsReady());
  }
}

void VornSpawnManager::Clear() {
  m_Objects->DisposeAll();
  m_Near->Clear();
  m_Monsters->Clear();
  m_Loot->EndProcessing();
  // The handlers go last, so that the HUD still gets this event. The assignment replaces only the
  // SpawnEvents part; the helpers and their connections stay for the next match.
  OnEmptyNearBoxAndShop();
  static_cast<SpawnEvents&>(*this) = {};
}

void VornSpawnManager::ForgetSurroundings(bool includesAlwaysActive) {
  m_Loot->EndProcessing();
  // Disposing of the existing objects alone would miss what is still being created, and it would
  // appear later.
  m_Objects->CancelLoading(includesAlwaysActive);
  m_Monsters->CancelAll(includesAlwaysActive);
  const Scratch<std::pair<int32_t, Ref<VornSpawnObject>>> objects(m_Objects->All());
  for (const auto& [uid, object] : objects) {
    if (object && (includesAlwaysActive || !object->Data()->AlwaysActive)) Dispose(*object);
  }
  // RemoveMonseter erases from MonsterDict, so the uids are collected first. Entries whose monster
  // is gone are removed too. If one of three living monsters is always active and the flag is
  // false, two uids are collected.
  std::vector<int32_t> monsterUids;
  for (const auto& [uid, entry] : data::UserCache()->MonsterDict) {
    const MonsterRef monster = FindMonster(uid);
    if (includesAlwaysActive || !monster || !monster->AlwaysActive()) monsterUids.push_back(uid);
  }
  for (const int32_t uid : monsterUids) VornMonsterManager::I().RemoveMonseter(uid, false);
}

void VornSpawnManager::OnBroadCastSpawnResponse(const net::SpawnResponse& response) {
  if (response.ItemList) DoSpawnObject(response.ItemList);
  if (response.MonsterList) DoSpawnMonster(response.MonsterList);
}

void VornSpawnManager::DoSpawnObject(const engine::List<Shared<net::SpawnData>>& list) {
  for (const Shared<net::SpawnData>& data : list) m_Objects->Spawn(data);
}

void VornSpawnManager::SetUp(VornSpawnObject& object) {
  if (IsBox(object.DropItemType())) {
    // The object drops these handlers in its Dispose, so one reused from the pool does not collect
    // them twice.
    object.MoveToBoxCallback = {this, &VornSpawnManager::MoveToBoxCallback};
    object.OnOpenRewardBox.Add(m_MapSystem.Get(), &VornMapSystem::OnOpenRewardBox);
    object.OnOpenRewardBox.Add(this, &VornSpawnManager::RemoveNearBoxByUID);
  }
  // The HUD hears of the object before SendToOwner, which may dispose of it and raise
  // OnItemDisposed.
  OnObjectSpawned(object);
  if (object.OwnUID() > 0) SendToOwner(object);
}

void VornSpawnManager::SendToOwner(VornSpawnObject& object) {
  const CharacterRef owner = FindCharacter(object.OwnUID());
  if (!owner || owner->GetIsDead()) return Dispose(object);
  // Only the local player's item is claimed on arrival; those of others just fly. The callback is
  // set before SetOwner starts the flight.
  if (object.OwnUID() == data::UserCache()->UserId()) {
    object.OnEndMoveToOwner = [loot = Ref(m_Loot.get()), item = Ref(&object)] {
      loot->Claim(*item);
    };
  }
  object.SetOwner(owner);
}

void VornSpawnManager::MoveToBoxCallback(VornSpawnObject& box) {
  if (IsObserving()) return;
  NavigationSystem& navigation = *ZarnFramework::GetSystem<NavigationSystem>();
  navigation.StopAutoNavigation();
  // The button appears within this distance. The setting is its square.
  const float reach = std::sqrt(data::GameConfigModel::I().VisibleTriggerDistance);
  // With a setting of 4 the reach is 2 metres and the walk ends at 1. With 0.25 the reach is 0.5
  // and the walk ends there, since at 1 metre no button would appear yet.
  navigation.NavigateByNavmesh(LocalCharacter(), &box.GetObject(), std::min(BoxReach, reach),
                               false);
}

void VornSpawnManager::DoSpawnMonster(const engine::List<Shared<net::MonsterDetail>>& list) {
  for (const Shared<net::MonsterDetail>& detail : list) {
    if (!detail || !detail->MonsterPosition) continue;
    // A known monster takes only its health from the record; its destination comes with the move
    // messages.
    if (const MonsterRef known = FindMonster(detail->MonsterUID)) {
      // It is always shown, but this phone has not heard of the hits that it took out of view.
      known->Dynamic().HitPoint = detail->Health;
      known->OnHitPoint(known->ActorStatistics().HitPointRatio());
      continue;
    }
    // InitializeMonster looks the record up by uid when the monster is ready; without it, the
    // monster would stay unplaced.
    VornMonsterManager::I().SetCurrentDetail(detail);
    SpawnMonster(
        detail->MonsterId, detail->MonsterUID,
        [](VornActorMonster& monster) { VornMonsterManager::I().InitializeMonster(monster); },
        detail->MonsterAssistId, detail->MonsterAssistType, detail->AlwaysActive);
  }
}

void VornSpawnManager::SpawnMonster(int32_t monsterId, int32_t monsterUid, MonsterCallback callback,
                                    int32_t ownerId, int32_t ownerType, bool isAlwaysActive) {
  const Shared<data::CharacterMonster> row = VornSpawnerSystem::LoadMonster(monsterId);
  if (!row)
    return engine::LogError("Can't SpawnMonster, cuz no monsterData id: " +
                            std::to_string(monsterId));
  m_Monsters->Add({monsterUid, row, ownerId, ownerType, std::move(callback), isAlwaysActive});
}

bool VornSpawnManager::IsSpawning(int32_t uid) const {
  return m_Monsters->IsSpawning(uid);
}

// This clears the queue only. The record kept for the monster goes with RemoveMonseter, which the
// despawn and defeat handlers call next.
void VornSpawnManager::CancelSpawnMonster(int32_t uid) {
  m_Monsters->Cancel(uid);
}

Ref<VornSpawnObject> VornSpawnManager::FindSpawnObject(int32_t uid) const {
  return m_Objects->Find(uid);
}

Ref<VornSpawnObject> VornSpawnManager::FindSpawnObjectById(int32_t id) const {
  // Several objects can share a row; the first in the table's order is returned.
  for (const auto& [uid, object] : m_Objects->All()) {
    if (object && object->Data()->ID == id) return object;
  }
  return nullptr;
}

void VornSpawnManager::Dispose(VornSpawnObject& object) {
  // The uid is read first and sent last, when the object has already been given back to its pool.
  // m_Near must let go of it before that.
  const int32_t uid = object.UID();
  m_Near->Leave(object);
  m_Objects->Dispose(uid);
  OnItemDisposed(uid);
}

void VornSpawnManager::PlayerOpenBoxRequest(VornSpawnObject& box) {
  m_Loot->PlayerOpenBoxRequest(box);
}

void VornSpawnManager::PlayerSearchItemRequest(VornSpawnObject& item) {
  m_Loot->PlayerSearchItemRequest(item);
}

void VornSpawnManager::LootItemRequest(const net::SlotData& slot) {
  m_Loot->LootItemRequest(slot);
}

void VornSpawnManager::DoLootItem(int32_t uid, int32_t itemId, framework::ObjectType objectType,
                                  int32_t parentUid) {
  m_Loot->DoLootItem(uid, itemId, objectType, parentUid);
}

void VornSpawnManager::StopWork(bool isStopped) {
  if (const CharacterRef own = LocalCharacter()) own->IsLanded = !isStopped;
}

void VornSpawnManager::Disable() {
  m_Near->Clear();
  OnRemoveAllNearItems();
  OnEmptyNearBoxAndShop();
}

void VornSpawnManager::CancelInteract() {
  m_Loot->EndProcessing();
}

void VornSpawnManager::OnUserOpenBox(int32_t itemUID) {
  m_Loot->EndProcessing();
  RemoveNearBoxByUID(itemUID, {});
}

void VornSpawnManager::RemoveNearBoxByUID(int32_t uid, net::ZarnDropItemType) {
  if (const Ref<VornSpawnObject> box = FindSpawnObject(uid)) m_Near->Leave(*box);
}

void VornSpawnManager::OnSpawnObjectBroadCast(const Shared<net::SpawnObjectBroadcast>& broadcast) {
  if (IsInMatch(*m_MapSystem)) m_Objects->Spawn(broadcast->SpawnObject);
}

void VornSpawnManager::OnSpawnMonsterBroadCast(
    const Shared<net::SpawnMonsterBroadcast>& broadcast) {
  if (IsInMatch(*m_MapSystem)) DoSpawnMonster({broadcast->SpawnMonster});
}

void VornSpawnManager::OnDespawnBroadCast(const Shared<net::DespawnBroadcast>& broadcast) {
  if (!IsInMatch(*m_MapSystem)) return;
  if (broadcast->ObjectType == framework::ObjectType::Monster) {
    // The monster may be queued or already placed, so both are tried. The false makes it vanish
    // without a death animation.
    CancelSpawnMonster(broadcast->Uid);
    VornMonsterManager::I().RemoveMonseter(broadcast->Uid, false);
  } else if (const Ref<VornSpawnObject> object = FindSpawnObject(broadcast->Uid)) {
    // Goes through the manager's Dispose, so that m_Near and the HUD learn of it. An object that
    // is still loading is unknown to both.
    Dispose(*object);
  } else {
    m_Objects->Dispose(broadcast->Uid);  // It may still be loading.
  }
}

void VornSpawnManager::OnNotificationAirdropBroadcast(
    const Shared<net::NotificationAirdropBroadcast>& notice) {
  OnNotificationAirdrop(notice->ID, *notice->Position, notice->TimeLeft);
}

void VornSpawnManager::OnNotificationMonsterBroadcast(
    const Shared<net::NotificationMonsterBroadcast>& notice) {
  // A notice with no time left, such as 0 seconds, is dropped. Airdrop notices are passed on
  // whatever their time is.
  if (notice->TimeLeft > 0) OnNotificationMonster(notice->ID, *notice->Position, notice->TimeLeft);
}

}  // namespace battle::client

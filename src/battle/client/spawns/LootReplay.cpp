/*
 * Requests go out through PlayerCommands, and the answers come back to the callbacks that the
 * constructor registers with the spawn manager. The handlers update the spawned and near objects
 * and report to SpawnEvents. Opening a box starts a wait, kept as a deadline, that blocks further
 * box requests. The start broadcast for the player renews it, and a search or bag answer ends it.
 * Looted items and sprung traps that are found leave through Remove, which keeps the near list,
 * the object table and the listeners in step.
 */
#include "battle/client/spawns/LootReplay.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/PlayerCommands.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/client/spawns/NearObjects.h"
#include "battle/client/spawns/SpawnedObjects.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Time.h"
#include "net/protocol/Managers.h"

namespace battle::client {

using net::ZarnSpecialDropType;

namespace {

constexpr float AnswerTime = 3;  // Seconds.

bool IsInReach(Ref<VornSpawnObject> object) {
  return object && framework::ZarnFramework::GetSystem<VornMapSystem>()->IsObjectNearyWithActor(
                       object->GetObject().Position());
}

bool IsOwnCharacterReady() {
  const CharacterRef own = LocalCharacter();
  return own && own->IsReady() && PlayerCommands::Current();
}

Shared<net::ItemSearchRequest> RequestFor(const VornSpawnObject& object) {
  const auto request = engine::New<net::ItemSearchRequest>();
  request->UID = object.UID();
  request->ObjectType = object.ObjectType();
  request->DropItemType = object.DropItemType();
  return request;
}

}  // namespace

LootReplay::LootReplay(SpawnEvents& events, SpawnedObjects& objects, NearObjects& near)
    : m_Events(events), m_Objects(objects), m_Near(near) {
  const auto manager = net::ManagerOf<net::Spawn::Manager>();
  if (!manager) return;
  using Id = net::Spawn::MessageId;
  // The response and the broadcast share one handler, so both kinds of message have the same
  // effect.
  manager->SetCallBack(Id::PlayerLootItemResponse, this, &LootReplay::OnPlayerLootItem);
  manager->SetCallBack(Id::PlayerLootItemBroadcast, this, &LootReplay::OnPlayerLootItem);
  manager->SetCallBack(Id::PlayerSearchItemResponse, this, &LootReplay::OnPlayerSearchItemResponse);
  manager->SetCallBack(Id::PlayerStartOpenBoxBroadcast, this,
                       &LootReplay::OnPlayerStartOpenBoxBroadcast);
  manager->SetCallBack(Id::PlayerOpenBagResponse, this, &LootReplay::OnPlayerOpenBagResponse);
  manager->SetCallBack(Id::PlayerFinishOpenBoxBroadcast, this,
                       &LootReplay::OnPlayerFinishOpenBoxBroadcast);
  manager->SetCallBack(Id::TrapStepResponse, this, &LootReplay::OnTrapStepResponse);
}

// Stepping out of the box's reach lifts the block before the deadline. So does the loss of the
// box, since a null reference is never in reach.
bool LootReplay::IsProcessing() const {
  return engine::Time::UnscaledNow() < m_ProcessingUntil && IsInReach(m_Opening);
}

// Replaces the deadline rather than adding to it: at time 100, an extra 2 seconds give 105.
// Unscaled time keeps the limit independent of the game's time scale.
void LootReplay::BeginProcessing(float extraSeconds) {
  m_ProcessingUntil = engine::Time::UnscaledNow() + AnswerTime + extraSeconds;
}

void LootReplay::PlayerOpenBoxRequest(VornSpawnObject& box) {
  if (IsProcessing() || !IsOwnCharacterReady()) return;
  m_Opening = &box;
  BeginProcessing();
  m_Events.OnBoxRequested(box);
  PlayerCommands::Current()->OpenBox(*RequestFor(box));
}

void LootReplay::PlayerSearchItemRequest(VornSpawnObject& item) {
  // Items with an OwnUID of 1 or more are not searched, which is the rule that NearObjects applies
  // as well.
  if (item.OwnUID() >= 1 || !PlayerCommands::Current()) return;
  // Once listed, the item is no longer new to NearObjects, so its next check there does not
  // trigger another search.
  m_Near.AddItem(item);
  net::PlayerSearchItemRequest request;
  request.Items.Add(RequestFor(item));
  PlayerCommands::Current()->SearchItems(request);
}

void LootReplay::LootItemRequest(const net::SlotData& slot) {
  if (!IsOwnCharacterReady()) return;
  net::PlayerLootItemRequest request;
  request.UID = slot.UID;
  request.SpecialDropType = slot.SpecialDropType;
  request.ParentUID = slot.ParentUID;
  // The object type is read from the spawned object for items on the ground only, and no request
  // is sent if that object is gone. Other drop types leave the field at its default.
  if (slot.SpecialDropType == ZarnSpecialDropType::DropOnGround) {
    const Ref<VornSpawnObject> item = m_Objects.Find(slot.UID);
    if (!item) return;
    request.ObjectType = item->ObjectType();
  }
  PlayerCommands::Current()->LootItem(request);
}

void LootReplay::Claim(VornSpawnObject& item) {
  const Shared<net::SpawnData> data = item.Data();
  net::PlayerLootItemRequest request;
  request.UID = data->UID;
  request.ObjectType = data->ObjectType;
  request.ParentUID = -1;
  if (PlayerCommands::Current()) PlayerCommands::Current()->LootItem(request);
  m_Events.OnEndMoveToOwner(*data);
}

void LootReplay::DoLootItem(int32_t uid, int32_t itemId, framework::ObjectType objectType,
                            int32_t parentUid) {
  if (m_Objects.Find(uid)) m_Events.OnLootItem(uid, itemId, objectType, parentUid);
  // Looked up again because a listener of OnLootItem may have removed the object.
  const Ref<VornSpawnObject> item = m_Objects.Find(uid);
  if (!item) {
    m_Objects.Dispose(uid);  // It may still be loading.
  } else if (item->DropItemType() == net::ZarnDropItemType::Item) {
    // An object of another type, such as a box, stays in place.
    Remove(*item);
  }
}

void LootReplay::Remove(VornSpawnObject& object) {
  // Read first, since the object may not outlive Dispose.
  const int32_t uid = object.UID();
  m_Near.ForgetItem(object);
  m_Objects.Dispose(uid);
  m_Events.OnItemDisposed(uid);
}

void LootReplay::OnPlayerLootItem(const Shared<net::PlayerLootItemResponse>& response) {
  // With GenerateToDropList, no object is removed. The loot is reported, and the parent bag is
  // switched once the server says that it is empty.
  if (response->SpecialDropType != ZarnSpecialDropType::GenerateToDropList) {
    return DoLootItem(response->UID, response->ItemId, response->ObjectType, response->ParentUid);
  }
  m_Events.OnLootItem(response->UID, response->ItemId, response->ObjectType, response->ParentUid);
  const Ref<VornSpawnObject> bag = m_Objects.Find(response->ParentUid);
  if (response->IsBoxEmpty && bag) bag->ActiveBox();
}

void LootReplay::OnPlayerSearchItemResponse(const Shared<net::PlayerSearchItemResponse>& response) {
  // Comes before the checks, so that a failed or empty search also ends the wait.
  EndProcessing();
  if (!response->IsComplete || response->Items.IsNoneOrEmpty()) return;
  const Ref<VornSpawnObject> bag = m_Objects.Find(response->Items[0]->ParentUID);
  // The parent of the first item stands for the whole list. A bag that is not found passes, while
  // one that is found but out of reach suppresses the event.
  if (!bag || IsInReach(bag)) m_Events.OnSearchItems(response->Items);
}

void LootReplay::OnPlayerStartOpenBoxBroadcast(
    const Shared<net::PlayerStartOpenBoxBroadcast>& broadcast) {
  // Only the player's own opening renews the deadline: a DelayTime of 4 allows 7 seconds from now.
  // The event below is raised for other players, too.
  if (broadcast->UserId == data::UserCache()->UserId()) BeginProcessing(broadcast->DelayTime);
  m_Events.OnStartOpeningBox(broadcast->UserId, broadcast->DelayTime);
}

void LootReplay::OnPlayerOpenBagResponse(const Shared<net::PlayerOpenBagResponse>&) {
  EndProcessing();
  m_Events.OnOpenBag();
}

void LootReplay::OnPlayerFinishOpenBoxBroadcast(
    const Shared<net::PlayerFinishOpenBoxBroadcast>& broadcast) {
  const Ref<VornSpawnObject> box = m_Objects.Find(broadcast->UID);
  // The box changes for whoever opened it, but only on success. The player's own finish is
  // reported even if the opening was not completed.
  if (broadcast->IsComplete && box) box->ActiveBox();
  if (broadcast->UserId == data::UserCache()->UserId()) m_Events.OnFinishOpeningBox(broadcast->UID);
}

void LootReplay::OnTrapStepResponse(const Shared<net::TrapStepResponse>& response) {
  if (const Ref<VornSpawnObject> trap = m_Objects.Find(response->UID)) Remove(*trap);
}

}  // namespace battle::client

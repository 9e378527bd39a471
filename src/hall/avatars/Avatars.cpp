/*
 * Keeps one avatar per player of the channel in step with what the lobby reports. A join answer
 * goes through Expect, which builds m_CreateActorQueue and corrects it with m_News; LoadAllActors
 * then drains the queue into the user cache's ActorDict. Expect has to come first, because
 * LoadAllActors dereferences m_Own. Broadcasts change the waiting record or the avatar, depending
 * on how far loading has come. UpdateVisibleActor later decides who is drawn, without creating or
 * removing anybody.
 */
#include "hall/avatars/Avatars.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorControl.h"
#include "battle/actors/VornActorSystem.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/levels/LevelClient.h"
#include "engine/graphics/Camera.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "hall/HallScene.h"
#include "hall/avatars/ShowingActor.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "net/protocol/map/MoveRecords.h"
#include "net/protocol/user/UserRecords.h"
#include "online/presence/LobbyPresence.h"
#include "online/requests/Requests.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "presentation/effects/ParticleEffect.h"
#include "presentation/effects/ParticleEffectManager.h"

namespace hall {
namespace {

using battle::FindCharacter;
using data::AnimationType;
using data::UserCache;
using engine::Shared;

battle::VornActorSystem& ActorSystem() {
  return *framework::ZarnFramework::GetSystem<battle::VornActorSystem>();
}

// Any setting other than the smallest and the largest gets the middle cap. The constructor reads
// this once, so a later change of the setting has to be written to MaxShowingActor.
int32_t ConfiguredCap() {
  const auto& config = data::GameConfigModel::I();
  switch (framework::Settings()->Data.ShowPlayer) {
    case framework::ShowPlayerType::MinPlayerShow:
      return config.MinAcademyHallPlayer;
    case framework::ShowPlayerType::MaxPlayerShow:
      return config.MaxAcademyHallPlayer;
    default:
      return config.MidAcademyHallPlayer;
  }
}

// Data must be set, and callers check it for other players. A missing position leaves the record's
// initial one. The walking direction is not filled in here, so PutBack turns to Angle until a move
// has been stored.
Shared<net::UserFullDetail> CreateUserFullDetail(const net::UserFullData& fullData) {
  const net::UserData& user = *fullData.Data;
  const auto detail = engine::New<net::UserFullDetail>();
  detail->Data = engine::New<net::UserDetail>();
  detail->Data->UserId = user.UserId;
  detail->Data->GenderId = user.Gender;
  detail->Data->UserName = user.UserName;
  detail->Data->UserState = user.UserState;
  if (fullData.UserPosition) detail->UserPosition->Copy(*fullData.UserPosition);
  detail->Angle = fullData.Angle;
  detail->HpRatio = 1;
  // Never null, because Load compares the appearances by value through their pointers.
  detail->UserAppearance = user.Appearance ? user.Appearance : engine::New<net::UserAppearance>();
  detail->Currencies = user.Currencies;
  detail->Level = uint8_t(user.Level);
  detail->IsHall = true;
  return detail;
}

void Remember(const Shared<net::UserData>& user) {
  UserCache()->UserDataDict.Set(user->UserId, user);
  economy::TakeLevelOfOther(user->UserId, user->Level);  // for the party
}

// Handed to the loader as OnBaked. The flags are cleared before the idle trigger is set, so that
// neither of them competes with it.
void StandIdle(battle::ActorRef avatar) {
  avatar->AC->SetBoolean(AnimationType::Down, false);
  avatar->AC->SetBoolean(AnimationType::OnBattle, false);
  avatar->AC->SetTrigger(AnimationType::IdleNormal);
}

// At the lower edge of the picture, which is full of controls. Avatars are see-through there, and
// have no name.
bool IsInForeground(const engine::Camera& camera, const engine::Vector3& feet) {
  // The picture's height counts as 1, so feet at 0.2 are in the foreground and feet at 0.25 are
  // not. An inactive camera has no foreground.
  return camera.IsActiveAndEnabled() && camera.WorldToViewport(feet).y < 0.25f;
}

void ShowArrival(const engine::Vector3& position) {
  if (framework::Settings()->Data.HideEffect) return;
  const auto effect = presentation::ParticleEffectManager::GetParticleEffect(
      presentation::ParticleEffectType::Effect, "P_WarpIn");
  if (effect) effect->GetObject().SetPosition(position);
}

}  // namespace

// The callbacks are registered at once, so broadcasts are handled even before the first answer
// reaches Expect.
Avatars::Avatars(const HallScene& scene) : MaxShowingActor(ConfiguredCap()), m_Scene(scene) {
  using LobbyIds = net::Lobby::MessageId;
  using UserIds = net::User::MessageId;
  const auto lobby = online::ManagerOf<net::Lobby::Manager>();
  const auto user = online::ManagerOf<net::User::Manager>();
  lobby->SetCallBack(LobbyIds::JoinLobbyBroadcast, this, &Avatars::OnJoinLobbyBroadcast);
  lobby->SetCallBack(LobbyIds::LeaveLobbyBroadcast, this, &Avatars::OnLeaveLobbyBroadcast);
  user->SetCallBack(UserIds::MoveCommandBroadcast, this, &Avatars::OnMoveCommandBroadcast);
  user->SetCallBack(UserIds::GameStateUpdateBroadcast, this, &Avatars::OnGameStateUpdateBroadcast);
  // Emptied when a join begins, not when its answer arrives: whatever is reported in between must
  // survive until Expect merges it.
  online::LobbyPresence::I().OnJoining.Add(this, [this] { m_News.Clear(); });
}

void Avatars::Expect(const net::JoinLobbyResponse& response) {
  m_Own = response.FullData;
  // From here on, arrivals wait in the queue again, until LoadAllActors runs.
  m_IsListLoaded = false;
  m_CreateActorQueue.Clear();
  if (response.AnotherFullData) {
    for (const auto& other : response.AnotherFullData) {
      // Without Data there is no user id to file the player under.
      if (!other || !other->Data) continue;
      Remember(other->Data);
      m_CreateActorQueue.Set(other->Data->UserId, CreateUserFullDetail(*other));
    }
  }
  // Applied last, since the news may be newer than the answer. If the answer lists 7 and 8, while
  // the news has 9 as arrived and none for 8, the queue ends up with 7 and 9.
  for (const auto& [userId, arrival] : m_News) {
    arrival ? m_CreateActorQueue.Add(userId, arrival) : m_CreateActorQueue.Remove(userId);
  }
}

void Avatars::LoadAllActors() {
  m_IsListLoaded = true;
  // Walks over a copy, because RemoveActor erases from ActorDict, which would upset a loop over
  // the map itself.
  for (const auto& [userId, avatar] : engine::OrderedMap(UserCache()->ActorDict)) {
    // The player's own avatar is spared by its id, since its record is in m_Own and need not be in
    // the queue.
    if (userId != m_Own->Data->UserId && !m_CreateActorQueue.Find(userId)) RemoveActor(userId);
  }
  LoadCurrentActor(*m_Own);
  // The queue is emptied before the first record is loaded. DetailOf then no longer finds a
  // waiting record and turns to the avatar's.
  for (const auto& [userId, detail] : std::exchange(m_CreateActorQueue, {})) Load(detail);
}

bool Avatars::IsLoading() const {
  return ActorSystem().IsLoading();
}

void Avatars::RemoveAllActor() {
  // The map is already empty when OnRemoving is raised, unlike in RemoveActor, where the entry is
  // still there. Handlers can rely on the id only. An entry without an avatar is reported too, but
  // has no body to return.
  for (const auto& [userId, avatar] : std::exchange(UserCache()->ActorDict, {})) {
    OnRemoving(userId);
    if (avatar) ActorSystem().ReturnShapeToPool(avatar.As<battle::VornActorBase>());
  }
  // Must not keep pointing to a body that is back in the pool.
  UserCache()->CurrentCharacter = nullptr;
}

void Avatars::UpdateVisibleActor() const {
  const auto own = battle::LocalCharacter();
  // Distances are measured from the player's avatar, so without it everybody keeps the present
  // state.
  if (!own) return;
  const auto alwaysShown = AlwaysShown();
  std::vector<ShowingActor> actors;
  for (const auto& [userId, avatar] : UserCache()->ActorDict) {
    const float distance = (avatar->GetObject().Position() - own->Position()).LengthSquared();
    actors.push_back({userId, alwaysShown.contains(userId), distance});
  }
  // The configured distance is compared with squared lengths as it stands: a value of 400 reaches
  // 20 units. With a cap of 10 and 3 avatars that are always shown, 7 others find room; if the
  // forced ones reach the cap, no others do.
  ChooseShown(actors, MaxShowingActor, data::GameConfigModel::I().MaxAcademyHallDistance);
  for (const ShowingActor& actor : actors) {
    const auto avatar = FindCharacter(actor.Id);
    avatar->IsShowActor = actor.IsShown;
    avatar->SetMesh(actor.IsShown);
    // The player's own avatar keeps its name and solid look even in the foreground.
    avatar->IsHideUI = avatar != own && IsInForeground(*m_Scene.Camera, avatar->Position());
    avatar->OnHidingLook(avatar->IsHideUI);
  }
}

// Works from the record alone, so moves stored while IsFrozen was set take effect here. The warp
// is skipped if the avatar is already in place, but the rotation is set every time.
void Avatars::PutBack(battle::VornActorCharacter& avatar) {
  const engine::Vector3 place = avatar.UserDetail->UserPosition->ToVector3();
  const engine::Vector3 facing = avatar.UserDetail->UserDirection->ToVector3();
  if (avatar.Position() != place) avatar.WarpTo(place, {.KeepTargeting = true});
  // An avatar that has not walked yet has no direction, only the heading with which it arrived.
  avatar.GetObject().SetRotation(facing != engine::Vector3::Zero
                                     ? engine::Quaternion::LookRotation(facing)
                                     : engine::Quaternion::Euler({0, avatar.UserDetail->Angle, 0}));
}

void Avatars::OnJoinLobbyBroadcast(const Shared<net::JoinLobbyBroadcast>& broadcast) {
  if (!broadcast->FullData || !broadcast->FullData->Data) return;
  const int32_t userId = broadcast->FullData->Data->UserId;
  if (userId == UserCache()->UserId()) return;
  Remember(broadcast->FullData->Data);
  // Noted even when the avatar is created at once, because the answer to a join under way may not
  // list this player yet.
  const Detail detail = m_News.Set(userId, CreateUserFullDetail(*broadcast->FullData));
  // A repeated report creates no second avatar and shows no effect.
  if (m_IsListLoaded && FindCharacter(userId)) return;
  if (m_IsListLoaded) {
    LoadActor(detail, nullptr);
  } else {
    m_CreateActorQueue.Set(userId, detail);
  }
  ShowArrival(detail->UserPosition->ToVector3());
}

void Avatars::OnLeaveLobbyBroadcast(const Shared<net::LeaveLobbyBroadcast>& broadcast) {
  if (broadcast->UserId == UserCache()->UserId()) return;
  // An empty entry marks a departure, so that Expect can strike the player from an older list.
  // Erasing the entry would lose that.
  m_News.Set(broadcast->UserId, nullptr);
  m_CreateActorQueue.Remove(broadcast->UserId);
  RemoveActor(broadcast->UserId);
  // Raised last and even if the player had no avatar, for instance when the record was still in
  // the queue.
  OnLeft(broadcast->UserId);
}

void Avatars::OnMoveCommandBroadcast(const Shared<net::MoveCommandBroadcast>& broadcast) {
  if (!broadcast->UserPosition) return;
  const net::Position& place = *broadcast->UserPosition;
  // A missing direction counts as standing still.
  const net::Position& look = broadcast->Direction ? *broadcast->Direction : net::Position::Zero();
  const bool isWalking = look.X != 0 || look.Z != 0;
  const auto avatar = FindCharacter(broadcast->UserId);
  if (avatar && !IsFrozen) {
    avatar->SmoothMoveTo(place.X, place.Z, look.X, look.Z);
    avatar->SetMoveAnimation(isWalking);
  } else if (net::UserFullDetail* detail = DetailOf(broadcast->UserId)) {
    detail->UserPosition->Copy(place);
    // A stop keeps the last direction. After walking along (1, 0) and stopping, PutBack still
    // faces (1, 0); a stored zero would turn the avatar back to the heading of its arrival.
    if (isWalking) detail->UserDirection->Copy(look);
  }
}

void Avatars::OnGameStateUpdateBroadcast(const Shared<net::GameStateUpdateBroadcast>& broadcast) {
  // While the hall is loading, there is no avatar yet.
  if (m_Own && m_Own->Data->UserId == broadcast->UserId) {
    m_Own->Data->UserState = broadcast->UserState;
  }
  if (net::UserFullDetail* detail = DetailOf(broadcast->UserId)) {
    detail->Data->UserState = broadcast->UserState;
  }
}

void Avatars::LoadCurrentActor(const net::UserFullData& fullData) {
  const Detail detail = CreateUserFullDetail(fullData);
  detail->Inventory =
      economy::VornInventoryManager::I().SetupPlayerInventory(fullData, fullData.UserLoadoutList);
  UserCache()->SetFullDetail(detail);
  // Must be asked before Load, which enters the avatar in the map. The camera changes its target
  // only for an avatar that was not there before.
  const bool isNew = !FindCharacter(fullData.Data->UserId);
  Load(detail);
  const auto own = FindCharacter(fullData.Data->UserId);
  UserCache()->CurrentCharacter = own;
  if (own && isNew) m_Scene.CameraFollow->ChangeTarget(&own->GetObject(), true);
}

void Avatars::Load(const Detail& detail) {
  const auto avatar = FindCharacter(detail->Data->UserId);
  // Looks are compared by content, as each answer brings new objects. A changed look loads again
  // and offers the old avatar as the base to reuse; an unchanged one only gets the new record.
  if (!avatar || *avatar->UserDetail->UserAppearance != *detail->UserAppearance) {
    return LoadActor(detail, avatar);
  }
  // Ends a walk begun under the old record, before the new place is applied.
  avatar->StopMoveRoutine();
  avatar->UserDetail = detail;
  // While frozen, the avatar stays where it is, and its new record waits for a later PutBack.
  if (!IsFrozen) PutBack(*avatar);
}

void Avatars::LoadActor(const Detail& detail, battle::CharacterRef reuseBase) {
  const int32_t userId = detail->Data->UserId;
  const auto avatar =
      ActorSystem().LoadActorFromAsset(detail, framework::ZarnCharacterType::None, nullptr,
                                       {.Group = userId,
                                        .Appearance = detail->UserAppearance,
                                        .IsHideWeapon = true,
                                        .IsHideCart = true,
                                        .ReuseBase = reuseBase,
                                        .OnBaked = &StandIdle});
  // A failed load leaves the map as it was, and OnLoaded is not raised.
  if (!avatar) return;
  UserCache()->ActorDict.Set(userId, avatar);
  // A first choice by number alone, until UpdateVisibleActor also weighs the distance. The avatar
  // is already counted: with a cap of 20, the twentieth is shown, and the next only if it is
  // always shown.
  avatar->IsShowActor =
      UserCache()->ActorDict.Count() <= MaxShowingActor || AlwaysShown().contains(userId);
  avatar->ActorStatistics().Reset(true);
  avatar->IsNotUpdateCell = true;
  avatar->Static().MovementSpeed = DefaultMoveSpeed;
  avatar->Agent()->Speed = DefaultMoveSpeed;
  avatar->WarpTo(detail->UserPosition->ToVector3(), {.KeepTargeting = true});
  // Comes last, so that handlers get an avatar that is registered, has its speed and stands in its
  // place.
  OnLoaded(*avatar);
}

// Handlers of OnRemoving run while the body is still in use and listed. The entry is erased in any
// case, so callers must not be looping over ActorDict itself.
void Avatars::RemoveActor(int32_t userId) {
  if (const auto avatar = FindCharacter(userId)) {
    OnRemoving(userId);
    ActorSystem().ReturnShapeToPool(avatar);
  }
  UserCache()->ActorDict.Remove(userId);
}

// The pointer is borrowed from the queue or the avatar, so use it at once and do not keep it.
net::UserFullDetail* Avatars::DetailOf(int32_t userId) {
  if (const Detail* listed = m_CreateActorQueue.Find(userId)) return listed->Get();
  const auto avatar = FindCharacter(userId);
  return avatar ? avatar->UserDetail.Get() : nullptr;
}

// Entries of FriendDict that are not marked as friends are passed over. A friend who is also in
// the party appears once.
std::unordered_set<int32_t> Avatars::AlwaysShown() const {
  std::unordered_set<int32_t> ids;
  ids.insert(UserCache()->UserId());
  for (const auto& [userId, known] : UserCache()->FriendDict) {
    if (known->IsFriend) ids.insert(userId);
  }
  const auto party = framework::ZarnCacheSystem::GetCacheMemory<data::VornPartySetupCache>();
  for (const auto& member : party->TeamDataList) ids.insert(member->UserId);
  return ids;
}

}  // namespace hall

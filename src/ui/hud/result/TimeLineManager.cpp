/*
 * Stages a party of bodies in fixed slots and runs a timed cinematic with them. A Sync method
 * clears the old stage, requests the bodies and enters Building; the load callbacks then fill
 * m_Bodies and count the baked ones. OnUpdate moves on to Playing when the baked count reaches the
 * number of loaded bodies or the time limit passes, and later fires the spawn and end callbacks.
 * For the result screen, MakeRoomBelow, MoveActor, RemoveActor and DisablePlayer then rearrange
 * the same bodies and name plates. Bodies come from a pool and must go back through ReturnToPool.
 */
#include "ui/hud/result/TimeLineManager.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <utility>
#include <vector>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorControl.h"
#include "battle/actors/VornActorSystem.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "data/catalogue/AnimationType.h"
#include "data/catalogue/VornActorObjects.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Director.h"
#include "engine/animation/Tween.h"
#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/math/Random.h"
#include "engine/navigation/NavAgent.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/appearance/StatusRecords.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "net/protocol/player/UserFullDetail.h"
#include "presentation/actors/AnimationCallback.h"
#include "presentation/actors/VornActorAnimation.h"
#include "ui/hud/result/UIField.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Object;
using engine::Ref;
using engine::Shared;
using engine::Time;

REGISTER_RECORD(CopyTransform);
REGISTER_CLASS(TimeLineManager, "Zarn.Vorn.TimeLine.TimeLineManager");

namespace {

// After this time, the cinematic starts even if some bodies are not ready.
constexpr float MaxBuildSeconds = 3;
// The range of heights above the podium's steps, in metres, in which the players are fully visible.
constexpr float PodiumBottom = -0.25f;
constexpr float PodiumTop = 2.05f;
constexpr float CameraMoveSeconds = 0.4f;
constexpr auto EveryOrigin = net::EffectOriginType::All;

Ref<battle::VornActorSystem> Actors() {
  return framework::ZarnFramework::GetSystem<battle::VornActorSystem>();
}

// Returns null unless the cached entry also has its Data, which OrderFor reads without a check of
// its own.
Shared<net::UserFullDetail> DetailOf(int32_t userId) {
  const auto* detail = data::UserCache()->UserDetailDict.Find(userId);
  return detail != nullptr && (*detail)->Data ? *detail : nullptr;
}

data::AnimationType RandomEmote() {
  using enum data::AnimationType;
  return data::AnimationType(engine::Local<engine::Random>().NextInt(int(Emote1), int(Emote7) + 1));
}

void CastShadow(battle::VornActorBase& body, bool isCasting) {
  const auto look = body.GetObject().GetComponentInChildren<presentation::VornActorAnimation>(true);
  if (look) look->CastShadows(isCasting);
}

// Shadows are switched on again first, because OnCharacterBaked turns them off for diving bodies
// and the pool may hand the body out again.
void ReturnToPool(const battle::ActorRef& body) {
  if (!body) return;
  CastShadow(*body, true);
  Actors()->ReturnShapeToPool(body);
}

// Parents the object without keeping its world position, then zeroes its local position and
// rotation, so it stands exactly at the place and faces the same way. The local scale is not
// touched.
void PutOn(Object& object, const Ref<Object>& place) {
  object.SetParent(place, false);
  object.SetLocalPosition({});
  object.SetLocalRotation({});
}

}  // namespace

void TimeLineManager::OnStart() {
  // Remembered at the start because MakeRoomBelow measures from this position, wherever the
  // timeline has left the camera.
  if (m_PartyCamera) m_CameraRestPlace = m_PartyCamera->GetObject().LocalPosition();
}

void TimeLineManager::SyncPlayerResult(const net::ResultTeam& result) {
  Clear();
  // Clear leaves this list alone. Without this line, the plates of an earlier result would stay in
  // it beside the new ones.
  m_UIFields.clear();
  // There is one layout for each party size, so the number of layouts also limits the number of
  // players shown.
  const int count = std::min(result.ResultList.Count(), int(m_CopyTransforms.size()));
  for (int i = 0; i < count; ++i) {
    const net::ResultPlayer& player = *result.ResultList[i];
    const Ref<Object> slot = m_ActorTransforms.at(std::size_t(i));
    // The layout depends on the party size: with 3 players, player 0 stands at
    // m_CopyTransforms[2].Positions[0]. Both at() calls throw if the scene has too few slots or
    // positions.
    slot->SetLocalPosition(m_CopyTransforms[std::size_t(count - 1)].Positions.at(std::size_t(i)));
    slot->SetActive(true);
    SpawnActor(slot, player.UserId, true);
    const Ref<UIField> plate = m_UIFields.emplace_back(slot->GetComponent<UIField>());
    const auto characterClass = ClassOfWeapon(player.WeaponId);
    plate->ShowPlayer(player.IsMvp, characterClass ? characterClass->BigClassIconWithBg : nullptr,
                      player.Lv, player.UserName, player.UserId);
  }
  // Enter resets the clock but not m_CompletedBaked, so bodies that were baked during the loop
  // still count.
  Enter(State::Building);
}

void TimeLineManager::SyncPlayerWarp(
    const std::function<void(Ref<Object>, int32_t)>& spawnActorFunc) {
  Clear();
  const Ref<data::VornUserCache> cache = data::UserCache();
  const int32_t viewed = battle::IsObserving() ? cache->CurrentObserverId : cache->UserId();
  std::vector<int32_t> members =
      framework::ZarnFramework::GetSystem<battle::VornMapSystem>()->GetPartyMember(viewed);
  // Removing and then inserting puts the viewed player first exactly once, whether or not the
  // party list has them. With 4 viewed, 7, 4, 9 becomes 4, 7, 9.
  std::erase(members, viewed);
  members.insert(members.begin(), viewed);
  for (std::size_t i = 0; i < std::min(members.size(), m_ActorTransforms.size()); ++i) {
    if (spawnActorFunc) engine::Guard([&] { spawnActorFunc(m_ActorTransforms[i], members[i]); });
  }
  Enter(State::Building);
}

void TimeLineManager::SpawnActor(Ref<Object> slot, int32_t userId, bool isRandomAnimation) {
  const auto detail = DetailOf(userId);
  if (!detail) return;
  battle::ActorLoad order = OrderFor(*detail, slot, userId, isRandomAnimation);
  order.Group = -userId;  // negative, because the character in the match has the user's id
  order.IsHideCart = true;
  Actors()->LoadActorFromWeaponId(detail->WeaponId, order);
}

// Unlike the overload above, this one keeps the plain user id that OrderFor sets as the group.
void TimeLineManager::SpawnActor(Ref<Object> slot, int32_t userId,
                                 Shared<data::VornActorBaseObject> asset, bool isRandomAnimation) {
  const auto detail = DetailOf(userId);
  if (detail)
    Actors()->LoadActorFromAsset(std::move(asset),
                                 OrderFor(*detail, slot, userId, isRandomAnimation));
}

// The callbacks can run after this method has returned, so they hold copies of the slot and the
// id. They also check self, because the manager may be gone when a load finishes.
battle::ActorLoad TimeLineManager::OrderFor(const net::UserFullDetail& detail, Ref<Object> slot,
                                            int32_t userId, bool isRandomAnimation) {
  return {.Group = userId,
          .GenderId = detail.Data->GenderId,
          .Appearance = detail.UserAppearance,
          .OnLoaded =
              [=, self = Ref(this)](battle::ActorRef body) {
                if (self) self->OnCharacterLoaded(slot, userId, body);
              },
          .OnBaked =
              [=, self = Ref(this)](battle::ActorRef body) {
                if (self) self->OnCharacterBaked(isRandomAnimation, body);
              }};
}

// Registers the body first, so that Clear and RemoveActor can find it. The user id set here is
// what MoveActor and RemoveActor compare. Skills, status effects and navigation are switched off
// because the body is here for show, and it becomes active once it stands in its slot.
void TimeLineManager::OnCharacterLoaded(Ref<Object> slot, int32_t userId, battle::ActorRef body) {
  m_Bodies.push_back(body);
  body->SetUID(userId);
  body->ActorSkill().RemoveAllEquipmentSkill();
  body->ActorStatusEffect().CancelAllStatus(EveryOrigin);
  if (body->Agent()) body->Agent()->SetEnabled(false);
  PutOn(body->GetObject(), slot);
  body->GetObject().SetActive(true);
}

// The flag separates the two scenes: true gives a random emote with shadows for the podium, false
// gives the dive without them.
void TimeLineManager::OnCharacterBaked(bool isRandomAnimation, battle::ActorRef body) {
  ++m_CompletedBaked;
  body->SetMoveAnimation(false);
  CastShadow(*body, isRandomAnimation);  // a diving player has no ground below
  body->AC->SetTrigger(isRandomAnimation ? RandomEmote() : data::AnimationType::Dive);
}

// Each state measures its time from zero. Entering any state but Playing also cancels a spawn that
// is still due.
void TimeLineManager::Enter(State state) {
  m_State = state;
  m_StateTime = 0;
  m_IsSpawnCounting = state == State::Playing;
  if (state == State::Playing && m_Director) m_Director->Play();
}

void TimeLineManager::OnUpdate() {
  m_StateTime += Time::Delta();
  if (m_State == State::Building &&
      (m_CompletedBaked >= int(m_Bodies.size()) || m_StateTime >= MaxBuildSeconds)) {
    Enter(State::Playing);
  }
  // Checked before the end of the cinematic, because EndCinematic enters Idle and would drop a
  // spawn that falls due in the same frame.
  if (m_IsSpawnCounting && m_StateTime >= m_DefineSpawnCountTime) SpawnPlayerPosition();
  if (m_State == State::Playing && m_StateTime >= m_DefineCinematicCountTime) EndCinematic();
}

void TimeLineManager::SpawnPlayerPosition() {
  // Cleared before the callback, so that OnUpdate does not fire it again, even when the method was
  // called from outside ahead of time.
  m_IsSpawnCounting = false;
  SpawnPlayerCallback();
}

void TimeLineManager::EndCinematic() {
  // Leaving Playing first keeps OnUpdate from ending the cinematic twice, and a state that the
  // callback enters is not overwritten.
  Enter(State::Idle);
  EndCinematicCallback();
  for (const Ref<UIField>& plate : m_UIFields) plate->SetShown(true);
}

void TimeLineManager::MakeRoomBelow(float coveredShare) {
  using engine::Tween;
  // Stops the timeline, because it moves the camera too.
  m_Director->Stop();
  // Idle also keeps OnUpdate from reaching EndCinematic, which would show the plates again.
  Enter(State::Idle);
  for (const Ref<UIField>& plate : m_UIFields) plate->SetShown(false);

  const Ref<Object> camera = &m_PartyCamera->GetObject();
  const float halfView = m_PartyCamera->HalfView().y;
  // The distance at which the podium's height fills the uncovered part of the view. halfView is
  // half the view's height at distance 1. With halfView 0.5 and half the view covered, it is 2.3 /
  // (2 * 0.5 * 0.5) = 4.6. The share must stay below 1, or the divisor becomes zero.
  const float fitting = (PodiumTop - PodiumBottom) / (2 * halfView * (1 - coveredShare));
  engine::Vector3 place = m_CameraRestPlace;
  // The camera stands on the negative z side, so the smaller value is farther away. It moves back
  // if needed but not closer: for a fitting distance of 4.6, -4 becomes -4.6 and -6 stays.
  place.z = std::min(place.z, -fitting);
  // The first angle looks down from the camera to the podium's bottom. The second shifts that
  // point from the middle of the view to the edge of the covered part. At a share of 0.5 the shift
  // is zero; at 0.25, with halfView 0.5, it is about -14 degrees, so the camera looks higher and
  // the bottom sinks to a quarter of the view.
  const float pitch = engine::Atan2(place.y - PodiumBottom, -place.z) +
                      engine::Atan2((2 * coveredShare - 1) * halfView, 1);
  Tween::MoveLocal(camera, place, CameraMoveSeconds);
  Tween::TurnLocal(camera, {pitch * engine::Rad2Deg, 0, 0}, CameraMoveSeconds);
}

void TimeLineManager::DisablePlayer() {
  // The list is emptied as well, so MoveActor finds no plates after this call and has to run
  // before it.
  for (const Ref<UIField>& plate : std::exchange(m_UIFields, {})) plate->SetShown(false);
}

// The user's effect moves along with the body but keeps the visibility that ShowPlayer gave it;
// the effects of the other plates are hidden.
void TimeLineManager::MoveActor(int32_t userId) {
  for (const battle::ActorRef& body : m_Bodies) {
    if (body && body->UID() == userId) PutOn(body->GetObject(), m_ActorPoint);
  }
  for (const Ref<UIField>& plate : m_UIFields) {
    if (plate->UID == userId) {
      PutOn(*plate->MvpEffect, m_ActorPoint);
    } else {
      plate->MvpEffect->SetActive(false);
    }
  }
}

// Keeps the given user's body in m_Bodies, so that a later Clear still returns it. Empty
// references are dropped too.
void TimeLineManager::RemoveActor(int32_t skipUserId) {
  std::erase_if(m_Bodies, [&](const battle::ActorRef& body) {
    if (body && body->UID() == skipUserId) return false;
    ReturnToPool(body);
    return true;
  });
}

// Resets the baked count together with the list, because OnUpdate compares the two. The list is
// emptied before the bodies go back, so none of them can be returned twice.
void TimeLineManager::Clear() {
  Enter(State::Idle);
  m_CompletedBaked = 0;
  SetShown(FocusCamera, false);
  for (const battle::ActorRef& body : std::exchange(m_Bodies, {})) {
    ReturnToPool(body);
  }
}

}  // namespace ui

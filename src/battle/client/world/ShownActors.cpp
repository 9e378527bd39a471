/*
 * Turns the server's records of players into characters on the client's map. A broadcast or a list
 * of active cells first updates the cached record. A character that exists already is then
 * refreshed in place, and a missing one is loaded, with OnCreateActor and OnBakeActor as callbacks
 * of the loading. Both ways meet in TakeOverState, which applies statuses, statistics and hit
 * points in a fixed order. The user cache keeps records and characters by user id and the map
 * system keeps positions, so a character has to enter and leave both.
 */
#include "battle/client/world/ShownActors.h"

#include <algorithm>
#include <cmath>
#include <unordered_set>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorSystem.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/skills/areas/VornAreaEffectSystem.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/StatusVisuals.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battle/world/hiding/HidingArea.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Guard.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/protocol/Managers.h"

namespace battle::client {

using framework::ZarnCharacterType;
using framework::ZarnFramework;
using net::UserFullDetail;

REGISTER_CLASS(ShownActors, "Zarn.Vorn.Map.ShownActors");

namespace {

VornActorSystem& Actors() {
  return *ZarnFramework::GetSystem<VornActorSystem>();
}

// Enhancements and areas have changed these values. Those that depend on the target are worked out
// again.
Shared<data::SkillEffect> EffectOf(const net::EffectStatusData& status) {
  Shared<data::SkillEffect> effect =
      VornSkillManager::GetSkillEffect(status.SkillEffectId, status.OriginType);
  if (!effect) return nullptr;
  // The effect is shared, so it is cloned before the values of one status are written into it.
  effect = effect.Clone();
  // The status counts the delay as part of its duration: 5 with a DelayTime of 1 becomes 4. The
  // value -1 passes through unchanged, because subtracting a delay would turn it into an ordinary
  // number.
  effect->Duration = status.Duration == -1 ? -1 : status.Duration - effect->DelayTime;
  if (effect->RefAttribute == data::RefAttribute::None) effect->EffectValue = status.Value;
  return effect;
}

void TakeOverStatus(VornActorCharacter& actor, const net::EffectStatusData& status) {
  const Shared<data::SkillEffect> effect = EffectOf(status);
  // A status without a known effect is skipped, and the rest of the list still applies.
  if (!effect) return;
  // Timer and NextTrigger come from the record, so that the status goes on from where it stands on
  // the server instead of starting afresh.
  actor.ActorStatusEffect().UpdateStatus({
      .Caster = FindActor(status.CasterId, status.CasterType).Get(),
      .Target = &actor,
      .DamageCaused = status.DamageCause,
      .TargetPosition = status.TargetPosition ? status.TargetPosition->ToVector3() : Vector3(),
      .SkillEffect = effect,
      .OriginType = status.OriginType,
      .IsPassive = status.IsPassive,
      .Timer = status.Timer,
      .NextTrigger = status.NextTrigger,
  });
}

// Each button continues with the step and the waits that it has on the server.
void TakeOverWaits(VornActorSkill& skills,
                   const engine::List<Shared<net::CurrentDataUseSkill>>& buttons) {
  if (!buttons) return;
  for (const Shared<net::CurrentDataUseSkill>& button : buttons) {
    // The index goes in first, because the step read next depends on it.
    skills.SetComboIndex(button->Sequence, button->CurrentComboSequence);
    const SkillSequence step = skills.GetSkillSequence(button->Sequence);
    const DataUseSkill use = skills.GetDataUseSkill(step.SkillId);
    // AddAmmo takes a difference, not a total: with 3 on the server and 5 here, it adds -2.
    skills.AddAmmo(step.SkillId, button->CurrentAmmo - use.CurrentSkillAmmo);
    // Only a skill with missing ammo has a cooldown to continue. With a Cooldown of 10 and 4 left
    // on the server, progress is 6, so a local value of 10 goes in as 4.
    if (button->CurrentAmmo < use.MaxSkillAmmo) {
      const float progress = use.Cooldown - button->CurrentCooldown;
      skills.UpdateCurrentSkillCooldown(step.SkillId, use.CurrentCooldown - progress);
    }
    // The server sends what is left of the step, while the local side needs the moment it began:
    // with a Duration of 3 and 1 left, the step began 2 ago. Steps below 2 get 0 instead of a
    // start time.
    const float elapsed = step.Duration - button->CurrentComboDuration;
    skills.SetComboActiveTime(button->Sequence,
                              step.ComboSequence < 2 ? 0 : engine::Time::Now() - elapsed);
  }
}

// Cut off, but nobody lives without a hit point.
int32_t HitPointsOf(float ratio, int32_t most) {
  if (!(ratio > 0)) return 0;  // also if it is not a number
  // The server has rounded the ratio, so a whole number may lie just above it.
  const double share = std::nextafter(std::min(ratio, 1.0F), 2.0F);
  // For example, 29 of 100 arrives as a float just below 0.29, which would be cut to 28; one float
  // higher it gives 29. A ratio of 0.001 of 100 is cut to 0 and raised to 1. The lower limit is
  // min(1, most), because std::clamp needs limits in order even if most is 0.
  return std::clamp(int32_t(share * most), std::min(1, most), most);
}

}  // namespace

void ShownActors::Init(Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "ShownActors";
  m_UserCache = data::UserCache();
  m_Map = ZarnFramework::GetSystem<VornMapSystem>();
  const auto manager = net::ManagerOf<net::Map::Manager>();
  // The cache and the map are set by now, so the other methods work on a server too. Only the
  // messages stay unbound there.
  if (!manager || framework::IsServer()) return;
  using MessageId = net::Map::MessageId;
  manager->SetCallBack(MessageId::EnterAreaBroadcast, this, &ShownActors::OnEnterAreaBroadcast);
  manager->SetCallBack(MessageId::LeaveAreaBroadcast, this, &ShownActors::OnLeaveAreaBroadcast);
  manager->SetCallBack(MessageId::SendActiveCellsResponse, this,
                       &ShownActors::OnSendActiveCellsResponse);
}

void ShownActors::CreateActorCommand(const Shared<UserFullDetail>& detail) {
  CreateActorCommand(detail, RelationOf(*detail));
}

void ShownActors::CreateActorCommand(const Shared<UserFullDetail>& detail,
                                     ZarnCharacterType characterType) {
  const int32_t userId = detail->Data->UserId;
  // The old character goes before the new record is stored, so its statuses are removed while the
  // cache still describes it.
  ForceRemoveActor(userId);
  m_UserCache->UserDetailDict.Set(userId, detail);
  // The callbacks hold a Ref instead of a plain pointer and check it together with the actor, so a
  // step does nothing if either is gone by the time loading ends.
  const auto step = [self = Ref(this)](void (ShownActors::*operation)(VornActorCharacter&)) {
    return [self, operation](ActorRef actor) {
      if (self && actor) (self.Get()->*operation)(*actor->AsCharacter());
    };
  };
  Actors().LoadActorFromWeaponId(detail, characterType, detail->WeaponId,
                                 {.Group = userId,
                                  .Appearance = detail->UserAppearance,
                                  .OnLoaded = step(&ShownActors::OnCreateActor),
                                  .OnBaked = step(&ShownActors::OnBakeActor)});
}

// While observing, the watched player counts as Self and the map's party list decides who is an
// ally. Otherwise an equal RoomId does. Without an own record everyone else is an enemy.
ZarnCharacterType ShownActors::RelationOf(const UserFullDetail& detail) const {
  const int32_t userId = detail.Data->UserId;
  const bool isObserver = m_UserCache->PlayerState == net::EnterMode::Observer;
  const int32_t selfId = isObserver ? m_UserCache->CurrentObserverId : m_UserCache->UserId();
  if (userId == selfId) return ZarnCharacterType::Self;
  const Shared<UserFullDetail>& own = m_UserCache->FullDetail();
  const bool isAlly =
      isObserver ? m_Map->IsInParty(selfId, userId) : own && own->RoomId == detail.RoomId;
  return isAlly ? ZarnCharacterType::Ally : ZarnCharacterType::Enemy;
}

void ShownActors::OnCreateActor(VornActorCharacter& actor) {
  const Shared<UserFullDetail> detail = actor.UserDetail;
  // Must be set first, because statuses and passive skills search for their actor by id.
  m_UserCache->ActorDict.Set(detail->Data->UserId, &actor);
  // A copy, because the following steps update the record from the character.
  const Shared<net::UserGameDetail> seen = detail->ToUserGameDetail();

  actor.ActorStatistics().Reset(false);
  actor.Dynamic().Level = detail->Level;
  Actors().ChangeLoadoutClass(detail, detail->WeaponId);
  actor.SetAdditionalBaseStatistic(detail->Inventory);
  actor.EquipEquipment(detail->WeaponId);
  // The weapon was equipped above by its id, so its place is passed over here, as are empty places
  // and those without a positive item id.
  for (const auto& [place, item] : detail->Inventory->EquipmentDict) {
    const bool isWorn = item && item->ItemId > 0;
    if (isWorn && place != net::EquipmentSubType::Weapon) actor.EquipEquipment(item->ItemId);
  }
  TakeOverState(actor, *seen);
  // Statuses change the length of a wait.
  TakeOverWaits(actor.ActorSkill(), detail->CurrentDataUseSkillList);
}

// Shared by new and refreshed characters. The record must have a position, but the list of
// statuses may be missing.
void ShownActors::TakeOverState(VornActorCharacter& actor, const net::UserGameDetail& seen) {
  actor.ApplyIncapacitated(seen.IsIncapacitated);
  // Checked against the character, so that refreshing somebody who is already dead does not run
  // the death again.
  if (seen.IsDead && !actor.GetIsDead()) actor.ApplyDead(nullptr);
  actor.GetObject().SetActive(true);

  m_Map->RegisterActor(actor.UID());
  m_Map->UpdateActorPosition(actor.UID(), *seen.UserPosition);
  if (seen.EffectStatusDataList) {
    for (const auto& status : seen.EffectStatusDataList) TakeOverStatus(actor, *status);
  }
  // Statuses have to be in place before this, and the hit points come after it, because the record
  // holds only a ratio. If statuses raise the maximum from 1000 to 1200, a ratio of 0.5 has to
  // give 600, not 500.
  actor.ActorStatistics().CalculateStatistics();
  actor.Dynamic().HitPoint = HitPointsOf(seen.Hp, actor.Static().HitPoint);
  actor.OnHitPoint(actor.ActorStatistics().HitPointRatio());
  // A bush hides whoever is inside, and only as long.
  actor.SetHiding(seen.IsHiding && !HidingArea::Covers(actor));
  actor.SetInvisibility(seen.IsInvisibility);
  VornAreaEffectSystem::I().ShowAreasOf(actor);
}

void ShownActors::Refresh(VornActorCharacter& actor, const net::UserGameDetail& seen) {
  actor.WarpTo(seen.UserPosition->ToVector3(), {.KeepTargeting = true});
  // The exchange stores the new level and returns the old one, so ApplyLevelUp runs only if the
  // two differ.
  if (std::exchange(actor.Dynamic().Level, seen.Level) != seen.Level) {
    actor.ApplyLevelUp(seen.Level);
  }
  // Clears the list first, so that statuses which have ended on the server disappear and the
  // others are not applied on top of themselves.
  actor.ActorStatusEffect().RemoveAllStatus();
  TakeOverState(actor, seen);
}

// Reads the flags from the character and not from the record, so whatever has changed since it was
// loaded is shown as well.
void ShownActors::OnBakeActor(VornActorCharacter& actor) {
  actor.AC->SetBoolean(data::AnimationType::OnBattle, true);
  actor.AC->SetBoolean(data::AnimationType::Down, actor.GetIsIncapacitated());
  actor.AC->SetBoolean(data::AnimationType::Die, actor.GetIsDead());
  StatusVisuals::Current().ReAttachStatusParticle(actor, true);
}

void ShownActors::ForceRemoveActor(int32_t targetUserId) {
  const CharacterRef actor = FindCharacter(targetUserId);
  if (!actor) return;
  // Statuses go while the character can still be found by its id. The record in UserDetailDict
  // stays, and UpdateDetail uses it again if the user comes back into view.
  actor->ActorStatusEffect().RemoveAllStatus();
  m_UserCache->ActorDict.Remove(targetUserId);
  m_Map->RemoveActor(targetUserId);
  Actors().ReturnShapeToPool(actor);
}

void ShownActors::RemoveAll() {
  // The ids are copied first, because ForceRemoveActor takes entries out of the dictionary that
  // this loop walks through.
  std::vector<int32_t> userIds;
  for (const auto& [userId, actor] : m_UserCache->ActorDict) userIds.push_back(userId);
  for (const int32_t userId : userIds) ForceRemoveActor(userId);
}

// Creates an empty record for a new user and otherwise updates the existing object, so everyone
// who holds that record sees the new values.
Shared<UserFullDetail> ShownActors::UpdateDetail(const net::UserGameDetail& seen) {
  const int32_t userId = seen.Data->UserId;
  if (m_UserCache->UserDetailDict.Find(userId) == nullptr) {
    m_UserCache->UserDetailDict.Add(userId, engine::New<UserFullDetail>());
  }
  const Shared<UserFullDetail> detail = m_UserCache->UserDetailDict.At(userId);
  detail->Update(seen);
  return detail;
}

void ShownActors::OnEnterAreaBroadcast(const Shared<net::EnterAreaBroadcast>& broadcast) {
  // Without the own record, RelationOf could not tell allies from enemies, and without the grid
  // there is no place to register a position.
  if (!m_UserCache->FullDetail() || !m_Map->Grid().IsBuilt()) return;
  const net::UserGameDetail& seen = *broadcast->UserGameDetail;
  const Shared<UserFullDetail> detail = UpdateDetail(seen);
  if (const CharacterRef actor = FindCharacter(seen.Data->UserId)) {
    actor->UserDetail = detail;
    Refresh(*actor, seen);
  } else {
    CreateActorCommand(detail);
  }
}

void ShownActors::OnLeaveAreaBroadcast(const Shared<net::LeaveAreaBroadcast>& broadcast) {
  // The player's own character is not removed by this message.
  if (m_UserCache->FullDetail() && broadcast->UserId != m_UserCache->UserId())
    ForceRemoveActor(broadcast->UserId);
}

void ShownActors::OnSendActiveCellsResponse(const Shared<net::SendActiveCellsResponse>& response) {
  if (!m_Map->Grid().IsBuilt()) return;
  // Users and spawns are independent parts of the response: if one is missing, what is shown of it
  // stays as it is.
  if (response->UserGameDetailList) ShowOnly(response->UserGameDetailList);
  if (!response->SpawnResponse) return;
  // What is shown may be around another player, and there will be no more updates for it.
  VornSpawnManager::I().ForgetSurroundings(false);
  VornSpawnManager::I().OnBroadCastSpawnResponse(*response->SpawnResponse);
}

void ShownActors::ShowOnly(const engine::List<Shared<net::UserGameDetail>>& users) {
  std::unordered_set<int32_t> listed;
  for (const Shared<net::UserGameDetail>& seen : users) {
    const Shared<UserFullDetail> detail = UpdateDetail(*seen);
    listed.insert(detail->Data->UserId);
    const CharacterRef actor = FindCharacter(detail->Data->UserId);
    if (!actor) engine::Guard([&] { CreateActorCommand(detail); });
    // The character was looked up before the creation above, so this concerns only those that
    // existed already. Active ones are left as they are, while inactive ones get the full record.
    if (actor && !actor->IsActiveInScene()) Refresh(*actor, *seen);
  }

  const int32_t ownId = m_UserCache->UserId();
  const int32_t partyOf = IsObserving() ? m_UserCache->CurrentObserverId : ownId;
  std::vector<int32_t> removeList;
  for (const auto& [userId, actor] : m_UserCache->ActorDict) {
    // With own id 1, party member 2, strangers 3 and 4, and a list that holds only 4, just 3 is
    // removed. Removal waits until the loop has ended, because it changes ActorDict.
    if (!listed.contains(userId) && userId != ownId && !m_Map->IsInParty(partyOf, userId))
      removeList.push_back(userId);
  }
  for (int32_t userId : removeList) ForceRemoveActor(userId);
}

}  // namespace battle::client

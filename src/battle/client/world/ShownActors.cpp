#include "battle/client/world/ShownActors.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorSystem.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/status/StatusVisuals.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/Managers.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle::client {

using framework::ZarnCharacterType;
using framework::ZarnFramework;
using net::UserFullDetail;

REGISTER_CLASS(ShownActors, "Zarn.Vorn.Map.ShownActors");

namespace {

VornActorSystem& Actors() {
  return *ZarnFramework::GetSystem<VornActorSystem>();
}

void TakeOverStatus(VornActorCharacter& actor, const net::EffectStatusData& status) {
  Shared<data::SkillEffect> effect =
      VornSkillManager::GetSkillEffect(status.SkillEffectId, status.OriginType);
  if (!effect) return;
  if (status.OriginType == net::EffectOriginType::Skill) {
    // A copy, because the caster's enhancements may have changed these values.
    effect = effect.Clone();
    effect->Duration = status.Duration == -1 ? -1 : status.Duration - effect->DelayTime;
    effect->EffectValue = status.Value;
  }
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

void CancelEndedStatuses(VornActorCharacter& actor, const UserFullDetail& detail) {
  const auto& listed = detail.EffectStatusDataList;
  for (const auto& held : actor.ActorStatusEffect().Snapshot()) {
    const auto isSame = [&](const auto& each) {
      return each && each->SkillEffectId == held->SkillEffectId &&
             each->OriginType == held->OriginType;
    };
    if (listed && std::ranges::any_of(listed, isSame)) continue;
    actor.ActorStatusEffect().CancelStatusBySkillEffectId(held->OriginType, held->SkillEffectId);
  }
}

void CatchUp(VornActorCharacter& actor, const UserFullDetail& detail) {
  // Copies, because each of the following steps updates the record from the character.
  const auto [isDead, isDown, level, share] =
      std::tuple(detail.IsDead, detail.IsIncapacitated, detail.Level, detail.HpRatio);
  if (actor.GetIsDead()) return;
  if (level > actor.Dynamic().Level) actor.ApplyLevelUp(level);
  if (isDead) return CombatSystem::I().PerformDead(&actor, nullptr);
  if (isDown && !actor.GetIsIncapacitated()) actor.ApplyIncapacitated(true);
  if (!isDown && actor.GetIsIncapacitated()) actor.ApplyRescue(nullptr, 0);
  actor.Dynamic().HitPoint =
      int32_t(std::round(engine::Clamp01(share) * float(actor.Static().HitPoint)));
  actor.OnHitPoint(actor.ActorStatistics().HitPointRatio());
}

}  // namespace

void ShownActors::Init(Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "ShownActors";
  m_UserCache = data::UserCache();
  m_Map = ZarnFramework::GetSystem<VornMapSystem>();
  const auto manager = FindManager<net::Map::Manager>();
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
  m_UserCache->UserDetailDict.Set(userId, detail);
  const auto step = [self = Ref(this)](void (ShownActors::*operation)(VornActorCharacter&)) {
    return [self, operation](ActorRef actor) {
      if (self && actor) (self.Get()->*operation)(*actor->AsCharacter());
    };
  };
  const CharacterRef actor =
      Actors().LoadActorFromWeaponId(detail, characterType, detail->WeaponId,
                                     {.Group = userId,
                                      .Appearance = detail->UserAppearance,
                                      .ReuseBase = FindCharacter(userId),
                                      .OnLoaded = step(&ShownActors::OnCreateActor),
                                      .OnBaked = step(&ShownActors::OnBakeActor)});
  if (!actor) m_ListIdLoadActor.erase(userId);
}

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
  const int32_t userId = detail->Data->UserId;
  m_ListIdLoadActor.erase(userId);
  // Must be set first, because statuses and passive skills search for their actor by id.
  m_UserCache->ActorDict.Set(userId, &actor);
  // Stored here, because resetting the statistics clears these.
  const bool isDead = detail->IsDead;
  const bool isIncapacitated = detail->IsIncapacitated;
  const float hpRatio =
      detail->HpRatio > 0 ? std::min(detail->HpRatio, 1.0f) : 0;  // NaN becomes 0.

  actor.ActorStatistics().Reset(false);
  actor.Dynamic().IsHiding = false;
  actor.Dynamic().Level = detail->Level;
  if (!isDead && !isIncapacitated) {
    for (const Shared<EffectTinker>& held : actor.ActorStatusEffect().Tinkers()) {
      StatusVisuals::Current().AddStatusEffect(held->UId, actor, held->RefEffect, held->Duration,
                                               0);
    }
  }

  Actors().ChangeLoadoutClass(detail, detail->WeaponId);
  actor.SetAdditionalBaseStatistic(detail->Inventory);
  actor.EquipEquipment(detail->WeaponId);
  actor.ApplyIncapacitated(isIncapacitated);
  if (isDead) actor.ApplyDead(nullptr);
  actor.Dynamic().HitPoint = int32_t(hpRatio * float(actor.Static().HitPoint));
  actor.GetObject().SetActive(true);

  m_Map->RegisterActor(userId);
  m_Map->UpdateActorPosition(userId, *detail->UserPosition);
  UpdateActorStatus(userId, *detail);
}

void ShownActors::OnBakeActor(VornActorCharacter& actor) {
  actor.AC->SetBoolean(data::AnimationType::OnBattle, true);
  actor.AC->SetBoolean(data::AnimationType::Down, actor.GetIsIncapacitated());
  actor.AC->SetBoolean(data::AnimationType::Die, actor.GetIsDead());
}

void ShownActors::UpdateActorStatus(int32_t userId, const UserFullDetail& detail) {
  const CharacterRef actor = FindCharacter(userId);
  if (!actor || !m_Map->Grid().IsRegistered(GridKind::User, userId)) return;
  if (detail.EffectStatusDataList) {
    for (const auto& status : detail.EffectStatusDataList.Clone()) TakeOverStatus(*actor, *status);
  }
  actor->ActorStatistics().CalculateStatistics();
  actor->Dynamic().IsHiding = detail.IsHiding;
  actor->SetInvisibility(detail.IsInvisibility);
}

void ShownActors::ReloadActor(VornActorCharacter& actor, const UserFullDetail& detail,
                              const net::Position& userPosition) {
  const net::Position place = userPosition;  // a copy, because the warp changes the detail
  if (!engine::ApproximatelyEqual(actor.Position().XZ(), place.ToVector2())) {
    actor.WarpTo(place.ToVector3());
  }
  const int32_t userId = detail.Data->UserId;
  m_Map->RegisterActor(userId);
  m_Map->UpdateActorPosition(userId, place);
  CancelEndedStatuses(actor, detail);
  UpdateActorStatus(userId, detail);
  CatchUp(actor, detail);
}

void ShownActors::ForceRemoveActor(int32_t targetUserId) {
  const CharacterRef actor = FindCharacter(targetUserId);
  if (!actor) return;
  actor->ActorStatusEffect().RemoveAllStatus();
  m_UserCache->ActorDict.Remove(targetUserId);
  m_Map->RemoveActor(targetUserId);
  Actors().ReturnShapeToPool(actor);
}

Shared<UserFullDetail> ShownActors::UpdateDetail(const net::UserGameDetail& seen) {
  const int32_t userId = seen.Data->UserId;
  if (m_UserCache->UserDetailDict.Find(userId) == nullptr) {
    m_UserCache->UserDetailDict.Add(userId, engine::New<UserFullDetail>());
  }
  const Shared<UserFullDetail> detail = m_UserCache->UserDetailDict.At(userId);
  detail->Update(seen);
  return detail;
}

void ShownActors::LoadActor(const Shared<UserFullDetail>& detail) {
  const int32_t userId = detail->Data->UserId;
  if (!m_ListIdLoadActor.insert(userId).second) return;
  if (!engine::Guard([&] { CreateActorCommand(detail); })) m_ListIdLoadActor.erase(userId);
}

void ShownActors::OnEnterAreaBroadcast(const Shared<net::EnterAreaBroadcast>& broadcast) {
  if (!m_UserCache->FullDetail() || !m_Map->Grid().IsBuilt()) return;
  const Shared<UserFullDetail> detail = UpdateDetail(*broadcast->UserGameDetail);
  const CharacterRef actor = FindCharacter(detail->Data->UserId);
  if (!actor) return LoadActor(detail);
  actor->UserDetail = detail;
  ReloadActor(*actor, *detail, *detail->UserPosition);
}

void ShownActors::OnLeaveAreaBroadcast(const Shared<net::LeaveAreaBroadcast>& broadcast) {
  if (m_UserCache->FullDetail() && broadcast->UserId != m_UserCache->UserId())
    ForceRemoveActor(broadcast->UserId);
}

void ShownActors::OnSendActiveCellsResponse(const Shared<net::SendActiveCellsResponse>& response) {
  if (!m_Map->Grid().IsBuilt()) return;
  if (response->UserGameDetailList) ShowOnly(response->UserGameDetailList);
  if (response->SpawnResponse)
    VornSpawnManager::I().OnBroadCastSpawnResponse(*response->SpawnResponse);
}

void ShownActors::ShowOnly(const engine::List<Shared<net::UserGameDetail>>& users) {
  std::unordered_set<int32_t> listed;
  for (const Shared<net::UserGameDetail>& seen : users) {
    const Shared<UserFullDetail> detail = UpdateDetail(*seen);
    listed.insert(detail->Data->UserId);
    const CharacterRef actor = FindCharacter(detail->Data->UserId);
    if (!actor) {
      LoadActor(detail);
    } else if (!actor->GetObject().IsActive()) {
      ReloadActor(*actor, *detail, *detail->UserPosition);
      actor->SetActive(true);
    }
  }

  const int32_t ownId = m_UserCache->UserId();
  const int32_t partyOf = IsObserving() ? m_UserCache->CurrentObserverId : ownId;
  std::vector<int32_t> removeList;
  for (const auto& [userId, actor] : m_UserCache->ActorDict) {
    if (!listed.contains(userId) && userId != ownId && !m_Map->IsInParty(partyOf, userId))
      removeList.push_back(userId);
  }
  for (int32_t userId : removeList) ForceRemoveActor(userId);
}

}  // namespace battle::client

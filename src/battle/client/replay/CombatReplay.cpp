/*
 * Replays on this client what the server has decided about combat. Init registers one handler for
 * each kind of record, and each handler looks up the actors by id and type, then drives them
 * through their own methods. A hit takes the longest path: the local hit points are prepared, the
 * damage is applied with its usual effects, and then the life state and hit points are brought
 * into line with the record. The class itself keeps no state about hits, so the handlers depend
 * only on the record and on the actors' present state.
 */
#include "battle/client/replay/CombatReplay.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/BattleLink.h"
#include "battle/skills/casting/CoreSkill.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/movement/NavigationSystem.h"
#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "online/analytics/VornGameAnalytics.h"

namespace battle::client {

using MessageId = net::Gameplay::MessageId;
using net::HitBroadcast;

REGISTER_CLASS(CombatReplay, "Zarn.Vorn.Combat.CombatReplay");

namespace {

// A missing position becomes the zero vector. Callers that must tell a missing position from the
// origin test the pointer first.
Vector3 PointOf(const Shared<net::Position>& position) {
  return position ? position->ToVector3() : Vector3::Zero;
}

// The party panel shows hit points even if the character is out of view.
void NoteHitPoints(const HitBroadcast& record) {
  const auto cache = data::UserCache();
  // The check of MaxHp also protects the division below.
  if (cache->IsSparing || record.MaxHp <= 0) return;
  if (net::eActorType(record.TargetType) != net::eActorType::Character) return;
  // For example, 250 of 1000 hit points give 0.25. Values outside the range from 0 to 1 are
  // clamped.
  const float ratio = engine::Clamp01(float(record.CurrentHp) / float(record.MaxHp));
  if (const auto* detail = cache->UserDetailDict.Find(record.TargetId)) (*detail)->HpRatio = ratio;
  CombatSystem::I().OnUpdateHitinObserver(record.TargetId, ratio, record.IsIncapacitated);
}

void ShowImmune(VornActorBase& target, bool isHeal) {
  target.ActorStatusEffect().OnShowTextStatus(
      {.Text = isHeal ? "Immune Heal" : "Immune Damage", .Color = {0.5f, 0.5f, 0.5f}});
}

// The local hit points may differ slightly. They are set so that the hit has the same result as on
// the server. Otherwise a character could fall here but stand on the server.
void PrepareOutcome(VornActorBase& target, const HitBroadcast& record) {
  if (target.ActorStatistics().IsSpar || target.GetIsDead()) return;
  // When the hit kills or newly incapacitates, the local hit points are left alone, because
  // TakeLifeState enforces that state after the damage.
  if (record.IsDead || (record.IsIncapacitated && !target.GetIsIncapacitated())) return;
  // The change is undone to find the hit points before the hit. If 30 damage left 70, the change
  // is -30 and the target starts at 100; if a heal of 20 left 70, it starts at 50. The 64-bit type
  // keeps the subtraction from overflowing, and the clamp covers a heal larger than the final hit
  // points.
  const int64_t change = record.IsHeal ? record.Damage : -int64_t(record.Damage);
  target.Static().HitPoint = target.Static().MaxHitPoint = record.MaxHp;
  target.Dynamic().HitPoint = int32_t(std::clamp<int64_t>(record.CurrentHp - change, 0, INT32_MAX));
}

void TakeHitPoints(VornActorBase& target, const HitBroadcast& record) {
  if (target.IsCharacter() && target.ActorStatistics().IsSpar) return;
  // If the local result already matches the server's, OnHitPoint is not called again.
  if (target.Dynamic().HitPoint == record.CurrentHp && target.Static().HitPoint == record.MaxHp) {
    return;
  }
  target.Dynamic().HitPoint = record.CurrentHp;
  target.Static().HitPoint = target.Static().MaxHitPoint = record.MaxHp;
  if (record.MaxHp > 0) target.OnHitPoint(target.ActorStatistics().HitPointRatio());
}

// Enforces the server's life state where ApplyDamage has not already produced it. Each branch
// compares with the present state first, so a death or a fall is not performed twice. Only
// characters can be incapacitated, and a record with IsIncapacitated false also ends that state.
void TakeLifeState(VornActorBase& target, ActorRef caster, const HitBroadcast& record) {
  const CharacterRef character = target.AsCharacter();
  if (record.IsDead) {
    if (target.GetIsDead()) return;
    // Skills in progress are abandoned before the death is performed. The same order holds for
    // incapacitation below.
    if (character) character->AbandonSkills();
    target.Combat().PerformDead(&target, caster);
  } else if (character && record.IsIncapacitated != target.GetIsIncapacitated()) {
    if (record.IsIncapacitated) character->AbandonSkills();
    character->ApplyIncapacitated(record.IsIncapacitated);
  }
}

void ShakeCamera(VornActorBase& target, ActorRef caster, int32_t skillId) {
  const Shared<VornSkillObject> skill = VornSkillManager::GetSkillObject(skillId);
  if (!skill || !skill->IsShakeCamera) return;
  // Only the shakes that involve the target are played by a hit. Other target types do nothing
  // here.
  if (skill->CameraShakeTargetType == CameraShakeTargetType::HitTarget ||
      skill->CameraShakeTargetType == CameraShakeTargetType::CasterAndHitTarget) {
    CoreSkill::DoCameraShake(*skill, target.Position(), 0, caster.Get(), &target);
  }
}

Hit HitOf(const HitBroadcast& record, ActorRef caster) {
  return {.Caster = caster,
          .Net = record.Damage,
          .IsCritical = record.IsCrit,
          .IsHeal = record.IsHeal,
          .SkillId = record.SkillId,
          .HitCount = record.HitCount};
}

void ReplayHit(VornActorBase& target, ActorRef caster, const HitBroadcast& record) {
  // Both states are read before anything changes them. The analytics below compare them with the
  // result, so a hit on a character that is already dead or down is not counted again.
  const bool wasDead = target.GetIsDead();
  const bool wasDown = target.GetIsIncapacitated();
  // The order matters. The preparation must precede the damage, and TakeHitPoints comes last so
  // that the server's values override whatever the steps before it have left.
  PrepareOutcome(target, record);
  target.ApplyDamage(HitOf(record, caster));
  TakeLifeState(target, caster, record);
  TakeHitPoints(target, record);
  if (target.IsCharacter()) ShakeCamera(target, caster, record.SkillId);
  if (!IsLocalCharacter(target) || IsObserving()) return;
  if (target.GetIsDead() && !wasDead) online::VornGameAnalytics::CombatDie();
  if (target.GetIsIncapacitated() && !wasDown) online::VornGameAnalytics::CombatDown();
}

}  // namespace

void CombatReplay::Init(Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "CombatReplay";
  // Without a client module, or on a server, no listener is registered and the system stays idle.
  if (framework::IsServer() || !ClientModule()) return;
  using net::Gameplay::Manager;
  Listen<Manager>(MessageId::HitBroadcast, this, &CombatReplay::OnHitBroadcast);
  Listen<Manager>(MessageId::ApplyStatusBroadcast, this, &CombatReplay::OnApplyStatusBroadcast);
  Listen<Manager>(MessageId::CancelStatusBroadcast, this, &CombatReplay::OnCancelStatusBroadcast);
  Listen<Manager>(MessageId::ReceiveExpBroadcast, this, &CombatReplay::OnReceiveExpBroadcast);
  Listen<Manager>(MessageId::LevelUpBroadcast, this, &CombatReplay::OnLevelUpBroadcast);
  Listen<Manager>(MessageId::PushBroadcast, this, &CombatReplay::OnPushBroadcast);
  Listen<Manager>(MessageId::StopPushBroadcast, this, &CombatReplay::OnStopPushBroadcast);
}

void CombatReplay::OnHitBroadcast(const HitBroadcast& record) {
  const ActorRef caster = FindActor(record.CasterId, record.CasterType);
  // A miss concerns only the caster. It ends here, before hit points or the target are touched.
  if (record.IsMiss) {
    if (caster) caster->ApplySkillMissed();
    return;
  }
  const ActorRef target = FindActor(record.TargetId, record.TargetType);
  // This runs before the check of the target, because the party panel also needs hits on
  // characters that have no actor here.
  NoteHitPoints(record);
  if (!target) return;
  record.IsImmune ? ShowImmune(*target, record.IsHeal) : ReplayHit(*target, caster, record);
}

void CombatReplay::OnApplyStatusBroadcast(const net::ApplyStatusBroadcast& record) {
  const ActorRef target = FindActor(record.ActorId, record.ActorType);
  const ActorRef caster = FindActor(record.CasterId, record.CasterType);
  // An effect that the caster applies to himself lands on the caster, but the record's target is
  // still passed along with the status.
  const ActorRef receiver = record.IsApplySelf ? caster : target;
  if (!receiver || record.SkillEffectIdList.IsNoneOrEmpty()) return;
  for (const uint16_t id : record.SkillEffectIdList) {
    const auto skillEffect = VornSkillManager::GetSkillEffect(id, record.OriginType);
    // An unknown effect is skipped, and the others in the list still apply.
    if (!skillEffect) continue;
    receiver->ActorStatusEffect().ApplyStatus({caster.Get(), target.Get(), record.DamageCause,
                                               PointOf(record.Target), skillEffect,
                                               record.OriginType, record.IsPassive});
  }
  // The statistics are calculated once, after all effects of the record are in place.
  receiver->ActorStatistics().CalculateStatistics();
}

void CombatReplay::OnCancelStatusBroadcast(const net::CancelStatusBroadcast& record) {
  const ActorRef actor = FindActor(record.ActorId, record.ActorType);
  if (!actor || !record.SkillEffectIdList) return;
  for (const uint16_t id : record.SkillEffectIdList) {
    actor->ActorStatusEffect().CancelStatusBySkillEffectId(record.EffectOriginType, id);
  }
}

void CombatReplay::OnReceiveExpBroadcast(const net::ReceiveExpBroadcast& record) {
  // A negative amount counts as 0, so a record cannot take experience away.
  CombatSystem::I().CheckLevelUp(FindCharacter(record.UserId), std::max(record.Exp, 0));
}

void CombatReplay::OnLevelUpBroadcast(const net::LevelUpBroadcast& record) {
  // Observers are told first, because the method ends below if the character is not on this
  // client.
  CombatSystem::I().OnUpdateLevelInObserver(record.UserId, record.Level);
  const CharacterRef character = FindCharacter(record.UserId);
  if (!character) return;
  // This client has missed some experience of a player who was out of view.
  const uint8_t known = std::exchange(character->Dynamic().Level, record.Level);
  // The new level has already been stored by the exchange. If the client knew level 4 and the
  // record says 6, the experience restarts at 0 and level 6 is applied. If the levels are equal,
  // the experience is kept.
  if (known != record.Level) {
    character->Dynamic().ExperiencePoint = 0;
    character->ApplyLevelUp(record.Level);
  }
  CombatSystem::I().CheckLevelUp(character, 0);
}

void CombatReplay::OnPushBroadcast(const net::PushBroadcast& record) {
  const ActorRef actor = FindActor(record.ActorUID, record.ActorType);
  if (!actor) return;
  // An id of -1 means that the push has no target actor.
  const ActorRef target =
      record.TargetUID == -1 ? nullptr : FindActor(record.TargetUID, record.TargetType);
  const Vector3 destination = PointOf(record.TargetPosition);
  const bool ignoresLow = record.IsIgnoreLowObstacle;
  // The player's own walking gives way to the push. While observing, navigation is left alone.
  if (IsLocalCharacter(*actor) && !IsObserving()) {
    framework::ZarnFramework::GetSystem<NavigationSystem>()->Navigate({}, false);
  }
  // The actor is put at the server's starting point before the movement begins, so that the path
  // matches. Without a starting point, it begins where the actor stands.
  if (record.StartPosition) actor->PlaceAt(PointOf(record.StartPosition));

  if (record.IsDrag) {
    // A drag follows another actor, so it cannot run without one. The placement above remains in
    // effect.
    if (!target) return;
    actor->DragToTarget(target, record.Speed, record.Duration, record.IsHideActor, ignoresLow);
  } else if (record.Speed == 0 && record.Duration == 0) {
    // With neither speed nor duration there is no movement to show, so the actor jumps. This case
    // is tested before the target and therefore applies even if there is one.
    actor->WarpTo(destination, {.TowardsActor = true});
  } else if (target) {
    actor->PushToTarget(target, target->ActorRadius(), record.Speed, record.LimitRadius,
                        ignoresLow);
  } else if (destination != Vector3::Zero) {
    // Zero stands for a missing destination here, because PointOf returns it for a null position.
    // The last branch then uses the direction and the duration.
    actor->PushToTarget(destination, record.Speed, ignoresLow);
  } else {
    actor->PushTo(PointOf(record.Direction), record.Speed, record.Duration, ignoresLow);
  }
}

void CombatReplay::OnStopPushBroadcast(const net::StopPushBroadcast& record) {
  const ActorRef actor = FindActor(record.UserId, record.UserType);
  if (!actor) return;
  // Without a final position, the actor stops where it stands.
  const Vector3 end = record.TargetPosition ? PointOf(record.TargetPosition) : actor->Position();
  if (actor->IsPushing()) return actor->StopPush(record.IsReachDestination, end);
  // It has come into view during the push.
  actor->PlaceAt(end);
  actor->UpdatePosition();
}

}  // namespace battle::client

/*
 * Shows skills as particles, sounds and camera shakes, following the data of the skill asset.
 * Cast, skill and charge effects take an inactive copy from the pool at once and hand back a
 * ShownEffect; Release or StartCharge activates it, immediately or after its release time. A copy
 * may return to its pool in between, so a ShownEffect is resolved through StillShown before the
 * effect is touched. Hit and destination effects play once and are not tracked. The effect of a
 * flight is attached to the projectile or the caster, and can be ended through End or FadeOut.
 */
#include "presentation/effects/SkillParticles.h"

#include <set>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/state/VornActorSkill.h"
#include "framework/camera/CameraShake.h"
#include "framework/sound/SoundManager.h"
#include "presentation/effects/HeldEffect.h"

namespace presentation {

using battle::EffectInfo;
using battle::ParticleReturnType;
using battle::ShownEffect;
using battle::VornActorBase;
using battle::VornSkillObject;
using engine::Quaternion;
using engine::Ref;
using engine::Vector3;

namespace {

constexpr auto FriendColor = engine::Color::FromBytes(0x4d, 0xb2, 0xff);
constexpr auto EnemyColor = engine::Color::FromBytes(0xff, 0x45, 0x55);
constexpr auto Pool = ParticleEffectType::SkillEffect;

// Sides are told apart by party. If the caster or the local character is missing, the colour is
// that of enemies.
engine::Color SideColorOf(const VornActorBase* caster) {
  const battle::CharacterRef own = battle::LocalCharacter();
  return caster && own && caster->PartyId() == own->PartyId() ? FriendColor : EnemyColor;
}

// With a zero direction, the effect keeps the rotation of its template.
void PlayOnce(const std::string& name, const Vector3& position, const Vector3& direction,
              const VornActorBase* caster) {
  // Started active and without a loop, the effect goes back to its pool by itself, so no
  // ShownEffect is kept for it.
  const Ref<ParticleEffect> effect = ParticleEffectManager::GetParticleEffect(Pool, name);
  if (!effect) return;
  effect->SetSideColor(SideColorOf(caster));
  effect->SetPosition(position);
  effect->SetRotation(Quaternion::LookRotation(direction));
}

bool IsOwn(const VornActorBase* actor) {
  return actor && battle::IsLocalCharacter(*actor);
}

// Decides whether the player of this client feels the shake. The first three kinds ask whether the
// local character is the caster or the target, and Area asks how far it stands from the position.
bool FeelsShake(const VornSkillObject& asset, const Vector3& position, float skillRadius,
                const VornActorBase* caster, const VornActorBase* target) {
  switch (asset.CameraShakeTargetType) {
    case battle::CameraShakeTargetType::Caster:
      return IsOwn(caster);
    case battle::CameraShakeTargetType::HitTarget:
      return IsOwn(target);
    case battle::CameraShakeTargetType::CasterAndHitTarget:
      return IsOwn(caster) || IsOwn(target);
    case battle::CameraShakeTargetType::Area:
      break;
  }
  const bool isByValue = asset.CameraShakeAreaType == battle::CameraShakeAreaType::ByValue;
  const float radius = isByValue ? asset.ShakeAreaRadius : skillRadius;
  const battle::CharacterRef own = battle::LocalCharacter();
  // Squared lengths avoid a square root, and the edge counts as inside. With a radius of 5, a
  // character 3 away on one axis and 4 on another gives 25 <= 25 and feels the shake.
  return own && (own->Position() - position).LengthSquared() <= radius * radius;
}

}  // namespace

void SkillParticles::ReserveEffects(int32_t amount) {
  // The set keeps an effect that several skills share from being reserved once for each of them.
  // Empty names may get in, but Add ignores them.
  std::set<std::string> names;
  for (const auto& [skillId, asset] : battle::VornSkillManager::I().SkillObjectDict) {
    const battle::ProjectileInfo& projectile = asset->Projectile;
    for (const EffectInfo* info :
         {&asset->SkillEffect, &asset->SkillHitEffect, &asset->Charge.ChargeEffect}) {
      names.insert(info->EffectName);
    }
    names.insert({projectile.MainEffect.EffectName, projectile.HitEffect.EffectName,
                  projectile.DestinationEffect.EffectName});
    for (const EffectInfo& info : asset->CastEffectList) names.insert(info.EffectName);
  }
  for (const std::string& name : names) ParticleEffectManager::Add(Pool, name, amount);
}

// Each entry's pivot picks the actor and the place. Caster follows the caster unless the attach
// type is None. StartPosition stores where the caster stands now, so a later release still uses
// that point. TargetPosition uses the given end position, and Target switches to the target and
// follows it whatever the attach type is.
void SkillParticles::GetCastEffect(const SkillCast& cast, const Vector3& endPosition) {
  for (const EffectInfo& info : cast.Asset->CastEffectList) {
    Order order{info, cast, cast.Caster};
    if (info.Pivot == battle::Pivot::Caster)
      order.Follows = info.Attach != battle::AttachType::None;
    if (info.Pivot == battle::Pivot::StartPosition) order.Position = cast.Caster.Get()->Position();
    if (info.Pivot == battle::Pivot::TargetPosition) order.Position = endPosition;
    if (info.Pivot == battle::Pivot::Target) {
      order.On = cast.Target;
      order.Follows = true;
    }
    // The actor may be missing, for instance the target with the Target pivot. That entry is then
    // skipped, with its sound.
    if (order.On.Get()) SpawnEffect(order);
  }
}

ShownEffect SkillParticles::GetEffect(const SkillCast& cast, Actor& on) {
  const EffectInfo& info = cast.Asset->SkillEffect;
  // An effect that marks an area stays where the skill hit, even if the caster moves on.
  const bool marksArea = info.IsAddSelfOnly && info.Attach == battle::AttachType::None;
  // The position stays unset, so Release reads it from the actor when the effect starts and not
  // when it is ordered.
  return SpawnEffect({info, cast, &on, std::nullopt, !marksArea});
}

ShownEffect SkillParticles::GetChargeEffect(Actor& caster, const Asset& asset) {
  const EffectInfo& info = asset.Charge.ChargeEffect;
  // The copy is taken before the delay so that the caller has something to end if the charge stops
  // early.
  const ShownEffect shown =
      Hold(ParticleEffectManager::GetParticleEffect(Pool, info.EffectName, false, false));
  if (info.ReleaseTime > 0) {
    // The lambda copies the info and holds the caster as an ActorLife, so it does not rely on
    // references that may be gone after the delay. Nothing starts if the caster is no longer
    // active.
    CallAfter(info.ReleaseTime, [caster = battle::ActorLife(&caster), info, shown] {
      if (Actor* charger = caster.GetActive()) StartCharge(*charger, info, shown);
    });
  } else {
    StartCharge(caster, info, shown);
  }
  return shown;
}

// The charge may have ended during the delay before its effect.
void SkillParticles::StartCharge(Actor& caster, const EffectInfo& info, const ShownEffect& shown) {
  ParticleEffect* effect = StillShown(shown);
  if (effect == nullptr) return;
  caster.AC->PlayOneShot(info.Sfx);
  effect->SetSideColor(SideColorOf(&caster));
  effect->IsLoop = info.ParticleReturnType == ParticleReturnType::NotReturn;
  effect->IsAttachRotation = info.IsAttachRotation;
  effect->IsCheckVisible = effect->ReturnWhenParentIsInactive = true;
  effect->GetObject().SetActive(true);
  effect->AttachToBones(&caster.GetObject());
  effect->ClearParticle();
  // Looping keeps the effect from returning after its own duration. The two cases below set a
  // time; with other return types it lasts until it is ended from outside or the caster becomes
  // inactive.
  effect->On(true);
  if (info.ParticleReturnType == ParticleReturnType::AfterMainDuration)
    effect->ReturnAfterMainDuration();
  if (info.ParticleReturnType == ParticleReturnType::AfterDuration) effect->Return(info.Duration);
}

ShownEffect SkillParticles::SpawnEffect(Order order) {
  const SkillCast& cast = order.Cast;
  const ShownEffect shown =
      Hold(ParticleEffectManager::GetParticleEffect(Pool, order.Info.EffectName, false, false));
  // PacedTime tells how long one second of the skill takes for this caster, and pace is its
  // inverse. If it gives 0.5, pace is 2, so a release time of 0.6 is waited for 0.3 seconds. A
  // normal attack with a multiplier of 1.5 then plays at speed 3, while other skills keep speed 1.
  const float pace = 1 / battle::PacedTime(1, *cast.Skill, *cast.Caster.Get());
  const float speed = cast.Skill->IsNormalAttack ? cast.Asset->AnimSpeedMultiplier * pace : 1;
  if (order.Info.ReleaseTime > 0) {
    // The order is captured by copy. Its Info is a reference, which stays valid because the copied
    // Cast holds the asset.
    CallAfter(order.Info.ReleaseTime / pace, [=, this] { Release(order, shown, speed); });
  } else {
    Release(order, shown, speed);
  }
  return shown;
}

void SkillParticles::Release(const Order& order, const ShownEffect& shown, float speed) {
  const EffectInfo& info = order.Info;
  Actor* actor = order.On.GetActive();
  // Without an active actor the effect is never started, so the reserved copy is given back here.
  if (actor == nullptr) return EndShowing(shown);
  // The sound comes before the check of the effect, so it is heard even when the player has hidden
  // skill effects.
  actor->AC->PlayOneShot(info.Sfx);
  ParticleEffect* effect = StillShown(shown);
  if (effect == nullptr) return;

  effect->SetSpeed(speed);
  effect->SetSideColor(SideColorOf(order.Cast.Caster.Get()));
  // Placed while the copy is still inactive, so that it does not show up at an old place first.
  effect->SetPosition(order.Position.value_or(actor->Position()));
  if (info.IsAttachRotation) effect->SetRotation(actor->GetObject().Rotation());
  effect->GetObject().SetActive(true);
  effect->On(true);
  if (order.Follows) {
    effect->IsAttachRotation = info.IsAttachRotation;
    effect->IsCheckVisible = effect->ReturnWhenParentIsInactive = true;
    // Attach types other than Bone follow the actor's object as a whole. That includes None, which
    // GetEffect can combine with following.
    if (info.Attach == battle::AttachType::Bone) {
      effect->AttachToBones(&actor->GetObject());
    } else {
      effect->Attach(&actor->GetObject());
    }
  }

  // On(true) set no end, so the return type does it here.
  switch (info.ParticleReturnType) {
    case ParticleReturnType::AfterMainDuration:
      return effect->ReturnAfterMainDuration();
    case ParticleReturnType::AfterDuration:
      return effect->Return(info.Duration);
    case ParticleReturnType::AfterSkillDuration:
      // A duration of -1 sets no time, and the effect then stays until something else ends it.
      if (order.Cast.Level->Duration != -1) effect->Return(order.Cast.Level->Duration);
      return;
    case ParticleReturnType::AfterCastTime:
      StartRoutine(EndWithCastTime(order.Cast.Caster, shown));
      return;
    case ParticleReturnType::NotReturn:
      return;
  }
}

// The parameters are taken by value because the routine goes on after its caller has returned. The
// first test comes one frame later, so the effect lasts at least that long. It ends when the cast
// is over, or earlier if the caster becomes inactive or no longer stands.
engine::Routine SkillParticles::EndWithCastTime(battle::ActorLife caster, ShownEffect shown) {
  do {
    co_await engine::NextFrame();
  } while (caster.GetActive() && battle::IsStanding(*caster.Get()) &&
           caster.Get()->ActorSkill().IsCasting());
  EndShowing(shown);
}

void SkillParticles::GetHitEffect(Actor& target, Actor* caster, const Asset& asset) {
  const bool isProjectile = asset.Type == battle::SkillObjectType::Projectile;
  // Projectiles carry their own hit effect; other skills use that of the asset. The caster may be
  // null, which gives the template's rotation and the enemy colour.
  const EffectInfo& info = isProjectile ? asset.Projectile.HitEffect : asset.SkillHitEffect;
  PlayOnce(info.EffectName, target.GetCenter(),
           caster && asset.UseHitDirection ? caster->Forward() : Vector3::Zero, caster);
  target.AC->PlayOneShot(info.Sfx);
}

void SkillParticles::DoCameraShake(const Asset& asset, const Vector3& targetPosition,
                                   float skillRadius, Actor* caster, Actor* target) {
  if (asset.IsShakeCamera && FeelsShake(asset, targetPosition, skillRadius, caster, target))
    framework::CameraShake::I().ShakeOnce(asset.ShakeDuration, asset.ShakeSpeed, asset.ShakeValue);
}

ShownEffect SkillParticles::ShowFlight(const SkillCast& cast, engine::Object& projectile,
                                       const Vector3& targetPosition) {
  const battle::ProjectileInfo& flight = cast.Asset->Projectile;
  const EffectInfo& info = flight.MainEffect;
  const bool isSummon = cast.Asset->Type == battle::SkillObjectType::Summon;
  if (info.Sfx)
    framework::SoundManager::PlayOneShot(info.Sfx,
                                         isSummon ? targetPosition : projectile.Position());

  // An aura must not reveal a hidden caster, so it is attached to the caster and hidden with it.
  const bool isAura = flight.Type == battle::ProjectileType::Attach &&
                      flight.AttachType == battle::ProjectileAttachType::Caster &&
                      !flight.StartOffset.IsRandom && flight.StartOffset.MinOffset == Vector3::Zero;
  // An effect with a random or non-zero start offset does not count as an aura, because it would
  // not be where the caster is. It is attached to the projectile instead.
  const ShownEffect shown = AttachLasting(
      info.EffectName, isAura ? cast.Caster.Get()->GetObject() : projectile, info.IsAttachRotation);
  if (ParticleEffect* effect = StillShown(shown))
    effect->SetSideColor(SideColorOf(cast.Caster.Get()));
  return shown;
}

void SkillParticles::ShowDestination(const SkillCast& cast, const Vector3& position,
                                     const Vector3& direction) {
  const battle::ProjectileInfo& flight = cast.Asset->Projectile;
  const EffectInfo& info = flight.DestinationEffect;
  // The direction counts only if the projectile's own UseHitDirection is set, which is separate
  // from the flag of the asset that GetHitEffect reads.
  PlayOnce(info.EffectName, position, flight.UseHitDirection ? direction : Vector3::Zero,
           cast.Caster.Get());
  if (info.Sfx) framework::SoundManager::PlayOneShot(info.Sfx, position);
}

// Gives 0 for an effect that has ended or was hidden, so callers that wait for this time do not
// wait at all.
float SkillParticles::DurationOf(const ShownEffect& shown) {
  const ParticleEffect* effect = StillShown(shown);
  return effect ? effect->GetParticleDuration() : 0;
}

void SkillParticles::End(const ShownEffect& shown) {
  EndShowing(shown);
}

void SkillParticles::FadeOut(const ShownEffect& shown, const Vector3& position) {
  ParticleEffect* effect = StillShown(shown);
  if (effect == nullptr) return;
  // The followed projectile may become inactive right after this call, which would otherwise cut
  // the fade short. From here on AutoReturn brings the effect back once its last particle is gone,
  // and LetFinish allows the existing particles to live that long.
  effect->ReturnWhenParentIsInactive = false;
  effect->AutoReturn = true;
  effect->Detach(position);
  effect->Off(engine::ParticleStop::LetFinish);
}

}  // namespace presentation

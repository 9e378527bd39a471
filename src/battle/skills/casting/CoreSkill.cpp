/*
 * Carries a skill from its use to its hits through routines that each hold their own copy of the
 * SkillCast. Start looks up the asset and runs Casting, which waits for the cast time. Release
 * then plays the animation, starts OnMove if the skill moves, and starts Cast after the release
 * time or leaves that to the end of the movement. Cast launches projectiles or strikes targets,
 * records what remains, and leads to Start again for skills that follow. After each wait a routine
 * ends if the caster is gone, inactive or not standing.
 */
#include "battle/skills/casting/CoreSkill.h"

#include <algorithm>

#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/casting/CasterMovement.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/casting/SkillTargets.h"
#include "battle/skills/data/Enhancement.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/projectiles/ProjectileRegistry.h"
#include "battle/skills/projectiles/ProjectileSpawner.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/EffectTinker.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {

using data::AnimationType;
using engine::Routine;
using engine::Seconds;

REGISTER_CLASS(CoreSkill, "Zarn.Vorn.Skill.CoreSkill");

namespace {

// Goes to SelectTargets when the end of a movement releases the skill; a release by time passes 0.
constexpr float ReachAfterDash = 1;  // metres
constexpr int32_t LongestChain = 8;

// Null if the cast cannot continue.
VornActorBase* AbleCaster(const SkillCast& cast) {
  VornActorBase* caster = cast.Caster.GetActive();
  return caster && IsStanding(*caster) ? caster : nullptr;
}

bool IsOwnCharacter(const VornActorBase& actor) {
  return actor.IsCharacter() && actor.CharacterType == framework::ZarnCharacterType::Self;
}

// An animation on a hidden body would only play when the body is shown again.
void Animate(VornActorBase& actor, AnimationType animation) {
  if (animation == AnimationType::None) return;
  const auto animate = [&actor, animation] {
    const auto& children = actor.GetObject().Children();
    if (!children.empty() && children[0]->IsActive()) actor.AC->SetTrigger(animation);
  };
  if (!actor.Dynamic().IsInvisibility) return animate();
  actor.CallAfter(0, animate);  // Whoever strikes out of invisibility is shown by then.
}

void SetAnimationSpeeds(const SkillCast& cast, VornActorBase& caster) {
  const float speed = cast.Level->AnimationSpeed > 0 ? cast.Level->AnimationSpeed : 1;
  cast.Asset->UpdateAnimSpeedMultiplier(speed);
  caster.AC->SetFloat("speedMultiplier", speed);
  caster.AC->SetBoolean(AnimationType::LoopEnd, false);
  if (cast.Skill->IsNormalAttack)
    caster.AC->SetFloat("attackspeed", caster.Static().AttackSpeed * speed);
}

void BeginCastTime(const SkillCast& cast, VornActorBase& caster, float seconds) {
  VornActorSkill& skills = caster.ActorSkill();
  skills.CastingTime = seconds;
  if (caster.CharacterType == framework::ZarnCharacterType::Self) skills.OnCasting(seconds);
  // Sequences count from 1 and buttons from 0, so the skill with Sequence 3 freezes button 2.
  skills.CastingButton = uint8_t(cast.Skill->Sequence - 1);
  skills.OnSetButtonFreeze(skills.CastingButton, true);
  Animate(caster, cast.Asset->CastAnimation);
}

void EndCastTime(const SkillCast& cast) {
  // Get is enough here: a caster who died while casting still needs the button released.
  VornActorBase* caster = cast.Caster.Get();
  if (caster == nullptr) return;
  caster->ActorSkill().CastingTime = 0;
  caster->ActorSkill().OnSetButtonFreeze.Take()(uint8_t(cast.Skill->Sequence - 1), false);
}

// Keeps the callback that was there and runs it first, so several parts of a skill can wait for
// the same push.
void AfterPush(VornActorBase& actor, std::function<void()> action) {
  actor.AfterPushCallback = [before = actor.AfterPushCallback, action = std::move(action)] {
    before();
    action();
  };
}

void ApplySelfStatusEffects(const SkillCast& cast, VornActorBase& caster, const Vector3& position) {
  if (cast.Skill->Type == data::SkillType::Passive) return;
  // What remains are skills aimed at others that also carry an effect for the caster, such as a
  // strike that also shields the striker.
  if (HasAny(cast.Skill->TargetType, data::TargetType::Self)) return;
  Scratch<Shared<data::SkillEffect>> effects;
  for (const Shared<data::SkillEffect>& effect : cast.Level->SkillEffects) {
    if (HasAny(effect->Target, data::TargetType::Self)) effects.push_back(effect);
  }
  if (effects.empty()) return;
  caster.Combat().PerformApplyStatus({.Caster = &caster,
                                      .Target = cast.Target.Get(),
                                      .TargetPosition = position,
                                      .IsApplySelf = true},
                                     effects);
}

// Returns the id of the spawner. 0 if the movement that the projectiles belong to has already
// ended.
int32_t Launch(const SkillCast& cast, VornActorBase& caster, Vector3 position) {
  if (cast.IsMoveOver && *cast.IsMoveOver) return 0;
  if (cast.Asset->Type == SkillObjectType::Summon) {
    position =
        caster.GetReachablePosition(caster.Position(), position, {.IgnoreHighObstacle = true});
  }
  const int32_t id = SpawnProjectileSpawner(cast, position);
  // The flag exists only for projectiles that last until the movement ends, so their spawner is
  // removed with the push.
  if (cast.IsMoveOver) {
    AfterPush(caster, [id] { ProjectileRegistry::Current().RemoveProjectileSpawner(id, true); });
  }
  return id;
}

// Applies the skill to its targets and shows it. Adds the particle effects that must end together
// with the skill to the list.
void Strike(const SkillCast& cast, VornActorBase& caster, const Vector3& endPosition,
            float recheckSingleRadius, std::vector<ShownEffect>& lasting) {
  const VornSkillObject& asset = *cast.Asset;
  Scratch<ActorRef> targets;
  SelectTargets(targets, cast, caster, recheckSingleRadius);

  const auto show = [&](VornActorBase& on) {
    const ShownEffect shown = SkillVisuals::Current().GetEffect(cast, on);
    if (shown.Effect && cast.Level->Duration != 0) lasting.push_back(shown);
  };
  if (asset.SkillEffect.IsAddSelfOnly) {
    show(caster);
  } else {
    for (const ActorRef& target : targets) show(*target);
  }
  caster.Combat().ApplySkill(*cast.Skill, *cast.Level, &asset, &caster, targets, endPosition);
  if (asset.CameraShakeTargetType != CameraShakeTargetType::HitTarget) {
    CoreSkill::DoCameraShake(asset, caster.Position(), cast.Level->AreaRadius, &caster, nullptr);
  }
}

}  // namespace

void CoreSkill::UseSkill(VornActorBase& caster, VornActorBase* target, const SkillRows& rows,
                         const Vector3& direction, int32_t seed) {
  // HasTarget is stored beside Target, because the target can vanish during the cast time and
  // Casting must tell that from a skill used without one.
  Start({.Caster = &caster,
         .Target = target,
         .HasTarget = target != nullptr,
         .Skill = rows.Skill,
         .Level = rows.Level,
         .Direction = direction,
         .Seed = seed});
}

void CoreSkill::Start(SkillCast cast) {
  cast.Asset = VornSkillManager::GetSkillObject(*cast.Skill);
  if (!cast.Asset) return;
  const engine::RoutineHandle routine = StartRoutine(Casting(cast));
  VornActorBase* caster = cast.Caster.Get();
  // A routine that still runs here is waiting for its cast time. Only that stage can be stopped
  // through CastingRoutine, as Release runs in a routine of its own.
  if (caster && routine.IsRunning() && cast.Level->CastTime > 0) {
    caster->ActorSkill().CastingRoutine = routine;
  }
}

void CoreSkill::StopCasting(VornActorBase& caster) {
  std::exchange(caster.ActorSkill().CastingRoutine, {}).Stop();
}

Routine CoreSkill::Casting(SkillCast cast) {
  VornActorBase* caster = cast.Caster.Get();
  const data::Skill& skill = *cast.Skill;
  // Without a target the shot goes where the caster faces. The direction must be set before the
  // cast is used to work out the end position.
  if (skill.IsNormalAttack && cast.Asset->Type == SkillObjectType::Projectile &&
      !cast.Target.Get()) {
    cast.Direction = caster->Forward();
  }
  SetAnimationSpeeds(cast, *caster);
  // Fixed before the cast time and used for the movement. Cast works out its own end position
  // later, when the caster may stand elsewhere.
  const Vector3 endPosition = cast.EndPosition(*caster);
  SkillVisuals::Current().GetCastEffect(cast, endPosition);

  if (const float seconds = PacedTime(cast.Level->CastTime, skill, *caster); seconds > 0) {
    BeginCastTime(cast, *caster, seconds);
    co_await Seconds(seconds);
    // Comes before the check, since a caster who can no longer act would otherwise keep the frozen
    // button.
    EndCastTime(cast);
    if (!(caster = AbleCaster(cast))) co_return;
  }
  // Reached only after a completed cast time, so a cast that ends early does not call it.
  caster->ActorSkill().OnSetCooldown.Take()();

  // A single-target skill ends here if it was used without a target. Normal attacks go on and may
  // hit nothing.
  if (skill.AreaType == data::AreaType::Single && !skill.IsNormalAttack && !cast.HasTarget) {
    caster->AC->SetTrigger(AnimationType::LoopEnd);
    if (IsOwnCharacter(*caster)) caster->OnInvalidTarget();
    co_return;
  }
  StartRoutine(Release(std::move(cast), endPosition));
}

Routine CoreSkill::Release(SkillCast cast, Vector3 endPosition) {
  VornActorBase* caster = cast.Caster.Get();
  const VornSkillObject& asset = *cast.Asset;
  Animate(*caster, asset.ReleaseAnimation);
  for (const EquipmentActivationInfo& change : asset.EquipmentActivationList) {
    caster->SetActivateEquipment(change, cast.Level->Duration);
  }
  const bool endsWithMove =
      asset.IsMove && asset.Projectile.DurationType == ProjectileDurationType::UntilMoveEnd;
  // OnMove and Cast receive copies of the cast, so the flag is shared by pointer and must exist
  // before either starts. Launch reads it to see whether the movement has ended before the
  // projectiles could start.
  cast.IsMoveOver = endsWithMove ? std::make_shared<bool>(false) : nullptr;
  if (asset.IsMove) StartRoutine(OnMove(cast, endPosition));
  // In this case AwaitMoveEnd provides the callback that starts Cast.
  if (asset.SkillReleaseType == SkillReleaseType::AfterMove) co_return;

  if (const float seconds = PacedTime(asset.SkillReleaseTime, *cast.Skill, *caster); seconds > 0) {
    co_await Seconds(seconds);
    if (!(caster = AbleCaster(cast))) co_return;
  }
  ScheduleEndAnimation(cast, *caster);
  StartRoutine(Cast(std::move(cast), 0));
}

void CoreSkill::ScheduleEndAnimation(const SkillCast& cast, const VornActorBase& caster) {
  const VornSkillObject& asset = *cast.Asset;
  if (asset.EndAnimation == AnimationType::None) return;
  if (asset.EndAnimationReleaseType == AnimationReleaseType::AfterMove) return;
  const float seconds = asset.EndAnimationReleaseType == AnimationReleaseType::SkillDuration
                            ? cast.Level->Duration
                            : PacedTime(asset.EndAnimationReleaseTime, *cast.Skill, caster);
  CallAfter(seconds, [cast] {
    if (VornActorBase* able = AbleCaster(cast)) able->AC->SetTrigger(cast.Asset->EndAnimation);
  });
}

// Attaches what has to happen when the push ends. AfterPush adds to the existing callback, while
// PushSuccessCallback is replaced, so it holds the release of one skill at most.
void CoreSkill::AwaitMoveEnd(const SkillCast& cast, VornActorBase& caster) {
  const VornSkillObject& asset = *cast.Asset;
  if (asset.EndAnimation != AnimationType::None &&
      asset.EndAnimationReleaseType == AnimationReleaseType::AfterMove) {
    AfterPush(caster, [cast] {
      if (VornActorBase* able = AbleCaster(cast)) able->AC->SetTrigger(cast.Asset->EndAnimation);
    });
  }
  if (cast.IsMoveOver) AfterPush(caster, [isOver = cast.IsMoveOver] { *isOver = true; });
  if (asset.SkillReleaseType != SkillReleaseType::AfterMove) return;
  // The component may be destroyed before the push ends, so the callback holds a reference it can
  // test instead of a plain this.
  caster.PushSuccessCallback = [self = Ref(this), cast] {
    if (self && AbleCaster(cast)) self->StartRoutine(self->Cast(cast, ReachAfterDash));
  };
}

Routine CoreSkill::OnMove(SkillCast cast, Vector3 endPosition) {
  VornActorBase* caster = cast.Caster.Get();
  const VornSkillObject& asset = *cast.Asset;
  const bool movesItself = framework::AppliesRules();
  // A client does not know when the server's push will arrive, so it starts waiting for its end
  // now.
  if (!movesItself) AwaitMoveEnd(cast, *caster);
  if (const float seconds = PacedTime(asset.MoveReleaseTime, *cast.Skill, *caster); seconds > 0) {
    co_await Seconds(seconds);
    if (!(caster = AbleCaster(cast))) co_return;
  }
  StopWalking(*caster);
  if (movesItself) {
    caster->StopPush(false, caster->Position());  // the callbacks belong to the push of this skill
    AwaitMoveEnd(cast, *caster);
  }
  const bool hasMoved = !movesItself || MoveCaster(cast, *caster, endPosition);
  if (hasMoved && asset.MoveType != SkillMoveType::Warp) co_return;

  // There is no push whose end would call these.
  const engine::Callback<> release = caster->PushSuccessCallback.Take();
  // Comes before the after-push callbacks, because they set IsMoveOver and Launch would then
  // refuse to create projectiles. If no movement took place, a skill that waits for it is not
  // released at all.
  if (hasMoved) release();
  caster->AfterPushCallback.Take()();
}

Routine CoreSkill::Cast(SkillCast cast, float recheckSingleRadius) {
  VornActorBase* caster = cast.Caster.Get();
  const VornSkillObject& asset = *cast.Asset;
  // Must come before the new objects are recorded, since they carry the same skill id and would be
  // removed too.
  if (asset.ReturnExistSkill) caster->ActorSkill().RemoveSkillObjectData(cast.Skill->Id);
  const Vector3 endPosition = cast.EndPosition(*caster);
  ApplySelfStatusEffects(cast, *caster, endPosition);

  SkillObjectData left{.SkillId = cast.Skill->Id, .SkillData = cast.Skill, .SkillObj = cast.Asset};
  if (asset.Type == SkillObjectType::Projectile || asset.Type == SkillObjectType::Summon) {
    left.SpawnerId = Launch(cast, *caster, endPosition);
  } else {
    if (const float seconds = PacedTime(asset.SkillHitReleaseTime, *cast.Skill, *caster);
        seconds > 0) {
      co_await Seconds(seconds);
      if (!(caster = AbleCaster(cast))) co_return;
    }
    Strike(cast, *caster, endPosition, recheckSingleRadius, left.Particles);
    // The strike can end the caster's life in this object. Get suffices, because what a caster who
    // has just fallen leaves behind must still be recorded.
    if (!(caster = cast.Caster.Get())) co_return;
    if (cast.Level->Duration != 0) left.Timer = cast.Level->Duration;
  }

  VornActorSkill& skills = caster->ActorSkill();
  std::exchange(skills.OnSkillDone, {})();
  // A strike without a duration leaves no spawner and no particles, so there is nothing to remove
  // later.
  if (left.SpawnerId != 0 || !left.Particles.empty()) skills.AddSkillObjectData(std::move(left));
  DoContinueSkill(cast, cast.Skill->RefValue, cast.Level->Level);
  DoContinueSkillFromEffect(cast);
}

void CoreSkill::DoContinueSkill(const SkillCast& cast, int32_t skillId, int32_t skillLevel) {
  VornActorBase* caster = cast.Caster.Get();
  if (skillId == 0 || caster == nullptr) return;
  const Shared<data::Skill> skill = VornSkillManager::GetSkillData(skillId);
  if (!skill || skill->SkillLevelList.IsNoneOrEmpty() || cast.ChainLength >= LongestChain) {
    VornSkillManager::ReportOnce("Skill " + std::to_string(cast.Skill->Id) + " leads to skill " +
                                 std::to_string(skillId) +
                                 ", which is missing, has no levels or never stops chaining");
    return;
  }
  const auto level =
      skillLevel < 1 ? skill->SkillLevelList[0] : skill->GetSkillLevelData(skillLevel);
  if (!level) return;

  // Only the server has drawn random numbers for the hits, so the next skill needs a new seed.
  SkillCast next = cast;
  ++next.ChainLength;
  // Seed 7 and skill 100 give 7 * 31 + 100 = 317, the same wherever the cast carries that seed.
  // The unsigned arithmetic wraps instead of overflowing, and the mask keeps the result from being
  // negative. NoSeed is passed on unchanged.
  if (cast.Seed != NoSeed)
    next.Seed = int32_t((uint32_t(cast.Seed) * 31 + uint32_t(skillId)) & INT32_MAX);
  // Stays alive to the end of the method, so it spans the enhancements and the start of the next
  // skill.
  const SeededDraws draws(next.Seed);
  const VornActorSkill& skills = caster->ActorSkill();
  // The rows are copied first, because enhancements must not change the master data that other
  // casts read. Each step works on the result of the one before.
  SkillRows rows = skills.DoPassiveEnhance({engine::New<data::Skill>(*skill), level->Copy()});
  rows.Level = EnhanceEffectEnhance(*rows.Level, *caster, true);
  rows = skills.DoActiveEnhance(rows);
  next.Skill = rows.Skill;
  next.Level = rows.Level;
  Start(std::move(next));
}

void CoreSkill::DoContinueSkillFromEffect(const SkillCast& cast) {
  for (const Shared<data::SkillEffect>& skillEffect : cast.Level->SkillEffects) {
    const Shared<data::Effect> effect = VornSkillManager::GetEffectData(skillEffect->EffectId);
    if (!effect || effect->Key != data::EffectKey::Skill) continue;
    // An effect with EffectValue 205 and RefValue 2 starts skill 205 at level 2; with RefValue 0
    // it starts at the first level.
    DoContinueSkill(cast, int32_t(skillEffect->EffectValue), int32_t(skillEffect->RefValue));
  }
}

void CoreSkill::ReserveEffects(int32_t amount) {
  SkillVisuals::Current().ReserveEffects(amount);
}

void CoreSkill::ShowCharge(VornActorBase& caster, const VornSkillObject& skillObj,
                           const Vector3& direction) {
  // A charge that allows moving only shows its effect. Otherwise the caster is stopped and turned
  // to the aim before the effect appears.
  if (!skillObj.Charge.IsMoveable) {
    StopWalking(caster);
    caster.SetMoveable(false, false);
    caster.SetMoveAnimation(false);
    Animate(caster, skillObj.Charge.AnimationType);
    caster.SetDirection(direction);
  }
  GetChargeEffect(caster, skillObj);
}

void CoreSkill::GetChargeEffect(VornActorBase& caster, const VornSkillObject& skillObj) {
  VornActorSkill& skills = caster.ActorSkill();
  // The old charge effect goes first, so that repeated charging does not pile up entries.
  skills.ClearChargeParticleEffect();
  const ShownEffect shown = SkillVisuals::Current().GetChargeEffect(caster, skillObj);
  if (shown.Effect) skills.ChargeParticleEffectList.push_back(shown);
}

void CoreSkill::GetHitEffect(VornActorBase& target, VornActorBase* caster,
                             const VornSkillObject& skillObj) {
  SkillVisuals::Current().GetHitEffect(target, caster, skillObj);
}

void CoreSkill::DoCameraShake(const VornSkillObject& skillObj, const Vector3& targetPosition,
                              float skillRadius, VornActorBase* caster, VornActorBase* target) {
  SkillVisuals::Current().DoCameraShake(skillObj, targetPosition, skillRadius, caster, target);
}

}  // namespace battle

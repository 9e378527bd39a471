/*
 * Fits the start times of a skill's particles and equipment changes to the speed of a cast, and
 * works out projectile offsets. UpdateAnimSpeedMultiplier passes one combined speed down to the
 * records, which divide their base times by it. The base times are never changed, so repeated
 * calls do not add up.
 */
#include "battle/skills/data/VornSkillObject.h"

#include "engine/reflect/Describe.h"

namespace battle {

REGISTER_RECORD(EffectInfo);
REGISTER_RECORD(EquipmentActivationInfo);
REGISTER_RECORD(OffsetDataInfo);
REGISTER_RECORD(ProjectileInfo);
REGISTER_RECORD(ChargeInfo);
REGISTER_RECORD(BuffAndDebuff);
REGISTER_RECORD(SkillObjectNotes);
REGISTER_CLASS(VornSkillObject, "Zarn.Vorn.Skill.VornSkillObject");

namespace {

// At speed 3, 0.6 seconds become 0.2. Speed 0 gives 0 instead of a division by zero.
float AtSpeed(float seconds, float speed) {
  return speed == 0 ? 0 : seconds / speed;
}

}  // namespace

void EffectInfo::UpdateReleaseTime(float animSpeed) {
  ReleaseTime = AtSpeed(BaseReleaseTime, animSpeed);
}

void EquipmentActivationInfo::UpdateShowOrHideTime(float animSpeed) {
  StartTime = AtSpeed(BaseStartTime, animSpeed);
  Duration = AtSpeed(BaseDuration, animSpeed);
}

engine::Vector3 OffsetDataInfo::Offset(const engine::Vector3& direction,
                                       engine::Random& random) const {
  engine::Vector3 offset = MinOffset;
  if (IsRandom) {
    offset.x = random.NextFloat(MinOffset.x, MaxOffset.x);
    offset.y = random.NextFloat(MinOffset.y, MaxOffset.y);
    offset.z = random.NextFloat(MinOffset.z, MaxOffset.z);
  }
  if (ApproximatelyEqual(direction, engine::Vector3::Zero)) return offset;
  // Scales each axis and does not rotate: direction (0, 0, 1) turns offset (2, 1, 3) into (0, 1,
  // 3).
  return {direction.x * offset.x, offset.y, direction.z * offset.z};
}

void VornSkillObject::UpdateAnimSpeedMultiplier(float speedMultiplier) {
  AnimSpeedMultiplier = speedMultiplier;
  const float speed = BaseAnimSpeed * speedMultiplier;
  for (EffectInfo& effect : CastEffectList) effect.UpdateReleaseTime(speed);
  SkillEffect.UpdateReleaseTime(speed);
  if (HasHitEffect) SkillHitEffect.UpdateReleaseTime(speed);
  Projectile.MainEffect.UpdateReleaseTime(speed);
  if (Projectile.HasHitEffect) Projectile.HitEffect.UpdateReleaseTime(speed);
  for (EquipmentActivationInfo& change : EquipmentActivationList)
    change.UpdateShowOrHideTime(speed);
}

}  // namespace battle

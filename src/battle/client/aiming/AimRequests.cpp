/*
 * Turns an aim into skill commands and decides whether a skill is used at once, after a walk to
 * its target, or not at all. Use makes that decision; UseOnArrival walks first and then points the
 * aim again. Both end in DoUseSkill, which checks the caster, completes the request and sends it.
 * Charge and combo requests skip the checks of reach. The receiver is looked up for each request,
 * so it may change between two of them.
 */
#include "battle/client/aiming/AimRequests.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/Naming.h"
#include "battle/client/aiming/AimStart.h"
#include "battle/client/aiming/Targeting.h"
#include "battle/skills/state/NormalAttack.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/movement/NavigationSystem.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"

namespace battle::client {
namespace {

// Receives the commands while there is no match.
class NoCommands final : public SkillCommands {};

NavigationSystem& Navigation() {
  return *framework::ZarnFramework::GetSystem<NavigationSystem>();
}

// Requires a local character, because its skills are read directly.
bool IsChargeButton(int sequence) {
  return LocalCharacter()->ActorSkill().GetSkillSequence(sequence).ActivationType ==
         data::ButtonActivationType::Charge;
}

// Starts with no target, as -1; DoUseSkill fills in the target and the sequence. Without a
// direction, as for a cancelled charge, that field is left as it is.
net::SkillCommandRequest RequestFor(const Aim& aim, std::optional<Vector3> direction) {
  net::SkillCommandRequest request;
  request.EquipmentSubTypeId = uint8_t(net::EquipmentSubType::Weapon);
  request.SkillId = uint16_t(aim.Skill().Id);
  if (direction) request.Direction = Shared<net::Position>::New(*direction);
  request.TargetId = -1;
  return request;
}

// An area goes where it is drawn. For a placed circle, the length is how far that is.
Vector3 DirectionOfUse(const Aim& aim, const VornActorBase& caster) {
  if (aim.IsCharge) return aim.Direction;
  if (aim.IsPlacedCircle() && aim.Level().AreaDistance != 0) {
    // With an offset of 3 m and an AreaDistance of 6 m the vector has length 0.5. The check for 0
    // avoids a division by zero and falls back to the plain direction.
    return aim.AreaOffset / aim.Level().AreaDistance;
  }
  // Only a skill at one target turns towards the target's present position. Other areas keep the
  // direction in which they were drawn.
  const VornActorBase* target = aim.IsAtOneTarget() ? aim.TargetActor.Get() : nullptr;
  const Vector3 way =
      target ? (target->Position() - caster.Position()).Normalized() : Vector3::Zero;
  // The way is zero without a target, or when both stand on the same spot.
  return way != Vector3::Zero ? way : aim.Direction;
}

}  // namespace

void AimRequests::StartCharge(const Aim& aim) {
  Commands().StartCharge(RequestFor(aim, aim.Direction));
}

void AimRequests::ChangeChargeDirection(const Aim& aim) {
  Commands().ChangeChargeDirection(RequestFor(aim, aim.Direction));
}

void AimRequests::CancelCharge(const Aim& aim) {
  Commands().CancelCharge(RequestFor(aim, std::nullopt));
}

void AimRequests::OnSkillStartComboRequest(int sequence) {
  if (IsChargeButton(sequence)) Commands().StartCombo(uint8_t(sequence));
}

void AimRequests::OnSkillCancelComboRequest(int sequence) {
  if (IsChargeButton(sequence)) Commands().CancelCombo(uint8_t(sequence));
}

void AimRequests::Use(VornActorCharacter& caster, const Aim& aim) {
  const bool isSingle = aim.Is(data::AreaType::Single);
  // A skill at a single target misses without one, while an area can still be used on empty
  // ground.
  bool wouldMiss = isSingle;
  if (VornActorBase* target = aim.TargetActor.Get()) {
    // Only a single target must also be visible; an area needs just the distance. A charge is used
    // whatever the reach.
    const bool isInReach =
        Distance(caster.Position(), target->Position()) <= aim.Level().AreaDistance &&
        (!isSingle || ObjectManager::IsObjectVisible(caster.Position(), target->Position()));
    if (isInReach || aim.IsCharge) return DoUseSkill(aim, target);
    if (isSingle || aim.Skill().AutoTargetType == data::AutoTargetType::autoTarget) {
      if (!Navigation().IsSteered()) return UseOnArrival(caster, aim);
      // Others may stand within the area.
      wouldMiss = isSingle || FindAimed(caster, aim).empty();
    }
  }
  // A normal attack may still strike at nothing. Any other skill that would miss is reported to
  // the caster and not sent.
  if (wouldMiss && !aim.Skill().IsNormalAttack) return caster.OnInvalidTarget();
  DoUseSkill(aim, nullptr);
}

// The aim must have a target. It is copied because the callback runs after the walk, when the
// player may already be aiming something else.
void AimRequests::UseOnArrival(VornActorCharacter& caster, const Aim& aim) {
  Navigation().NavigateByNavmesh(&caster, &aim.TargetActor.Get()->GetObject(),
                                 aim.Level().AreaDistance, true,
                                 [self = Ref(this), aim = Aim(aim)]() mutable {
                                   const CharacterRef own = LocalCharacter();
                                   // The character or the target may be gone by the time of
                                   // arrival, or the target out of range; then the skill is not
                                   // used.
                                   if (!own || !KeepsTarget(aim, *own)) return;
                                   VornActorBase* target = aim.TargetActor.Get();
                                   // The walk has changed the direction to the target, so the aim
                                   // must be updated before DoUseSkill reads it.
                                   PointAt(aim, *own, target);
                                   self->OnSkillStartComboRequest(aim.Skill().Sequence);
                                   self->DoUseSkill(aim, target);
                                 });
}

void AimRequests::DoUseSkill(const Aim& aim, VornActorBase* target) {
  const CharacterRef caster = LocalCharacter();
  const int32_t sequence = aim.Skill().Sequence;
  // Checked here so that it also covers a use after a walk, during which the caster may have been
  // silenced.
  if (!caster || !caster->IsReady() || IsSilencedFor(*caster, sequence)) return;
  net::SkillCommandRequest request = RequestFor(aim, DirectionOfUse(aim, *caster));
  request.Sequence = uint8_t(sequence);
  request.TargetId = IdOrNobody(target);
  request.TargetTypeId = TypeOrNobody(target);
  if (aim.Level().DelayTime > 0) Navigation().Navigate({}, false);
  Commands().UseSkill(request);
}

// A standalone game comes first, even if a current PlayerCommands exists. With neither, the
// commands go to an object that overrides none of them.
SkillCommands& AimRequests::Commands() {
  if (framework::IsStandalone()) return LocalCommands;
  if (PlayerCommands::Current()) return *PlayerCommands::Current();
  return engine::Local<NoCommands>();
}

}  // namespace battle::client

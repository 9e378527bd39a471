/*
 * Starts skills by two routes. UseWithSharedSeed runs a given skill at once, and on the server
 * first broadcasts it with the seed. PressButton turns a button's sequence into its current combo
 * step, which goes to the command callback on the server and straight to the actor's skills
 * elsewhere.
 */
#include "battle/actors/combat/SkillStarter.h"

#include "battle/actors/combat/Naming.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/state/VornActorSkill.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {

void SkillStarter::UseWithSharedSeed(VornActorBase& caster, ActorRef target, Vector3 direction,
                                     net::SkillCommandBroadcast command) {
  // One object serves the whole function, so that the broadcast and the local use carry the same
  // seed.
  const SeededDraws draws;
  if (framework::IsServer()) {
    command.UserId = caster.UID();
    command.UserType = uint8_t(caster.ActorType());
    command.TargetId = IdOrNobody(target);
    command.TargetType = TypeOrNobody(target);
    command.Direction = Shared<net::Position>::New(direction);
    command.Seed = draws.Seed();
    // Sent before the skill runs, so that events raised by the skill follow its command.
    m_Events.OnSkillCommand(&caster, command);
  }
  caster.ActorSkill().UseSkill(target.Get(), net::EquipmentSubType(command.EquipmentSubTypeId),
                               command.SkillId, command.SkillLevel, direction, command.ChargeRatio,
                               draws.Seed());
}

void SkillStarter::PressButton(VornActorBase& caster, ActorRef target,
                               net::EquipmentSubType subType, int32_t sequence, Vector3 direction) {
  VornActorSkill& skills = caster.ActorSkill();
  // Must precede GetSkillSequence, so that the step is read after the combo time has been checked.
  skills.CheckComboActiveTime(sequence);
  const SkillSequence step = skills.GetSkillSequence(sequence);
  if (step.IsEmpty()) return;
  if (framework::IsServer()) {
    CallbackSkillCommand({.UserId = caster.UID(),
                          .SkillId = step.SkillId,
                          .Sequence = sequence,
                          .ComboSequence = step.ComboSequence,
                          .Target = target,
                          .Direction = net::Position(direction),
                          .SubType = subType});
    return;
  }
  // The level comes from the equipment skill held; if none is held, nothing is used.
  const EquipmentSkillEnhanced held = skills.GetEquipmentSkill(subType, step.SkillId);
  if (!held.IsEmpty()) skills.UseSkill(target.Get(), subType, step.SkillId, held.Level, direction);
}

}  // namespace battle

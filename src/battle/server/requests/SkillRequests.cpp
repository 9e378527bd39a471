/*
 * Checks requested skill uses against the server's state, carries them out and tells the clients
 * who perceive the caster. SkillCommand is the common path: weapon buttons reach it after their
 * combo step has been read from the server's own record, while other callers hand in a finished
 * order. Charges run beside it. A charge request starts one and notes it in m_AnnouncedCharges,
 * and AnnounceEndsOfCharges compares that map with what the actor is really charging, to broadcast
 * the end of charges that have stopped.
 */
#include "battle/server/requests/SkillRequests.h"

#include <algorithm>
#include <cmath>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatEvents.h"
#include "battle/actors/combat/Naming.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/casting/UseRecord.h"
#include "battle/skills/data/Enhancement.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/state/NormalAttack.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/hiding/HidingArea.h"
#include "engine/core/Time.h"
#include "engine/math/Mathf.h"
#include "net/protocol/MessageIds.h"

namespace battle::server {
namespace {

using data::ButtonActivationType;
using net::EquipmentSubType;
using Message = net::Gameplay::MessageId;

// A player sees the next step when the answer arrives, and his request takes as long again. In
// seconds, for a client with a latency of 150 ms.
constexpr double RoundTrip = 0.3;

// Limits the length of a direction to 1, because it is a share of the skill's reach. The angle does
// not change.
net::Position Limited(const Shared<net::Position>& direction) {
  if (!direction) return {};
  // The lower bound of 1 leaves short vectors untouched and prevents a division by 0: (3, 4) has
  // the length 5 and becomes (0.6, 0.8), while (0, 0) stays.
  const float length = std::max(direction->ToVector2().Length(), 1.0F);
  return {direction->X / length, direction->Z / length};
}

// With an equipment slot, the caster's own skill in that slot supplies the rows. Without one, the
// first listed level of the skill is looked up and enhanced for the caster. Empty rows mean that
// nothing was found, and SkillCommand then stops.
SkillRows Resolve(VornActorBase& caster, EquipmentSubType subType, int32_t skillId) {
  if (subType != EquipmentSubType::None) {
    return caster.ActorSkill().GetSkillDataFullEnhanceBySkillId(skillId, -1, subType);
  }
  const auto skill = VornSkillManager::GetSkillData(skillId);
  if (!skill || skill->SkillLevelList.IsNoneOrEmpty()) return {};
  const auto level = skill->GetSkillLevelData(skill->SkillLevelList[0]->Level);
  return level ? SkillRows{skill, EnhanceEffectEnhance(*level, caster)} : SkillRows{};
}

// Clients show an enemy in a hiding place to everybody whose party is in the same one.
bool IsHiddenFrom(VornActorBase& caster, VornActorBase& target) {
  const DynamicStatistics& state = target.Dynamic();
  if (ObjectManager::IsSameParty(&caster, &target)) return false;
  // Invisibility conceals a target everywhere, hiding only as long as the caster's party does not
  // share the place. Team mates have already been let through above.
  return state.IsInvisibility ||
         (state.IsHiding && !HidingArea::IsShared(target, caster.PartyId()));
}

// The same conditions as in the client's targeting. Area skills also hit those who cannot be aimed
// at.
bool CanAimAt(const Player& player, VornActorBase& target, const SkillRows& rows) {
  VornActorBase& caster = *player.Actor;
  // Aiming at oneself passes before the checks of target type, range and visibility.
  if (&target == &caster) return true;
  if (!ObjectManager::IsTargetObjectActive(&caster, &target, rows.Skill->TargetType,
                                           AnyLivingTarget) ||
      IsHiddenFrom(caster, target) ||
      target.ActorStatistics().IsUnTarget(&caster, data::TargetType::All) ||
      (ObjectManager::IsWard(&target) && !rows.Skill->CanAttackWard)) {
    return false;
  }
  const Vector3 here = caster.Position();
  const Vector3 there = target.Position();
  const float drift = player.Drift(target);
  // The drift widens the reach: with a distance of 6 and a drift of 0.5, a target at 6.5 is
  // accepted and one at 6.6 is refused.
  if (Distance(here, there) > rows.Level->AreaDistance + drift) return false;
  // Skills with an area need only the range, not a line of sight. For a moving target, the test
  // below also accepts a view of the point that lies the drift behind it, against its heading.
  if (rows.Skill->AreaType != data::AreaType::Single) return true;
  // Somebody who walks behind a corner is still visible to the player for a moment.
  return ObjectManager::IsObjectVisible(here, there) ||
         (target.IsMoving &&
          ObjectManager::IsObjectVisible(here, there - target.Forward() * drift));
}

// Without its target, such a skill would be wasted.
bool NeedsTarget(const data::Skill& skill) {
  return skill.AreaType == data::AreaType::Single && !skill.IsNormalAttack &&
         skill.TargetType != data::TargetType::Self;
}

bool MayUse(VornActorBase& caster, const SkillRows& rows) {
  return caster.IsReady() && !IsSilencedFor(caster, rows.Skill->Sequence) &&
         caster.ActorSkill().CheckReadyUseSkill(rows.Skill->Id, *rows.Level,
                                                rows.Skill->IsNormalAttack);
}

// Without a direction, a skill goes where the caster looks. An area in the shape of a circle stays
// at the caster.
net::Position DirectionOfUse(const net::Position& wanted, const VornActorBase& caster,
                             const data::Skill& skill) {
  const bool hasDirection =
      !engine::Approximately(wanted.X, 0) || !engine::Approximately(wanted.Z, 0);
  // The condition covers both parts of the "or", so a circle without a direction keeps the zero
  // vector instead of the caster's forward direction.
  return hasDirection || skill.AreaType == data::AreaType::Circle ? wanted
                                                                  : net::Position(caster.Forward());
}

// Returns the step of the button after the use.
int32_t AdvanceCombo(VornActorSkill& skills, int32_t sequence) {
  // The combo must move on before it is read, or the caller would broadcast the step that has just
  // been used.
  skills.CheckNextComboSequence(sequence);
  const SkillCombo& combo = skills.GetSkillCombo(sequence);
  if (combo.ActivationType == ButtonActivationType::Repeat) {
    // Only from index 2 on does the limit include the round trip. At a time of 100, index 1 sets 0
    // and index 2 sets 100.3.
    skills.SetComboActiveTime(sequence, combo.ComboIndex < 2 ? 0 : engine::Time::Now() + RoundTrip);
  }
  return combo.IsEmpty() ? 0 : combo.ComboIndex;
}

// Only buttons that are held need to know when their window opens and closes.
void SetChargeWindow(const Player& player, int32_t sequence, double time) {
  VornActorSkill& skills = player.Actor->ActorSkill();
  if (skills.GetSkillSequence(sequence).ActivationType != ButtonActivationType::Charge) return;
  skills.SetComboActiveTime(sequence, time);
}

}  // namespace

SkillRequests::SkillRequests(const Roster& roster)
    : m_Roster(roster), m_GamePlay(roster, net::VornUdpRakNetSystemId::GamePlaySystem) {
  using Self = SkillRequests;
  m_GamePlay.Listen(Message::SkillCommandRequest, this, &Self::OnSkillCommandRequest);
  m_GamePlay.Listen(Message::SkillStartComboRequest, this, &Self::OnSkillStartComboRequest);
  m_GamePlay.Listen(Message::SkillCancelComboRequest, this, &Self::OnSkillCancelComboRequest);
  m_GamePlay.Listen(Message::SkillChargeRequest, this, &Self::OnSkillChargeRequest);
  m_GamePlay.Listen(Message::SkillCancelChargeRequest, this, &Self::OnSkillCancelChargeRequest);
  m_GamePlay.Listen(Message::SkillChangeDirectionRequest, this,
                    &Self::OnSkillChangeDirectionRequest);
}

void SkillRequests::OnSkillCommandRequest(const Request& request, const Player& sender) {
  // Only weapon skills can be requested by this message. Orders for other slots have to call
  // SkillCommand directly.
  if (EquipmentSubType(request.EquipmentSubTypeId) != EquipmentSubType::Weapon) return;
  // A provoked character attacks automatically, so requests are ignored.
  if (sender.Actor->Dynamic().IsProvoked) return;
  VornActorSkill& skills = sender.Actor->ActorSkill();
  // The time limit is checked before the step is read, so that the step reflects the outcome. The
  // skill id is then taken from this step, and the one in the request is not consulted.
  skills.CheckComboActiveTime(request.Sequence);
  const SkillSequence step = skills.GetSkillSequence(request.Sequence);
  if (step.IsEmpty()) return;
  SkillCommand({.UserId = sender.UserId,
                .SkillId = step.SkillId,
                .Sequence = step.Sequence,
                .ComboSequence = step.ComboSequence,
                .Target = FindActor(request.TargetId, request.TargetTypeId),
                .Direction = Limited(request.Direction)});
}

void SkillRequests::SkillCommand(const SkillOrder& order) {
  // Created first and alive until the function returns. The broadcast and UseSkill are given the
  // same seed from it.
  const SeededDraws draws;
  const std::optional<Player> player = m_Roster.Find(order.UserId);
  if (!player || !player->IsStanding()) return;
  VornActorCharacter& caster = *player->Actor;
  VornActorSkill& skills = caster.ActorSkill();
  const SkillRows rows = Resolve(caster, order.SubType, order.SkillId);
  if (!rows) return;

  // Pressing another button ends the present charge.
  if (skills.ChargingSkillId() != order.SkillId) ReleaseButtons(*player);
  const bool isCharge = VornSkillManager::IsCharge(rows.Level);
  // A charge that is still present here belongs to this very skill, since any other was ended
  // above. Its hold is let go before MayUse looks at the caster.
  if (isCharge && skills.ChargingSkillId() != 0) skills.ReleaseHold();
  // A refusal goes through CancelCharge, so that clients do not keep showing a charge that leads
  // to nothing.
  if (!MayUse(caster, rows)) return CancelCharge(order.SkillId, *player);

  ActorRef target = order.Target;
  // Provoked characters do not choose their target.
  if (target && !caster.Dynamic().IsProvoked && !CanAimAt(*player, *target, rows)) target = nullptr;
  // A target refused above ends only those skills that depend on one. Area skills and normal
  // attacks go on without it.
  if (!target && NeedsTarget(*rows.Skill)) return CancelCharge(order.SkillId, *player);

  net::SkillCommandBroadcast command =
      DescribeUse(caster, rows, order.Sequence, order.ComboSequence);
  command.EquipmentSubTypeId = uint8_t(order.SubType);
  command.TargetId = IdOrNobody(target);
  command.TargetType = TypeOrNobody(target);
  command.Direction =
      engine::New<net::Position>(DirectionOfUse(order.Direction, caster, *rows.Skill));
  command.Seed = draws.Seed();
  // The ratio has to be read while the charge still exists, so before it is cancelled. Erasing the
  // entry keeps AnnounceEndsOfCharges from sending a cancellation as well, because the use itself
  // tells clients that the charge is over.
  if (isCharge) {
    command.ChargeRatio = VornSkillManager::GetChargeRatio(caster, *rows.Level);
    skills.CancelChargingSkill(order.SkillId);
    m_AnnouncedCharges.erase(order.UserId);
  }
  if (order.SubType == EquipmentSubType::Weapon) {
    command.NextComboSequence = uint8_t(AdvanceCombo(skills, order.Sequence));
  }
  // Sent before UseSkill, so that clients hear of the use ahead of messages its effects may cause.
  m_GamePlay.SendToPerceivers(Message::SkillCommandBroadcast, caster, command);

  // Must be set before UseSkill, which may trigger it. The cooldowns are captured by value because
  // the command is a local variable, and they are the same numbers that the clients receive. The
  // captured reference points to the object that stores the callback.
  skills.OnSetCooldown = [&skills, skill = rows.Skill, cooldown = command.Cooldown,
                          added = command.AdditionalCooldown] {
    skills.SpendCharge(skill->Sequence, skill->Id, cooldown, added);
  };
  skills.UseSkill(target.Get(), order.SubType, rows.Skill->Id, rows.Level->Level,
                  command.Direction->ToVector3(), command.ChargeRatio, draws.Seed());
  // Refused uses have returned earlier, so they do not reset the idle time.
  player->Detail->IdleTime = 0;
}

void SkillRequests::OnSkillStartComboRequest(const Request& request, const Player& sender) {
  // The window opens by the server's clock and not at a time named by the client. The cancel
  // request sets it back to 0.
  SetChargeWindow(sender, request.Sequence, engine::Time::Now());
}

void SkillRequests::OnSkillCancelComboRequest(const Request& request, const Player& sender) {
  SetChargeWindow(sender, request.Sequence, 0);
}

void SkillRequests::OnSkillChargeRequest(const Request& request, const Player& sender) {
  VornActorCharacter& caster = *sender.Actor;
  VornActorSkill& skills = caster.ActorSkill();
  // The id comes from the client, so the skill must be found on the sender's own weapon before
  // anything is charged.
  const bool isHeld =
      !skills.GetEquipmentSkill(EquipmentSubType::Weapon, request.SkillId).IsEmpty();
  if (!isHeld || !VornSkillManager::IsCharge(request.SkillId)) return;
  // Whoever is stunned or busy with another skill may charge already. Only the use must wait.
  if (!sender.IsStanding() || caster.Dynamic().IsProvoked || !skills.AbleToUseSkill) return;

  // An earlier charge is ended and announced first. Otherwise the new entry in m_AnnouncedCharges
  // would overwrite it, and its end would never be broadcast.
  ReleaseButtons(sender);
  // If the button was pressed too early, the charge starts when the skill is ready.
  skills.StartChargingSkill(request.SkillId, skills.SecondsUntilReady(request.SkillId));
  const auto asset = VornSkillManager::GetSkillObject(request.SkillId);
  if (!asset) return;
  caster.SetMoveable(asset->Charge.IsMoveable, false);
  // A walk that is already under way has to be stopped separately from forbidding movement.
  if (!asset->Charge.IsMoveable) caster.StopMoveRoutine();
  m_AnnouncedCharges[sender.UserId] = request.SkillId;
  BroadcastAim(Message::SkillChargeBroadcast, request, sender, net::Reliability::ReliableOrdered);
}

void SkillRequests::OnSkillCancelChargeRequest(const Request& request, const Player& sender) {
  CancelCharge(request.SkillId, sender);
}

void SkillRequests::ReleaseButtons(const Player& player) {
  CancelCharge(player.Actor->ActorSkill().ChargingSkillId(), player);
}

// An id of 0 skips the cancelling but still runs the sweep, which covers the announced charges of
// all users and not just this caster's.
void SkillRequests::CancelCharge(int32_t skillId, const Player& caster) {
  if (skillId != 0) caster.Actor->ActorSkill().CancelChargingSkill(skillId);
  AnnounceEndsOfCharges();
}

void SkillRequests::AnnounceEndsOfCharges() {
  // Returning true removes the entry, so an end is sent once. Users who have left or have no actor
  // are removed without a message, since there is no caster to broadcast for. If skill 12 was
  // announced and the actor now charges 0 or 15, the end of 12 is sent.
  std::erase_if(m_AnnouncedCharges, [this](const auto& announced) {
    const std::optional<Player> caster = m_Roster.Find(announced.first);
    if (!caster || !caster->Actor) return true;
    if (caster->Actor->ActorSkill().ChargingSkillId() == announced.second) return false;
    Request charge;
    charge.SkillId = uint16_t(announced.second);
    BroadcastAim(Message::SkillCancleChargeBroadcast, charge, *caster,
                 net::Reliability::ReliableOrdered);
    return true;
  });
}

void SkillRequests::OnSkillChangeDirectionRequest(const Request& request, const Player& sender) {
  // The id 0 needs its own check: ChargingSkillId is also 0 when nothing is being charged, and the
  // comparison alone would let it pass.
  if (request.SkillId == 0 || sender.Actor->ActorSkill().ChargingSkillId() != request.SkillId)
    return;
  // A lost change of direction is made up for by the next one, so it needs no repetition. The
  // start and the end of a charge must arrive, and in order, and are therefore sent reliably.
  BroadcastAim(Message::SkillChangeDirectionBroadcast, request, sender,
               net::Reliability::UnreliableSequenced);
}

// One record serves the start, the turning and the end of a charge, and only the message id tells
// them apart. The end is sent with a request that holds nothing but the skill id, so its direction
// is the default one from Limited.
void SkillRequests::BroadcastAim(PlayerChannel::MessageId id, const Request& request,
                                 const Player& sender, net::Reliability reliability) {
  net::SkillCommandBroadcast aim;
  aim.UserId = sender.UserId;
  aim.UserType = uint8_t(sender.Actor->Kind());
  aim.SkillId = request.SkillId;
  aim.Direction = engine::New<net::Position>(Limited(request.Direction));
  aim.TargetId = request.TargetId;
  aim.TargetType = request.TargetTypeId;
  m_GamePlay.SendToPerceivers(id, *sender.Actor, aim, reliability);
}

}  // namespace battle::server

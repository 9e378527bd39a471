// The tutorial steps that script fights and control the safe zone.

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/skills/data/Enhancement.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/movement/NavigationSystem.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Time.h"
#include "engine/navigation/NavAgent.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "tutorial/steps/MatchStep.h"

namespace tutorial {
namespace {

using battle::ActorRef;
using battle::SkillRows;
using battle::VornActorBase;
using battle::VornSkillManager;
using engine::Routine;
using net::eActorType;
using net::EquipmentSubType;

// One entry of a scripted fight. Unless told otherwise, both sides are characters and the player
// is the target.
struct UseSkillData {
  eActorType UserActorType = eActorType::Character;
  int32_t UserUid = 0;
  eActorType TargetActorType = eActorType::Character;
  int32_t TargetUid = PlayerId;
  int32_t SkillId = 0;
  int32_t GameConfigValueIndex = -1;
  // The piece of the user's equipment that has the skill. With None, the skill is taken from the
  // table at level 1.
  net::EquipmentSubType EquipmentSubType = net::EquipmentSubType::None;
  bool IsLoop = false;  // repeats until the user or the target dies
  FIELDS(UserActorType, UserUid, TargetActorType, TargetUid, SkillId, GameConfigValueIndex,
         EquipmentSubType, IsLoop)

  ActorData User() const { return {UserActorType, UserUid}; }
  ActorData Target() const { return {TargetActorType, TargetUid}; }
};
REGISTER_RECORD(UseSkillData);

// Makes actors use skills, and walk into range first if necessary. If a wait step is set, the fight
// ends with it.
class VornTutorialUseSkillStep : public MatchStep {
 public:
  FIELDS(m_UseSkillDataArray, m_IsWaiting, m_WaitStep)

 private:
  bool Waits() const override { return m_IsWaiting; }

  // All fights run side by side. An entry whose user or target is missing is reported and starts
  // none. With a wait step, the fights go on until that step is done; without one, a looping fight
  // lasts until GoesOn turns false by itself.
  Routine Play() override {
    std::vector<engine::RoutineHandle> fights;
    for (UseSkillData& entry : m_UseSkillDataArray) {
      entry.SkillId = ConfiguredId(data::GameConfigModel::I().TutorialSkillIdList,
                                   entry.GameConfigValueIndex, entry.SkillId);
      if (FindOrReport(entry.User()) && FindOrReport(entry.Target())) {
        fights.push_back(Runner->StartRoutine(UseSkill(entry)));
      }
    }
    if (m_WaitStep) {
      co_await RunCopy(m_WaitStep, Runner, Place, {});
      // Has to be set before the fights are awaited. A looping fight ends only when it sees this
      // flag or one side drops out, so the wait below might otherwise never finish.
      m_IsOver = true;
    }
    for (const engine::RoutineHandle& fight : fights) co_await fight;
  }

  Routine UseSkill(UseSkillData entry) {
    // The routine runs over many frames and reads m_IsOver through this step, so it keeps the step
    // alive itself.
    const auto alive = shared_from_this();
    const ActorRef user = entry.User().Find();
    while (GoesOn(entry)) {
      // The skill is resolved anew in each round, so that enhancements the user has gained since
      // the last use count.
      const SkillRows rows = Resolve(*user, entry);
      if (VornSkillManager::IsCharge(rows.Level)) user->SetMoveable(true, false);
      if (user == battle::LocalCharacter()) StopJoystick();
      // Makes one attempt per frame. GoesOn has to come first, because TryUse gets both actors by
      // reference and they must exist.
      do {
        co_await engine::NextFrame();
      } while (GoesOn(entry) && !TryUse(*user, *entry.Target().Find(), rows));
      // Without IsLoop the fight ends after a single use.
      if (!entry.IsLoop) break;
      while (GoesOn(entry) && !IsCharged(*user, rows)) co_await engine::NextFrame();
      if (GoesOn(entry)) UpdateSkillCooldown(*user, rows);
    }
    // The fight may have ended in the middle of a walk, with the walking animation still on.
    if (entry.User().Find()) user->SetMoveAnimation(false);
  }

  // Both actors are looked up afresh on each call. An incapacitated user has to stop, but an
  // incapacitated target can still be attacked until it is dead.
  bool GoesOn(const UseSkillData& entry) const {
    const ActorRef user = entry.User().Find();
    const ActorRef target = entry.Target().Find();
    return !m_IsOver && user && !user->GetIsDead() && !user->GetIsIncapacitated() && target &&
           !target->GetIsDead();
  }

  // Finds the skill and its level, either from the table, where the first entry of the level list
  // is taken, or from the equipment the user holds. The level returned already contains the user's
  // enhancements, so the range and cooldown checks work with the improved values.
  SkillRows Resolve(VornActorBase& user, const UseSkillData& entry) const {
    SkillRows rows;
    if (entry.EquipmentSubType == EquipmentSubType::None) {
      rows.Skill = VornSkillManager::GetSkillData(entry.SkillId);
      if (rows.Skill && !rows.Skill->SkillLevelList.IsNoneOrEmpty())
        rows.Level = rows.Skill->SkillLevelList[0];
    } else {
      const auto held = user.ActorSkill().GetEquipmentSkill(entry.EquipmentSubType, entry.SkillId);
      if (!held.IsEmpty()) rows = held.Rows();
    }
    if (!rows) Miss("skill " + std::to_string(entry.SkillId));
    return {rows.Skill, battle::EnhanceEffectEnhance(*rows.Level, user, false)};
  }

  static void StopJoystick() {
    framework::ZarnFramework::GetSystem<battle::NavigationSystem>()->Navigate({}, false);
  }

  // Only characters walk, and only for skills that aim at a target by themselves. Everything else
  // is used from where the actor stands.
  static bool MustWalk(VornActorBase& user, VornActorBase& target, const SkillRows& rows) {
    if (!user.IsCharacter() || VornSkillManager::IsCharge(rows.Level) ||
        rows.Skill->AutoTargetType != data::AutoTargetType::autoTarget) {
      return false;
    }
    // With a range of 6, a target 8 away has to be approached. One 5 away is approached too if
    // something blocks the view.
    return (target.Position() - user.Position()).Length() > rows.Level->AreaDistance ||
           !battle::ObjectManager::IsObjectVisible(user.Position(), target.Position());
  }

  // Runs one frame of the fight. Returns whether the skill was used.
  static bool TryUse(VornActorBase& user, VornActorBase& target, const SkillRows& rows) {
    battle::VornActorSkill& skills = user.ActorSkill();
    // An actor that is busy with another skill loses nothing: the caller tries again in the next
    // frame.
    if (!user.IsReady() || skills.IsUsingSkill()) return false;
    // Approach runs only if walking is needed. If it finds no way, the skill is used from here,
    // even out of range, so that the script does not get stuck.
    const bool isWalking = MustWalk(user, target, rows) && Approach(user, target);
    user.SetMoveAnimation(isWalking);
    if (isWalking) return false;
    skills.UseSkill(&target, EquipmentSubType::Weapon, rows.Skill->Id, rows.Level->Level,
                    (target.Position() - user.Position()).Normalized());
    return true;
  }

  static bool IsCharged(VornActorBase& user, const SkillRows& rows) {
    return user.ActorSkill().CheckReadyUseSkill(rows.Skill->Id, *rows.Level,
                                                rows.Skill->IsNormalAttack);
  }

  static void UpdateSkillCooldown(VornActorBase& user, const SkillRows& rows) {
    battle::VornActorSkill& skills = user.ActorSkill();
    const int32_t skillId = rows.Skill->Id;
    // The base cooldown and the ammunition are set first, and the bonus then changes the cooldown
    // just set. With a cooldown of 8 and a bonus of -2, the skill gets 8, loses one round and then
    // has 2 taken off. A skill without cooldown uses no ammunition.
    const float cooldown =
        skills.CalculateSkillCooldown(rows.Level->CooldownTime, rows.Skill->IsNormalAttack);
    const float bonus = user.ActorStatistics().CheckBonusStatistic(
        data::EffectKey::Cooldown, data::RefAttribute::AfterUseSkill, cooldown);
    skills.UpdateSkillCooldown(skillId, cooldown);
    skills.UpdateSkillAmmo(skillId, cooldown > 0 ? -1 : 0);
    if (!engine::Approximately(bonus, 0)) skills.UpdateCurrentSkillCooldown(skillId, bonus);
  }

  // Walks for one frame. Returns false if there is no way.
  static bool Approach(VornActorBase& user, VornActorBase& target) {
    // The path is written into the actor's own list, which is reused from frame to frame.
    std::vector<engine::Vector3>& corners = user.NavPathCorners;
    // An actor that cannot move at the moment counts as walking, so the skill waits instead of
    // being used from too far away.
    if (!user.IsMoveable()) return true;
    if (!user.Agent()->FindPath(target.Position(), corners)) return false;
    // The first corner is where the actor stands, so the second is the next goal. With a single
    // corner, that one is taken.
    const engine::Vector3 next = corners[std::min<std::size_t>(1, corners.size() - 1)];
    const engine::Vector3 way = (next - user.Position()).Normalized();
    user.SetDirection(way);
    // Uses game time, so the walk stands still while the game is paused, unlike that of the move
    // step. Speed 5 and a frame of 0.02 seconds give 0.1.
    user.Agent()->Move(way * (user.Static().MovementSpeed * engine::Time::Delta()));
    user.UpdatePosition();
    return true;
  }

  std::vector<UseSkillData> m_UseSkillDataArray;
  bool m_IsWaiting = false;
  engine::Shared<VornBaseTutorialStep> m_WaitStep;
  bool m_IsOver = false;
};
REGISTER_STEP(VornTutorialUseSkillStep);

// The safe zone steps hold no rules of their own. Each raises the event that was filled in with
// the step's data, and the receivers of the event do the work.
class VornTutorialSetupPlayZoneStep : public MatchStep {
 public:
  FIELDS(m_SetupPlayZoneEvent)

 private:
  void Do() override { Raise(m_SetupPlayZoneEvent); }

  SetupPlayZoneEvent m_SetupPlayZoneEvent;
};
REGISTER_STEP(VornTutorialSetupPlayZoneStep);

// Sends the circle as it was entered in the step, without checking it against the present zone.
class VornTutorialSetPlayZoneCircleStep : public MatchStep {
 public:
  FIELDS(m_SpawnNextPlayZoneEvent)

 private:
  void Do() override { Raise(m_SpawnNextPlayZoneEvent); }

  SetPlayZoneCircleEvent m_SpawnNextPlayZoneEvent;
};
REGISTER_STEP(VornTutorialSetPlayZoneCircleStep);

class VornTutorialShrinkPlayZoneStep : public MatchStep {
 public:
  FIELDS(m_ShrinkPlayZoneEvent)

 private:
  // Returns as soon as the event is raised and does not wait for the zone to finish shrinking.
  void Do() override { Raise(m_ShrinkPlayZoneEvent); }

  ShrinkPlayZoneEvent m_ShrinkPlayZoneEvent;
};
REGISTER_STEP(VornTutorialShrinkPlayZoneStep);

}  // namespace
}  // namespace tutorial

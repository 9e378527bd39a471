// The steps that script fights and the safe zone.

#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Time.h"
#include "engine/navigation/NavAgent.h"
#include "tutorial/steps/MatchStep.h"
#include "engine/reflect/Describe.h"

namespace tutorial {
namespace {

using battle::ActorRef;
using battle::SkillRows;
using battle::VornActorBase;
using engine::Routine;
using net::eActorType;
using net::EquipmentSubType;

struct UseSkillData {
  eActorType UserActorType = eActorType::Character;
  int32_t UserUid = 0;
  eActorType TargetActorType = eActorType::Character;
  int32_t TargetUid = PlayerId;
  int32_t SkillId = 0;
  int32_t GameConfigValueIndex = -1;
  bool IsLoop = false;  // again and again, while both stand
  FIELDS(UserActorType, UserUid, TargetActorType, TargetUid, SkillId, GameConfigValueIndex, IsLoop)
};
REGISTER_RECORD(UseSkillData);

// Scripted actors use skills, after walking into range. A wait step, if given, ends the fight.
class VornTutorialUseSkillStep : public MatchStep {
 public:
  FIELDS(m_UseSkillDataArray, m_IsWaiting, m_WaitStep)

 private:
  bool Waits() const override { return m_IsWaiting; }

  Routine Play() override {
    std::vector<engine::RoutineHandle> fights;
    for (UseSkillData& entry : m_UseSkillDataArray) {
      entry.SkillId = ConfiguredId(data::GameConfigModel::I().TutorialSkillIdList,
                                   entry.GameConfigValueIndex, entry.SkillId);
      const auto skill = battle::VornSkillManager::GetSkillData(entry.SkillId);
      if (!skill || skill->SkillLevelList.IsNoneOrEmpty()) {
        Miss("skill " + std::to_string(entry.SkillId));
      }
      fights.push_back(Runner->StartRoutine(UseSkill(entry, {skill, skill->SkillLevelList[0]})));
    }
    if (m_WaitStep) {
      co_await RunCopy(m_WaitStep, Runner, Place, {});
      m_IsOver = true;
    }
    for (const engine::RoutineHandle& fight : fights) co_await fight;
  }

  Routine UseSkill(UseSkillData entry, SkillRows rows) {
    const auto alive = shared_from_this();
    const ActorData user{entry.UserActorType, entry.UserUid};
    const ActorData target{entry.TargetActorType, entry.TargetUid};
    while (!m_IsOver && Stands(user.Find()) && Stands(target.Find())) {
      const bool isUsed = TakeTurn(*user.Find(), *target.Find(), rows);
      if (isUsed && !entry.IsLoop) break;
      co_await engine::NextFrame();
    }
    if (const ActorRef actor = user.Find()) actor->SetMoveAnimation(false);
  }

  static bool Stands(const ActorRef& actor) {
    return actor && !actor->GetIsDead() && !actor->GetIsIncapacitated();
  }

  // One frame of the fight; returns whether the skill was used.
  static bool TakeTurn(VornActorBase& user, VornActorBase& target, const SkillRows& rows) {
    battle::VornActorSkill& skills = user.ActorSkill();
    if (!user.IsReady() || skills.IsUsingSkill()) return false;
    const engine::Vector3 way = target.Position() - user.Position();
    const bool isInReach =
        way.Length() <= rows.Level->AreaDistance &&
        battle::ObjectManager::IsObjectVisible(user.Position(), target.Position());
    const bool isWalking = !isInReach && user.IsCharacter();
    user.SetMoveAnimation(isWalking);
    if (isWalking) {
      Approach(user, target);
      return false;
    }
    const int32_t skillId = rows.Skill->Id;
    const bool isNormal = rows.Skill->IsNormalAttack;
    if (!skills.CheckReadyUseSkill(skillId, *rows.Level, isNormal)) return false;
    const float cooldown = skills.CalculateSkillCooldown(rows.Level->CooldownTime, isNormal);
    skills.UseSkill(&target, EquipmentSubType::Weapon, skillId, rows.Level->Level,
                    way.Normalized());
    skills.UpdateSkillCooldown(skillId, cooldown);
    skills.UpdateSkillAmmo(skillId, cooldown > 0 ? -1 : 0);
    return true;
  }

  static void Approach(VornActorBase& user, VornActorBase& target) {
    std::vector<engine::Vector3>& corners = user.NavPathCorners;
    if (!user.IsMoveable() || !user.Agent()->FindPath(target.Position(), corners)) return;
    const engine::Vector3 next = corners[std::min<std::size_t>(1, corners.size() - 1)];
    const engine::Vector3 way = (next - user.Position()).Normalized();
    user.SetDirection(way);
    user.Agent()->Move(way * (user.Static().MovementSpeed * engine::Time::Delta()));
    user.UpdatePosition();
  }

  std::vector<UseSkillData> m_UseSkillDataArray;
  bool m_IsWaiting = false;
  engine::Shared<VornBaseTutorialStep> m_WaitStep;
  bool m_IsOver = false;
};
REGISTER_STEP(VornTutorialUseSkillStep);

class VornTutorialSetupPlayZoneStep : public MatchStep {
 public:
  FIELDS(m_SetupPlayZoneEvent)

 private:
  void Do() override { Raise(m_SetupPlayZoneEvent); }

  SetupPlayZoneEvent m_SetupPlayZoneEvent;
};
REGISTER_STEP(VornTutorialSetupPlayZoneStep);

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
  void Do() override { Raise(m_ShrinkPlayZoneEvent); }

  ShrinkPlayZoneEvent m_ShrinkPlayZoneEvent;
};
REGISTER_STEP(VornTutorialShrinkPlayZoneStep);

}  // namespace
}  // namespace tutorial

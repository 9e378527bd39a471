#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "battle/actors/ActorEvents.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/Scratch.h"
#include "battle/actors/VornActorControl.h"
#include "battle/actors/statistics/VornActorStatistics.h"
#include "battle/skills/ActorLife.h"
#include "engine/core/Callback.h"
#include "engine/navigation/NavAgent.h"
#include "framework/actor/ZarnBaseActor.h"

namespace engine {
class CapsuleCollider;
}
namespace net {
struct InventoryData;
}

namespace battle {

class Concealment;
class ForcedMovement;
class Provocation;
class VornActorSkill;
class VornActorStatusEffect;
struct StatusApplication;

// Damage or healing that an actor receives.
struct Hit {
  ActorRef Caster;  // none for regeneration, bleeding and the map
  int32_t Net = 0;
  bool IsCritical = false;
  bool IsHeal = false;
  int32_t SkillId = 0;
  int32_t HitCount = 1;
  bool IsIgnoreImmune = false;
  net::ZarnExtendedDeadByEnvironment DeadBy = net::ZarnExtendedDeadByEnvironment::None;
};

struct ReachOptions {
  bool IgnoreHighObstacle = false;  // walls may stand between the actor and the place
  float Step = 1;                   // metres between the places that are tried
};

struct WarpOptions {
  // Search for a walkable place from the target towards the actor, not towards the map's middle.
  bool TowardsActor = false;
  // Players who have selected the actor keep it as their target.
  bool KeepTargeting = false;
};

// Base of everybody who fights in a match, on the server and on the clients. It owns the actor's
// statistics, skills and statuses, and raises the events of ActorEvents.
class VornActorBase : public framework::ZarnBaseActor, public ActorEvents {
 public:
  int32_t TargetUID = -1;
  net::eActorType TargetActorType = net::eActorType::None;
  ActorLife BeatDownActor;         // who knocked it down last
  int32_t Exp = 0;                 // experience that its killer earns
  int32_t ForceUseSkillLevel = 0;  // level of a summon's skills; 0 keeps their own
  bool IsUseAssistActorStatistic = false;
  bool IsTargetable = true;
  bool IsLanded = false;

  bool IsMoving = false;
  // Warps move only the body and not its cell in the grid, as in the hall.
  bool IsNotUpdateCell = false;
  Vector3 TargetPosition;
  // Where the AI wants to go next; valid while DirtyTargetDestination is set.
  Vector3 PendingTargetPosition;
  bool DirtyTargetDestination = false;
  std::vector<Vector3> NavPathCorners;
  int32_t NavPathIndex = 0;
  // Each runs once. The first runs when a push ends for any reason, the second only when the push
  // reaches its end.
  engine::Callback<> AfterPushCallback;
  engine::Callback<> PushSuccessCallback;

  // Never null. It does nothing until the body has an animator.
  std::unique_ptr<VornActorControl> AC;
  Ref<engine::SkinnedMeshRenderer> BakedSkinnedMesh;
  Shared<data::VornActorSoundObject> ActorSoundObject;
  bool IsShowDamageReceive = true;
  bool IsHideUI = false;
  bool IsShowActor = true;

  VornActorBase();
  ~VornActorBase() override;

  // Identity and place.
  net::eActorType Kind() const { return net::eActorType(m_ActorType); }
  bool IsCharacter() const { return Kind() == net::eActorType::Character; }
  bool IsMonster() const { return Kind() == net::eActorType::Monster; }
  // None for an actor of another class.
  virtual CharacterRef AsCharacter() { return nullptr; }
  virtual MonsterRef AsMonster() { return nullptr; }
  // -1 if the actor has no record.
  virtual int32_t PartyId() const { return -1; }
  // Whether the actor is visible from anywhere on the map.
  virtual bool AlwaysActive() const { return m_AlwaysActive; }
  void SetAlwaysActive(bool alwaysActive) { m_AlwaysActive = alwaysActive; }
  Vector3 Position() const { return GetObject().Position(); }
  Vector3 Forward() const { return GetObject().Forward(); }
  bool IsActiveInScene() const { return GetObject().IsActiveInScene(); }
  float ActorRadius() const;
  // The summoner of a summon; none once the summoner has left the match. A summon dies with its
  // summoner.
  ActorRef AssistActor() const { return m_AssistActor.Get(); }
  void SetAssistActor(ActorRef actor);

  // Statistics, skills and statuses.
  VornActorStatistics& ActorStatistics() { return m_ActorStatistics; }
  DynamicStatistics& Dynamic() { return m_ActorStatistics.CurrentDynamicStatistics; }
  const DynamicStatistics& Dynamic() const { return m_ActorStatistics.CurrentDynamicStatistics; }
  StaticStatistics& Static() { return m_ActorStatistics.CurrentStaticStatistics; }
  const StaticStatistics& Static() const { return m_ActorStatistics.CurrentStaticStatistics; }
  VornActorSkill& ActorSkill() const;
  VornActorStatusEffect& ActorStatusEffect() const;
  Ref<engine::NavAgent> Agent() const { return m_Agent; }
  CombatSystem& Combat() const;

  bool GetIsDead() const { return Dynamic().IsDead; }
  bool GetIsIncapacitated() const { return Dynamic().IsIncapacitated; }
  // A character that is knocked down can still crawl.
  bool IsMoveable() const;
  // Whether it may start a skill.
  bool IsReady() const;

  // Called by the combat rules only. Other code uses CombatSystem, which also informs the players.
  virtual void ApplyDamage(const Hit& hit);
  void ApplyExperience(int32_t net) { OnReceiveExperience(net); }
  virtual void ApplyLevelUp(uint8_t level);
  void ApplySkillMissed();
  virtual void ApplyDead(ActorRef caster);
  virtual void ApplyIncapacitated(bool isIncapacitated);
  virtual void ResetTarget();
  // Rolls the chance of each effect, then those of its child effects. Returns the ids of the
  // effects that were applied.
  Scratch<int32_t> ApplyStatus(const StatusApplication& application, SkillEffects skillEffects);
  // Applies the application's effect without its child effects. Fails for an actor that is knocked
  // down.
  bool ApplyStatus(const StatusApplication& application);

  // Forced movement. On an online client a push lasts until the server's StopPush.
  void PushTo(Vector3 direction, float speed, float duration, bool ignoreLowObstacle);
  void PushToTarget(ActorRef target, float targetRadius, float speed, float limitRadius,
                    bool ignoreLowObstacle);
  void PushToTarget(Vector3 targetPosition, float speed, bool ignoreLowObstacle);
  // With a speed of 0 the actor is carried along by the target.
  void DragToTarget(ActorRef target, float speed, float duration, bool hideActor,
                    bool ignoreLowObstacle);
  void StopPush(bool isSuccess, Vector3 position);
  bool IsPushing() const;
  // Warps to the walkable place that is nearest to the target.
  void WarpTo(Vector3 target, const WarpOptions& options = {});
  // Places the actor exactly there, even behind a wall, and informs nobody.
  void PlaceAt(Vector3 position);
  // Returns the actor's own position if there is nothing walkable between target and origin.
  Vector3 GetReachablePosition(Vector3 origin, Vector3 target,
                               const ReachOptions& options = {}) const;
  // Ends a running push. With setUseSkill, an actor that cannot move cannot use skills either.
  void SetMoveable(bool isMoveable, bool setUseSkill = true);
  // Returns whether the agent was moving.
  bool StopMoveAgent(bool isResetPath);
  // Updates the actor's place in the interest grid.
  void UpdatePosition();
  void OnProvoke(ActorRef target, bool isProvoke);

  // Hiding.
  int32_t HidingColliderCount() const;
  void SetHidingInHidingArea(bool isHiding);
  void SetHiding(bool isHiding);
  void SetInvisibility(bool isInvisibility);
  // Hides the body from the local player.
  void SetActiveHiding(bool isHiding);

  // Body and equipment.
  void SetDirection(Vector3 direction);
  void SetMoveAnimation(bool isMove);
  void SetMesh(bool value);
  void SetMaterialColor(engine::Color color) { OnMaterialColor(color); }
  void SetActorCacheBone(Ref<framework::ZarnActorCacheBone> bones) { m_ActorCacheBone = bones; }
  // Called by whoever dresses the body, with holders that know its materials.
  void SetHolders(std::unique_ptr<framework::ZarnActorShape> shape,
                  std::unique_ptr<framework::ZarnActorEquip> equip);
  // Moves or hides a weapon while a skill runs.
  void SetActivateEquipment(const EquipmentActivationInfo& info, float skillDuration) {
    OnActivateEquipment(info, skillDuration);
  }
  void ClearActivationEquipment() { OnClearActivationEquipment(); }

  void ResetAllCallback();
  // Call it before the actor returns to its pool. Ends everything that the actor does, and removes
  // its state and its listeners.
  virtual void Retire();

  void OnCreate() override;

 protected:
  virtual void OnAssistActorMove(const MonsterMove&) {}
  // Statistics, skills and statuses, in this order.
  void TickParts(float deltaTime);
  // Ends its routines, pushes and hiding before the object is reused.
  void ResetActivity();

  bool m_IsServer = false;
  Ref<engine::NavAgent> m_Agent;

 private:
  void OnAssistActorDead(ActorRef self, ActorRef caster);
  void LogHit(const Hit& hit);

  VornActorStatistics m_ActorStatistics;
  std::unique_ptr<VornActorSkill> m_ActorSkill;
  std::unique_ptr<VornActorStatusEffect> m_ActorStatusEffect;
  std::unique_ptr<ForcedMovement> m_ForcedMovement;
  std::unique_ptr<Provocation> m_Provocation;
  std::unique_ptr<Concealment> m_Concealment;
  Ref<CombatSystem> m_CombatSystem;
  Ref<engine::CapsuleCollider> m_ActorCollider;
  ActorLife m_AssistActor;
  bool m_AlwaysActive = false;
};

// The actor to whom an action is credited: the summoner of a summon, otherwise the actor itself.
inline ActorRef Responsible(ActorRef actor) {
  return actor && actor->AssistActor() ? actor->AssistActor() : actor;
}

}  // namespace battle

#pragma once

#include <map>
#include <memory>

#include "battle/actors/VornActorBase.h"
#include "net/protocol/player/UserFullDetail.h"

namespace battle {

class Loadout;
class VornActorRescue;
class Walking;

// A player or a bot in a match, or a player's avatar in the hall. A character without hit points is
// first knocked down. It dies when its spare hit points run out too, unless it is rescued before.
class VornActorCharacter : public VornActorBase {
 public:
  Shared<net::UserFullDetail> UserDetail;
  int32_t DepartmentId = 0;  // department of its weapon's class
  std::map<net::EquipmentSubType, int32_t> CurrentEquipmentDict;
  float SizeX = 0;  // width and height of its collider
  float SizeY = 0;

  Event<int32_t> OnWeaponChanged;
  Event<> OnStopMoving;             // StopMoveRoutine has ended a walk
  Event<> OnHoldRelic;              // it has died and must hand on its relic, if it holds one
  Event<> OnCancelInteract;         // Raised by RecheckTriggerRewards.
  engine::Callback<> MoveCallback;  // Runs after each step of SmoothMoveTo.

  VornActorCharacter();
  ~VornActorCharacter() override;

  CharacterRef AsCharacter() override { return this; }
  int32_t PartyId() const override { return UserDetail ? UserDetail->RoomId : -1; }
  // True while it holds a relic.
  bool AlwaysActive() const override;

  // Walks in this direction until the next call; (0, 0) stops. The error is added to the direction.
  void SmoothMove(float x, float z, float errorX = 0, float errorZ = 0);
  void SetErrorPosition(engine::Vector2 error);
  // Walks to a position from a broadcast, and warps there when it falls too far behind.
  void SmoothMoveTo(float x, float z, float lookX, float lookZ);
  void StopMoveRoutine();
  // Writes its position and direction into its record.
  void RecordPlacement();

  void EquipEquipment(int32_t equipmentId);
  void UnequipEquipment(int32_t equipmentId);
  void ApplyEquipmentStatistics(int32_t equipmentId, bool isCalculatedStatistic);
  void ApplyEquipmentSkills(int32_t equipmentId, bool isUpdateSkills, bool isCalculatedStatistic);
  // Applies the statistics and skills of the cards that the inventory holds for its class.
  void SetAdditionalBaseStatistic(const Shared<net::InventoryData>& inventory);
  void SetModel(int32_t equipmentId);
  void OnShowBulletBar();
  // 0 if the player has not learned the skill.
  int32_t GetSkillLevel(int32_t classId, int32_t skillId) const;
  void SetActivateItemByAttachPath(const std::string& attachPath, bool isActivate);

  void ApplyDamage(const Hit& hit) override;
  void ApplyLevelUp(uint8_t level) override;
  void ApplyDead(ActorRef caster) override;
  void ApplyIncapacitated(bool isIncapacitated) override;
  // With hp below 1 the configured amount is used. The rescuer may be none.
  void ApplyRescue(ActorRef rescuer, int32_t hp);
  // Adds the trigger volume that lets the local player find team mates to rescue.
  void AddRescueTrigger();
  void RemoveRescueTrigger();
  void RecheckTriggerRewards() { OnCancelInteract(); }
  // Ends its attached projectiles, its combo and its charge, for example when it is knocked down.
  void AbandonSkills();
  void ResetCharacter();
  void Retire() override;

  void SetControl(std::shared_ptr<framework::ZarnIActorControl> control);
  const std::shared_ptr<framework::ZarnIActorControl>& ActorControl() const {
    return m_IActorControl;
  }
  void SetUpActorControl(Shared<engine::AnimatorController> animRuntime) override;
  void RemoveEquipItemByItemId(int32_t) override {}

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  void Fall(const Hit& hit);
  void KnockDown(const Hit& hit);
  void ReapplyWeapon();
  void PerformStatisticsCalculated(VornActorStatistics& statistics);

  std::unique_ptr<Walking> m_Walking;
  std::unique_ptr<Loadout> m_Loadout;
  Ref<VornActorRescue> m_RescueTrigger;
};

}  // namespace battle

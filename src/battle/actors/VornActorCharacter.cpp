/*
 * Adds to the base actor what a character needs: walking, equipment, and the stage of being
 * knocked down between health and death. A hit runs through ApplyDamage to Fall, which either
 * calls KnockDown or lets the character die; ApplyRescue leads back from being knocked down.
 * Level, health ratio and the two flags for down and dead are mirrored in UserDetail, which may be
 * absent and is therefore tested before use. OnEnable and OnDisable add and remove the listeners,
 * and Retire clears what belongs to one match.
 */
#include "battle/actors/VornActorCharacter.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/Loadout.h"
#include "battle/actors/VornActorRescue.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/actors/movement/Walking.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "data/config/GameConfigModel.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/reflect/Describe.h"

namespace battle {

using data::AnimationType;
using framework::ZarnCharacterType;
using net::EquipmentSubType;

REGISTER_CLASS(VornActorCharacter, "Zarn.Vorn.Actor.VornActorCharacter");

VornActorCharacter::VornActorCharacter()
    : m_Walking(std::make_unique<Walking>(*this)), m_Loadout(std::make_unique<Loadout>(*this)) {
  // Kind, IsCharacter and IsMonster read this field. It belongs to a base class, so it is assigned
  // in the body and not in the initializer list.
  m_ActorType = int32_t(net::eActorType::Character);
}

VornActorCharacter::~VornActorCharacter() = default;

void VornActorCharacter::OnCreate() {
  VornActorBase::OnCreate();
  if (const auto capsule = GetObject().GetComponent<engine::CapsuleCollider>()) {
    // The width is the diameter: a radius of 0.4 gives a SizeX of 0.8.
    SizeX = capsule->Radius() * 2;
    SizeY = capsule->Height();
  }
}

void VornActorCharacter::OnEnable() {
  // The agent stays off when no walkable point is found near the character.
  if (engine::Navigation::NearestPoint(Position(), 1)) m_Agent->SetEnabled(true);
  OnStatisticsCalculated.Add(this, &VornActorCharacter::PerformStatisticsCalculated);
  ActorSkill().OnSkillInterrupt.Add(&Combat(), &CombatSystem::OnSkillInterrupt);
}

// The order of the returns decides what is counted. A connected player who dies after 300 seconds
// and stays until 500 ends with a PlayTime of 500, but on the server with a TimeSurvive of 300.
// Skills and statuses stop at death too, which is why ApplyDead has to clean them up.
void VornActorCharacter::OnUpdate() {
  const float deltaTime = engine::Time::Delta();
  if (UserDetail && UserDetail->IsNetworkConnected) Dynamic().PlayTime += deltaTime;
  if (UserDetail && UserDetail->IsDead) return;
  TickParts(deltaTime);
  if (!m_IsServer || !UserDetail || ActorStatistics().IsSpar) return;
  Dynamic().WeaponTimeAmount[UserDetail->WeaponId] += deltaTime;
  Dynamic().TimeSurvive += deltaTime;
}

// Undoes OnEnable and ends running activity; equipment and statuses remain until Retire.
// OnSkillInterrupt loses all its listeners here, not just the combat system, so others must
// register again after the character is enabled.
void VornActorCharacter::OnDisable() {
  OnStatisticsCalculated.Remove(this, &VornActorCharacter::PerformStatisticsCalculated);
  ActorSkill().OnSkillInterrupt.Clear();
  ResetCharacter();
  if (m_Agent) m_Agent->SetEnabled(false);
}

void VornActorCharacter::OnDestroy() {
  if (m_IActorControl) m_IActorControl->Terminate();
}

void VornActorCharacter::ResetCharacter() {
  m_Walking->Reset();
  ResetActivity();
}

void VornActorCharacter::Retire() {
  VornActorBase::Retire();
  RemoveRescueTrigger();
  CurrentEquipmentDict.clear();
  DepartmentId = 0;
  OnWeaponChanged.Clear();
  OnStopMoving.Clear();
  OnHoldRelic.Clear();
  OnCancelInteract.Clear();
  MoveCallback = nullptr;
}

// Lets the body follow the statistics: whenever they have been recalculated, the resulting
// IsInvisibility is applied to it.
void VornActorCharacter::PerformStatisticsCalculated(VornActorStatistics&) {
  SetInvisibility(Dynamic().IsInvisibility);
}

// A carried relic alone decides this for a character; the value given to SetAlwaysActive is not
// consulted.
bool VornActorCharacter::AlwaysActive() const {
  return UserDetail && UserDetail->Inventory && UserDetail->Inventory->HasRelic();
}

void VornActorCharacter::SetControl(std::shared_ptr<framework::ZarnIActorControl> control) {
  SetAnimatorControl(std::move(control));
  // The parameter has been moved from, so the stored control is read instead. It gets its object
  // before Initialize runs.
  if (!m_IActorControl) return;
  m_IActorControl->SetObject(&GetObject());
  m_IActorControl->Initialize();
}

void VornActorCharacter::SetUpActorControl(Shared<engine::AnimatorController> animRuntime) {
  VornActorBase::SetUpActorControl(animRuntime);
  // The new control starts without the settings of the old one, so sounds and speed are set again
  // below. On the server it gets no audio source and stays silent.
  AC =
      std::make_unique<VornActorCharacterControl>(m_Animator, m_IsServer ? nullptr : m_AudioSource);
  AC->ActorSoundObject = ActorSoundObject;
  AC->SetAnimationSpeed(1);
  if (m_Animator) m_Animator->KeepsState = true;
}

void VornActorCharacter::SmoothMove(float x, float z, float errorX, float errorZ) {
  m_Walking->SmoothMove({x, 0, z}, {errorX, 0, errorZ});
}

// Ground positions come as two numbers, so the y of the Vector2 is the z of the world, and the
// height is passed as 0.
void VornActorCharacter::SetErrorPosition(engine::Vector2 error) {
  m_Walking->SetErrorPosition({error.x, 0, error.y});
}

void VornActorCharacter::SmoothMoveTo(float x, float z, float lookX, float lookZ) {
  m_Walking->SmoothMoveTo({x, 0, z}, {lookX, 0, lookZ});
}

void VornActorCharacter::StopMoveRoutine() {
  m_Walking->StopMoveRoutine();
}

// Creates the position records at first use and later overwrites them in place, so whoever shares
// a record sees the new values. Height is not recorded.
void VornActorCharacter::RecordPlacement() {
  if (!UserDetail) return;
  const auto write = [](Shared<net::Position>& record, Vector3 value) {
    if (!record) record = Shared<net::Position>::New();
    record->X = value.x;
    record->Z = value.z;
  };
  write(UserDetail->UserPosition, Position());
  write(UserDetail->UserDirection, Forward());
}

// An unknown id changes nothing. Any equipment brings statistics and skills, but a weapon also
// changes the visible class. OnWeaponChanged comes last, so that its listeners find the new skills
// and model in place.
void VornActorCharacter::EquipEquipment(int32_t equipmentId) {
  const auto equipment = InventoryHelper::GetEquipment(equipmentId);
  if (!equipment) return;
  m_Loadout->ApplyStatistics(*equipment, true);
  m_Loadout->ApplySkills(*equipment, false, true);
  if (equipment->SubType != EquipmentSubType::Weapon) return;
  // The new class shows on everybody's screen.
  Combat().PerformCancelStatus(this, SkillOrItem, data::EffectGroup::Invisibility);
  SetModel(equipmentId);
  OnWeaponChanged(equipmentId);
}

void VornActorCharacter::UnequipEquipment(int32_t equipmentId) {
  if (const auto equipment = InventoryHelper::GetEquipment(equipmentId)) {
    m_Loadout->Remove(*equipment);
  }
}

void VornActorCharacter::ApplyEquipmentStatistics(int32_t equipmentId, bool isCalculatedStatistic) {
  if (const auto equipment = InventoryHelper::GetEquipment(equipmentId)) {
    m_Loadout->ApplyStatistics(*equipment, isCalculatedStatistic);
  }
}

void VornActorCharacter::ApplyEquipmentSkills(int32_t equipmentId, bool isUpdateSkills,
                                              bool isCalculatedStatistic) {
  if (const auto equipment = InventoryHelper::GetEquipment(equipmentId)) {
    m_Loadout->ApplySkills(*equipment, isUpdateSkills, isCalculatedStatistic);
  }
}

// Used when the basis of the statistics has changed, as after a level-up or a rescue. Without a
// weapon it does nothing, so nothing is recalculated either.
void VornActorCharacter::ReapplyWeapon() {
  const auto weapon = CurrentEquipmentDict.find(EquipmentSubType::Weapon);
  if (weapon == CurrentEquipmentDict.end()) return;
  ApplyEquipmentStatistics(weapon->second, true);
  ApplyEquipmentSkills(weapon->second, true, true);
}

void VornActorCharacter::SetAdditionalBaseStatistic(const Shared<net::InventoryData>& inventory) {
  if (inventory && UserDetail) m_Loadout->ApplyCards(*inventory);
}

void VornActorCharacter::SetModel(int32_t equipmentId) {
  const auto weapon = InventoryHelper::GetEquipment(equipmentId);
  if (weapon && UserDetail) m_Loadout->SetModel(*weapon);
}

void VornActorCharacter::OnShowBulletBar() {
  if (m_IsServer) return;
  const SkillRows attack = ActorSkill().GetSkillDataFullEnhanceBySequence(1);
  // A normal attack with 6 charges shows a bar of 6. One with a single charge, or no attack at
  // all, reports 0.
  const bool hasMagazine = attack && attack.Skill->IsNormalAttack && attack.Level->Charge >= 2;
  OnShowActorBulletBar(hasMagazine ? attack.Level->Charge : 0);
}

int32_t VornActorCharacter::GetSkillLevel(int32_t classId, int32_t skillId) const {
  return m_Loadout->GetSkillLevel(classId, skillId);
}

void VornActorCharacter::SetActivateItemByAttachPath(const std::string& attachPath,
                                                     bool isActivate) {
  if (const Ref<engine::Object> item = Equip().GetEquipItem(attachPath))
    item->SetActive(isActivate);
}

void VornActorCharacter::ApplyLevelUp(uint8_t level) {
  // The record gets the new level before the weapon is reapplied, so code that reads the level
  // from it during that step or in a listener finds the new one.
  if (UserDetail) UserDetail->Level = level;
  ReapplyWeapon();
  VornActorBase::ApplyLevelUp(level);
}

void VornActorCharacter::ApplyDamage(const Hit& hit) {
  if (GetIsDead()) return;
  VornActorBase::ApplyDamage(hit);
  if (ActorStatistics().IsSpar || Static().HitPoint <= 0) return;
  if (Dynamic().HitPoint < 1) Fall(hit);
  // Read after Fall, because KnockDown replaces both the health and its maximum. An earlier
  // reading would report an empty bar for a character that has just received its spare health.
  const float ratio = ActorStatistics().HitPointRatio();
  if (UserDetail) UserDetail->HpRatio = ratio;
  if (m_IsServer) return;
  OnHitPoint(ratio);
  if (!hit.IsHeal) OnApplyDamage();
}

// With a SpareHitPoint of 100 the first fall knocks the character down with 100 health, and losing
// those as well is fatal. With a SpareHitPoint of 0 the first fall already is.
void VornActorCharacter::Fall(const Hit& hit) {
  AbandonSkills();
  if (!GetIsIncapacitated() && Dynamic().SpareHitPoint >= 1) {
    KnockDown(hit);
  } else if (m_IsServer) {
    Dynamic().IsDead = true;  // the combat rules complete the death after announcing the hit
  } else {
    ApplyDead(hit.Caster);
  }
}

// Stops combo, charging and casting before raising OnSkillInterrupt, so its listeners do not find
// the skill still in progress. The gauge and the buttons are reset afterwards.
void VornActorCharacter::AbandonSkills() {
  VornActorSkill& skills = ActorSkill();
  skills.RemoveSkillObjectData(data::SkillType::Active, SkillObjectType::Projectile,
                               ProjectileType::Attach);
  skills.ResetComboIndex();
  skills.CancelChargingSkill();
  skills.StopCasting();
  skills.OnSkillInterrupt(UID(), ActorType());
  Combat().UpdateChargeGauge(UID(), false, 0);
  Combat().ResetAllSkillButton(UID());
}

void VornActorCharacter::KnockDown(const Hit& hit) {
  Combat().PerformCancelAllStatus(this, SkillItemOrArea);
  ++Dynamic().Down;
  // Assigned from right to left: the spare health becomes the maximum, then the static and the
  // current health. A character with a maximum of 1000 and 300 spare points lies there with 300 of
  // 300.
  Dynamic().HitPoint = Static().HitPoint = Static().MaxHitPoint = Dynamic().SpareHitPoint;
  const ActorRef attacker = Responsible(hit.Caster);
  // A fall without an attacker, for example through the map, keeps the previous BeatDownActor. A
  // summon's hit is credited to its summoner.
  if (attacker) BeatDownActor = attacker.Get();
  Combat().PerformBeatdown(this, attacker, hit.DeadBy);
  ApplyIncapacitated(true);
}

void VornActorCharacter::ApplyIncapacitated(bool isIncapacitated) {
  AC->SetBoolean(AnimationType::Down, isIncapacitated);
  // While down, the player's own character and any other that is not an enemy have a rescue
  // volume. Back on its feet, just the player's own character keeps one.
  const bool needsVolume = isIncapacitated ? CharacterType != ZarnCharacterType::Enemy
                                           : CharacterType == ZarnCharacterType::Self;
  needsVolume ? AddRescueTrigger() : RemoveRescueTrigger();
  if (UserDetail) UserDetail->IsIncapacitated = isIncapacitated;
  VornActorBase::ApplyIncapacitated(isIncapacitated);
}

void VornActorCharacter::AddRescueTrigger() {
  if (m_IsServer) return;
  // The volume is created once and afterwards merely switched on and off. Its owner flag is set
  // again each time, because CharacterType may have changed since.
  if (!m_RescueTrigger) {
    const Ref<engine::Object> volume = engine::Object::Create("RescueTrigger", &GetObject());
    volume->SetLocalPosition(Vector3::Zero);
    m_RescueTrigger = volume->AddComponent<VornActorRescue>();
  }
  m_RescueTrigger->SetOwnerClient(CharacterType == ZarnCharacterType::Self);
  m_RescueTrigger->GetObject().SetActive(true);
}

void VornActorCharacter::RemoveRescueTrigger() {
  if (m_RescueTrigger) m_RescueTrigger->GetObject().SetActive(false);
}

// The base class announces the death while the statuses are still there, and they are removed
// after that. They have to be removed here, since OnUpdate no longer ticks them once UserDetail is
// marked dead.
void VornActorCharacter::ApplyDead(ActorRef caster) {
  if (UserDetail) UserDetail->IsDead = true;
  OnHoldRelic();
  VornActorBase::ApplyDead(caster);
  StopMoveRoutine();
  RemoveRescueTrigger();
  Combat().PerformDepartmentStatus(this, true);
  ActorStatusEffect().RemoveAllStatus();
  // A dead character is not updated any more, so its objects in the scene would never end.
  ActorSkill().RemoveAllSkillObjectData();
  // Resets a changed speed, so that the death animation plays at its normal pace.
  AC->SetAnimationSpeed(1);
  AC->SetBoolean(AnimationType::Die, true);
}

// Works on a character that is knocked down but not dead. An hp of 0 is replaced by the configured
// ReviveHP, or by 1 if that is lower.
void VornActorCharacter::ApplyRescue(ActorRef rescuer, int32_t hp) {
  if (!GetIsIncapacitated() || GetIsDead()) return;
  if (hp < 1) hp = std::max(data::GameConfigModel::I().ReviveHP, 1);
  BeatDownActor = {};
  // Cleared before the weapon is reapplied, so the statistics are calculated for a standing
  // character. The health follows after that and is capped by the new maximum: an hp of 500
  // becomes 300 if the maximum is 300.
  Dynamic().IsIncapacitated = false;
  ReapplyWeapon();
  Dynamic().HitPoint = std::min(hp, Static().HitPoint);
  ApplyIncapacitated(false);
  const float ratio = ActorStatistics().HitPointRatio();
  if (UserDetail) UserDetail->HpRatio = ratio;
  OnHitPoint(ratio);
  // Characters who revive themselves do not set off their own ReviveAlly skills, but the revival
  // still counts in their ReviveAmount.
  if (rescuer && rescuer.Get() != this) {
    rescuer->ActorSkill().ActorSkillAutoCast().TriggerSkill(data::SkillConditionType::ReviveAlly,
                                                            this);
  }
  ActorSkill().ActorSkillAutoCast().TriggerSkill(data::SkillConditionType::Revive);
  if (rescuer) ++rescuer->Dynamic().ReviveAmount[UID()];
}

}  // namespace battle

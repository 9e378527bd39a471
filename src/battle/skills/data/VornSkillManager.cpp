/*
 * Looks up rows of the skill, effect and equipment tables and turns skill ids into loaded assets.
 * The lookups are static and hold no state, while the assets live in SkillObjectDict of the single
 * manager. On a miss there, the path comes from the skill's row, the loader fetches the asset, and
 * Keep labels and stores it. ReserveSkill fills the same dictionary ahead of time with coroutines,
 * so that a later GetSkillObject finds the asset without loading it.
 */
#include "battle/skills/data/VornSkillManager.h"

#include <algorithm>

#include "battle/actors/VornActorBase.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/state/VornActorSkill.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "net/protocol/gameplay/SkillRecords.h"

namespace battle {

using framework::ZarnFramework;

REGISTER_CLASS(VornSkillManager, "Zarn.Vorn.Skill.VornSkillManager");

namespace {

framework::ZarnBaseResourceAccess& Loader() {
  return *ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->Loader();
}

// A duration of 0 gives 0 instead of a division by zero. Otherwise 1.5 of 2 seconds give 0.75, and
// 3 of 2 seconds are cut to 1.
float Ratio(float seconds, float duration) {
  return duration == 0 ? 0 : engine::Clamp01(seconds / duration);
}

}  // namespace

Shared<data::Skill> VornSkillManager::GetSkillData(int32_t skillId) {
  return data::FindRow<data::Skill>(skillId);
}

Shared<data::SkillLevel> VornSkillManager::GetSkillLevelData(int32_t skillLevelId) {
  return data::FindRow<data::SkillLevel>(skillLevelId);
}

Shared<data::Effect> VornSkillManager::GetEffectData(int32_t effectId) {
  return data::FindRow<data::Effect>(effectId);
}

Shared<data::Effect> VornSkillManager::EffectOf(const data::SkillEffect& skillEffect) {
  const Shared<data::Effect> effect = GetEffectData(skillEffect.EffectId);
  if (!effect) {
    ReportOnce("Skill effect " + std::to_string(skillEffect.Id) + " names effect " +
               std::to_string(skillEffect.EffectId) + ", which has no row");
  }
  return effect;
}

// The same id can occur in several tables, so the origin picks the table. Item, monster reward and
// department rows are handed out as skill effects, and any other origin gives none.
Shared<data::SkillEffect> VornSkillManager::GetSkillEffect(int32_t id,
                                                           net::EffectOriginType origin) {
  switch (origin) {
    case net::EffectOriginType::Skill:
    case net::EffectOriginType::Area:
      return data::FindRow<data::SkillEffect>(id);
    case net::EffectOriginType::Item:
      return data::FindRow<data::ItemEffect>(id);
    case net::EffectOriginType::MonsterReward:
      return data::FindRow<data::MonsterRewardEffect>(id);
    case net::EffectOriginType::Department:
      return data::FindRow<data::CharacterDepartmentEffect>(id);
    default:
      return nullptr;
  }
}

Shared<data::Equipment> VornSkillManager::GetEquipmentData(int32_t equipmentId) {
  return data::FindRow<data::Equipment>(equipmentId);
}

// The first level decides for the whole skill. A skill without levels is not charged.
bool VornSkillManager::IsCharge(int32_t skillId) {
  const Shared<data::Skill> skill = GetSkillData(skillId);
  return skill && !skill->SkillLevelList.IsNoneOrEmpty() && IsCharge(skill->SkillLevelList[0]);
}

bool VornSkillManager::IsCharge(const Shared<data::SkillLevel>& level) {
  if (!level || !level->SkillEffects) return false;
  return std::ranges::any_of(level->SkillEffects, [](const Shared<data::SkillEffect>& skillEffect) {
    // Uses the silent lookup, so an effect without a row counts as not charging and logs nothing.
    const Shared<data::Effect> effect = GetEffectData(skillEffect->EffectId);
    return effect && effect->Type == data::EffectType::Charge;
  });
}

// One charging time is measured against three separate durations. After 1 second, durations of 2,
// 4 and 0 give 0.5, 0.25 and 0.
Shared<net::ChargeRatio> VornSkillManager::GetChargeRatio(VornActorBase& caster,
                                                          const data::SkillLevel& level) {
  const float seconds = caster.ActorSkill().GetChargingTime(level.SkillId);
  const auto ratio = engine::New<net::ChargeRatio>();
  ratio->AreaDistanceChargeRatio = Ratio(seconds, level.AreaDistanceChargeDuration);
  ratio->PhysicalAttackChargeRatio = Ratio(seconds, level.PhysicalAttackChargeDuration);
  ratio->MagicAttackChargeRatio = Ratio(seconds, level.MagicAttackMaxChargeDuration);
  return ratio;
}

Shared<VornSkillObject> VornSkillManager::GetSkillObject(int32_t skillId) {
  // Only successful loads are stored, so a skill whose load failed is tried again on the next
  // call.
  if (const auto* known = I().SkillObjectDict.Find(skillId)) return *known;
  const Shared<data::Skill> skill = GetSkillData(skillId);
  return skill ? I().AddSkillObject(skillId, skill->AssetPath) : nullptr;
}

Shared<VornSkillObject> VornSkillManager::GetSkillObject(const data::Skill& skill) {
  const Shared<data::Skill> row = GetSkillData(skill.Id);
  if (row && row->AssetPath != skill.AssetPath) {
    // This asset bypasses Keep: the dictionary has one place per skill id, which must stay with
    // the skill's own asset for casts without the enhancement. If the load fails, the skill's own
    // asset is used.
    const auto other = Loader().LoadAssetBundleAsset<VornSkillObject>(skill.AssetPath, true);
    if (other) return other;
  }
  return GetSkillObject(skill.Id);
}

Shared<VornSkillObject> VornSkillManager::AddSkillObject(int32_t skillId, const std::string& path) {
  if (SkillObjectDict.Find(skillId) || !HasPath(skillId, path)) return nullptr;
  return Keep(skillId, Loader().LoadAssetBundleAsset<VornSkillObject>(path, true));
}

// The path is taken by value because the coroutine outlives the call that started it. The callback
// runs in every case: with the asset, whether new or known before, or with none.
engine::Routine VornSkillManager::AddSkillObjectAsync(
    int32_t skillId, std::string path, std::function<void(Shared<VornSkillObject>)> callback) {
  if (!SkillObjectDict.Find(skillId) && HasPath(skillId, path)) {
    co_await Loader().LoadAssetBundleAssetAsync<VornSkillObject>(
        path, true, [self = Ref(this), skillId](Shared<VornSkillObject> asset) {
          if (self) self->Keep(skillId, asset);
        });
  }
  // Searched again after the wait, since only now is it known whether the load has stored
  // anything.
  const auto* known = SkillObjectDict.Find(skillId);
  if (callback) callback(known ? *known : nullptr);
}

bool VornSkillManager::HasPath(int32_t skillId, const std::string& path) {
  if (path.empty()) ReportOnce("Skill " + std::to_string(skillId) + " has no asset path");
  return !path.empty();
}

Shared<VornSkillObject> VornSkillManager::Keep(int32_t skillId, Shared<VornSkillObject> asset) {
  if (!asset) return nullptr;  // the loader has logged it
  // The id and name come from the tables and replace what the asset file holds. Without a row, the
  // name stays as it is.
  asset->SkillId = skillId;
  if (const Shared<data::Skill> skill = GetSkillData(skillId)) asset->SkillName = skill->Name;
  return SkillObjectDict.Set(skillId, asset);
}

engine::Routine VornSkillManager::ReserveSkill(std::vector<int32_t> equipmentIds,
                                               std::function<void()> callback,
                                               std::function<void(float)> loadCallback) {
  for (std::size_t done = 0; done < equipmentIds.size();) {
    co_await ReserveSkill(equipmentIds[done]);
    // Counts before reporting, so four pieces give 0.25, 0.5, 0.75 and 1. An empty list reports no
    // progress and goes straight to the callback.
    if (++done; loadCallback) loadCallback(float(done) / float(equipmentIds.size()));
  }
  if (callback) callback();
}

engine::Routine VornSkillManager::ReserveSkill(int32_t equipmentId,
                                               std::function<void()> callback) {
  // Starts all loads before waiting for the first, so the skills of one piece load side by side.
  // Equipment without a row or skills leaves the list empty and finishes at once.
  std::vector<engine::RoutineHandle> loads;
  const Shared<data::Equipment> equipment = GetEquipmentData(equipmentId);
  if (equipment && equipment->Skills) {
    for (const Shared<data::Skill>& skill : equipment->Skills) {
      if (skill)
        loads.push_back(I().StartRoutine(I().AddSkillObjectAsync(skill->Id, skill->AssetPath)));
    }
  }
  for (const engine::RoutineHandle& load : loads) co_await load;
  if (callback) callback();
}

// Clears only a manager that exists already. Problems that were reported stay recorded and are not
// logged again.
void VornSkillManager::RemoveAll() {
  if (const Ref<VornSkillManager> manager = Existing()) manager->SkillObjectDict.Clear();
}

void VornSkillManager::ReportOnce(const std::string& problem) {
  // The whole text is the key, so the same problem with another id is logged separately.
  if (I().m_Reported.insert(problem).second) engine::LogError(problem);
}

void VornSkillManager::Init() {
  GetObject().KeepAcrossScenes();
}

}  // namespace battle

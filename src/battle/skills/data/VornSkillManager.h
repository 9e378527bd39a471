#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "battle/skills/data/SkillRows.h"
#include "engine/core/Event.h"
#include "engine/reflect/OrderedMap.h"
#include "framework/core/ZarnSingleton.h"

namespace data {
struct Equipment;
}
namespace net {
struct ChargeRatio;
struct DropItemRequest;
struct SlotData;
}  // namespace net

namespace battle {

class VornActorBase;
class VornSkillObject;

// Finds skills and effects, and keeps the assets of skills that were loaded. The rows belong to the
// tables, so copy a row before you change it. All searches return none for a missing row.
// Enhancement.h has the calculations of enhancements.
class VornSkillManager : public framework::ZarnSingleton<VornSkillManager> {
 public:
  static engine::Shared<data::Skill> GetSkillData(int32_t skillId);
  static engine::Shared<data::SkillLevel> GetSkillLevelData(int32_t skillLevelId);
  static engine::Shared<data::Effect> GetEffectData(int32_t effectId);
  // The same, but logs a missing row once.
  static engine::Shared<data::Effect> EffectOf(const data::SkillEffect& skillEffect);
  static engine::Shared<data::Equipment> GetEquipmentData(int32_t equipmentId);
  // From the table of skills, items, monster rewards or departments.
  static engine::Shared<data::SkillEffect> GetSkillEffect(int32_t id, net::EffectOriginType origin);

  static bool IsCharge(int32_t skillId);
  static bool IsCharge(const engine::Shared<data::SkillLevel>& level);
  // How far the caster has charged this level so far.
  static engine::Shared<net::ChargeRatio> GetChargeRatio(VornActorBase& caster,
                                                         const data::SkillLevel& level);

  // Loaded on first use.
  static engine::Shared<VornSkillObject> GetSkillObject(int32_t skillId);
  // The asset that an enhancement has given this copy of the skill, or else the skill's own asset.
  static engine::Shared<VornSkillObject> GetSkillObject(const data::Skill& skill);
  // None if the skill has an asset already.
  engine::Shared<VornSkillObject> AddSkillObject(int32_t skillId, const std::string& path);
  engine::Routine AddSkillObjectAsync(
      int32_t skillId, std::string path,
      std::function<void(engine::Shared<VornSkillObject>)> callback = nullptr);
  // Loads the assets of all skills of this equipment, one piece after another. Progress runs from 0
  // to 1.
  static engine::Routine ReserveSkill(std::vector<int32_t> equipmentIds,
                                      std::function<void()> callback = nullptr,
                                      std::function<void(float)> loadCallback = nullptr);
  static engine::Routine ReserveSkill(int32_t equipmentId,
                                      std::function<void()> callback = nullptr);
  static void RemoveAll();

  void Init() override;
  // Logs an error in the content only when it first occurs.
  static void ReportOnce(const std::string& problem);

  engine::OrderedMap<int32_t, engine::Shared<VornSkillObject>> SkillObjectDict;
  // For skills that cost or steal money and items: the battle server changes the inventory of this
  // user. Currency with a negative quantity is taken away.
  engine::Event<engine::Shared<net::SlotData>, int32_t> OnGeneratePickUpItemRequest;
  engine::Event<const net::DropItemRequest&, int32_t> OnInventoryDropItemRequest;

 private:
  static bool HasPath(int32_t skillId, const std::string& path);
  engine::Shared<VornSkillObject> Keep(int32_t skillId, engine::Shared<VornSkillObject> asset);

  std::set<std::string> m_Reported;
};

}  // namespace battle

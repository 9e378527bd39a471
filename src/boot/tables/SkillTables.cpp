/*
 * Registers the records for skills, their levels, conditions, upgrades and trees, and for the
 * effects of skills, items, monsters and departments. Each quoted name is the class name after a
 * fixed prefix that differs from the C++ namespace, so moving a class to another namespace does
 * not change it.
 */
#include "boot/tables/SkillTables.h"

#include "engine/reflect/Describe.h"

namespace boot {

REGISTER_CLASS(SkillEffect, "Zarn.Vorn.Database.SkillEffect");
REGISTER_CLASS(SkillCondition, "Zarn.Vorn.Database.SkillCondition");
REGISTER_CLASS(SkillLevel, "Zarn.Vorn.Database.SkillLevel");
REGISTER_CLASS(SkillEnhance, "Zarn.Vorn.Database.SkillEnhance");
REGISTER_CLASS(Skill, "Zarn.Vorn.Database.Skill");
REGISTER_CLASS(EffectCancel, "Zarn.Vorn.Database.EffectCancel");
REGISTER_CLASS(Effect, "Zarn.Vorn.Database.Effect");
REGISTER_CLASS(ItemEffect, "Zarn.Vorn.Database.ItemEffect");
REGISTER_CLASS(MonsterRewardEffect, "Zarn.Vorn.Database.MonsterRewardEffect");
REGISTER_CLASS(CharacterDepartmentEffect, "Zarn.Vorn.Database.CharacterDepartmentEffect");
REGISTER_CLASS(MonsterSkill, "Zarn.Vorn.Database.MonsterSkill");
REGISTER_CLASS(SkillTreeCondition, "Zarn.Vorn.Database.SkillTreeCondition");
REGISTER_CLASS(SkillTree, "Zarn.Vorn.Database.SkillTree");
REGISTER_CLASS(SkillUpgrade, "Zarn.Vorn.Database.SkillUpgrade");

}  // namespace boot

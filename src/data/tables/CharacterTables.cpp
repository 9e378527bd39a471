/*
 * Registers each row class of the character tables header under its full name. The names are
 * strings of their own, so renaming a C++ class does not change them. A new row class needs its
 * own line here to be known by such a name.
 */
#include "data/tables/CharacterTables.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(CharacterSubClass, "Zarn.Vorn.Database.CharacterSubClass");
REGISTER_CLASS(CharacterClass, "Zarn.Vorn.Database.CharacterClass");
REGISTER_CLASS(Character, "Zarn.Vorn.Database.Character");
REGISTER_CLASS(CharacterDepartment, "Zarn.Vorn.Database.CharacterDepartment");
REGISTER_CLASS(ClassEquipment, "Zarn.Vorn.Database.ClassEquipment");
REGISTER_CLASS(MonsterState, "Zarn.Vorn.Database.MonsterState");
REGISTER_CLASS(CharacterMonster, "Zarn.Vorn.Database.CharacterMonster");
REGISTER_CLASS(MonsterReward, "Zarn.Vorn.Database.MonsterReward");
REGISTER_CLASS(LevelUp, "Zarn.Vorn.Database.LevelUp");
REGISTER_CLASS(AccountProgression, "Zarn.Vorn.Database.AccountProgression");
REGISTER_CLASS(ShareGamePoint, "Zarn.Vorn.Database.ShareGamePoint");
REGISTER_CLASS(ObjectColor, "Zarn.Vorn.Database.ObjectColor");
REGISTER_CLASS(ColorPalette, "Zarn.Vorn.Database.ColorPalette");

}  // namespace data

/*
 * Registers the item, equipment, reward, currency and alchemy row types with the reflection
 * system. Each line ties a C++ struct to a full type name as text, so renaming a struct leaves
 * that text as it is unless it is edited too.
 */
#include "data/tables/ItemTables.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(Item, "Zarn.Vorn.Database.Item");
REGISTER_CLASS(EquipmentLevel, "Zarn.Vorn.Database.EquipmentLevel");
REGISTER_CLASS(Equipment, "Zarn.Vorn.Database.Equipment");
REGISTER_CLASS(RewardDetail, "Zarn.Vorn.Database.RewardDetail");
REGISTER_CLASS(RewardItemGroup, "Zarn.Vorn.Database.RewardItemGroup");
REGISTER_CLASS(Reward, "Zarn.Vorn.Database.Reward");
REGISTER_CLASS(ModeMapReward, "Zarn.Vorn.Database.ModeMapReward");
REGISTER_CLASS(MatchReward, "Zarn.Vorn.Database.MatchReward");
REGISTER_CLASS(VirtualCurrency, "Zarn.Vorn.Database.VirtualCurrency");
REGISTER_CLASS(AlchemyMain, "Zarn.Vorn.Database.AlchemyMain");
REGISTER_CLASS(AlchemyDetail, "Zarn.Vorn.Database.AlchemyDetail");

}  // namespace data

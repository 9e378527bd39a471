#include "boot/start/MetadataTables.h"

#include "boot/masterdata/DatabaseSystem.h"
#include "boot/tables/CharacterTables.h"
#include "boot/tables/ItemTables.h"
#include "boot/tables/MapTables.h"
#include "boot/tables/ProgressionTables.h"
#include "boot/tables/ShopTables.h"
#include "boot/tables/SkillTables.h"
#include "engine/reflect/Class.h"

namespace boot {
namespace {

template <class... Rows>
std::vector<MetadataTable> List(DatabaseSystem& database) {
  return {{std::string(engine::Class::Of(typeid(Rows))->ShortName()),
           [&database](std::string lang) { return database.ReadMasterData<Rows>(lang); },
           [&database] { return database.IsDataReady<Rows>(); }}...};
}

}  // namespace

std::vector<MetadataTable> ListMetadataTables(DatabaseSystem& database) {
  return List<Achievement, Character, CharacterClass, CharacterSubClass, CharacterMonster,
              CharacterDepartment, CharacterDepartmentEffect, ClassEquipment, DailyLogin,
              DailyLoginReward, DailyRewardOntop, Effect, EffectCancel, Equipment, EquipmentLevel,
              GameConfig, Item, ItemEffect, Package, PackageDetail, ProductPrice, QuickChatMessage,
              RankTier, ReferenceObject, Reward, RewardDetail, Shop, ShopPackage, Skill,
              SkillEffect, SkillLevel, SkillTree, SkillTreeCondition, SkillUpgrade, SpawnPoint,
              VirtualCurrency, WorldMap, LevelUp, RewardItemGroup, GachaponContainer, AlchemyMain,
              AlchemyDetail, ColorPalette, ObjectColor, MonsterRewardEffect, AccountProgression,
              MonsterReward, ShopProduct, Activity, ActivityDetail, ActivityTargetCondition,
              ActivityReward, Grade, MatchReward, ShareGamePoint, ReportPlayerCategory, GameSeason,
              SchoolPassDetail, SchoolPassPackage, SchoolPassBoost, Event, RankTierReward,
              SchoolPassBoost, GachaponContainerPool, GachaponContainerTicket, GachaponPoolData,
              ProgressionBenefit, BehaviorRank, BehaviorPenalty, ErrorCode, Mode, ModeMap,
              ModeMapReward>(database);
}

}  // namespace boot

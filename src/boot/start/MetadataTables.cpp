/*
 * Turns one list of row types into the table entries that a loader works through. The List
 * template makes an entry for each type, with the name of the row class, a function that reads the
 * table in a given language and one that tells whether it is ready. Nothing is read here; that
 * starts when a caller runs an entry's Read.
 */
#include "boot/start/MetadataTables.h"

#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MapTables.h"
#include "data/tables/ProgressionTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SkillTables.h"
#include "engine/reflect/Class.h"

namespace boot {
namespace {

template <class... Rows>
std::vector<MetadataTable> List(data::DatabaseSystem& database) {
  // The pack expansion repeats this braced entry, so data::Item yields one that calls
  // ReadMasterData<data::Item> and IsDataReady<data::Item>. The result of Class::Of is
  // dereferenced unchecked, so each row type must be known to the class registry.
  return {{std::string(engine::Class::Of(typeid(Rows))->ShortName()),
           [&database](std::string lang) { return database.ReadMasterData<Rows>(lang); },
           [&database] { return database.IsDataReady<Rows>(); }}...};
}

}  // namespace

std::vector<MetadataTable> ListMetadataTables(data::DatabaseSystem& database) {
  // A new table needs only its row type at the right place here, because the entries keep this
  // order. SchoolPassBoost stands here twice and gives two entries of the same name.
  return List<
      data::Achievement, data::Character, data::CharacterClass, data::CharacterSubClass,
      data::CharacterMonster, data::CharacterDepartment, data::CharacterDepartmentEffect,
      data::ClassEquipment, data::DailyLogin, data::DailyLoginReward, data::DailyRewardOntop,
      data::Effect, data::EffectCancel, data::Equipment, data::EquipmentLevel, data::GameConfig,
      data::Item, data::ItemEffect, data::Package, data::PackageDetail, data::ProductPrice,
      data::QuickChatMessage, data::RankTier, data::ReferenceObject, data::Reward,
      data::RewardDetail, data::Shop, data::ShopPackage, data::Skill, data::SkillEffect,
      data::SkillLevel, data::SkillTree, data::SkillTreeCondition, data::SkillUpgrade,
      data::SpawnPoint, data::VirtualCurrency, data::WorldMap, data::LevelUp, data::RewardItemGroup,
      data::GachaponContainer, data::AlchemyMain, data::AlchemyDetail, data::ColorPalette,
      data::ObjectColor, data::MonsterRewardEffect, data::AccountProgression, data::MonsterReward,
      data::ShopProduct, data::Activity, data::ActivityDetail, data::ActivityTargetCondition,
      data::ActivityReward, data::Grade, data::MatchReward, data::ShareGamePoint,
      data::ReportPlayerCategory, data::GameSeason, data::SchoolPassDetail, data::SchoolPassPackage,
      data::SchoolPassBoost, data::Event, data::RankTierReward, data::SchoolPassBoost,
      data::GachaponContainerPool, data::GachaponContainerTicket, data::GachaponPoolData,
      data::ProgressionBenefit, data::BehaviorRank, data::BehaviorPenalty, data::ErrorCode,
      data::Mode, data::ModeMap, data::ModeMapReward>(database);
}

}  // namespace boot

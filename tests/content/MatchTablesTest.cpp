/*
 * Looks in the typed rows for values that do not fit together, such as a weapon that leaves a
 * button without a skill or a fight that ends too soon. The fixture publishes the tables once and
 * loads the English ones again for each test. The tests then get single rows by id from Row and
 * whole tables from Rows, and follow the ids from one table to the next.
 */
#include <gmock/gmock.h>

#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <vector>

#include "../../peers/web/MasterData.h"
#include "../boot/BootTest.h"
#include "data/config/GameConfigModel.h"
#include "data/rewards/VornItemDistributionManager.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MapTables.h"
#include "data/tables/SkillTables.h"
#include "engine/text/Format.h"

namespace boot {
namespace {

using engine::Shared;

constexpr int SkillButtons = 4;

// The targets are bits. One enemy bit is enough, so a skill for friends and enemies alike counts
// as well.
bool IsForEnemies(data::TargetType target) {
  return int(target) & (int(data::TargetType::Enemy) | int(data::TargetType::Enemies));
}

// Finds mistakes in tables that are complete but would still ruin a match.
class MatchTablesTest : public BootTest {
 protected:
  MatchTablesTest() {
    LoadAll<data::CharacterClass, data::CharacterMonster, data::ClassEquipment, data::Effect,
            data::Equipment, data::GameConfig, data::Item, data::ItemEffect, data::LevelUp,
            data::MonsterReward, data::Reward, data::RewardItemGroup, data::ShareGamePoint,
            data::Skill, data::SkillEffect, data::SkillLevel, data::SkillTree, data::WorldMap>();
  }

  template <class T>
  Shared<T> Row(int32_t id) const {
    return m_Database->GetMasterData<T>(id);
  }
  // Fails on an empty table, because a test that loops over no rows would pass without checking
  // anything.
  template <class T>
  std::vector<Shared<T>> Rows() const {
    std::vector<Shared<T>> rows;
    m_Database->ForEachRow<T>([&](const Shared<T>& row) { rows.push_back(row); });
    EXPECT_FALSE(rows.empty());
    return rows;
  }
  // Returns the weapons that a match offers.
  std::vector<Shared<data::Equipment>> Weapons() const {
    auto weapons = Rows<data::Equipment>();
    std::erase_if(weapons, [](const Shared<data::Equipment>& row) {
      return row->SubType != net::EquipmentSubType::Weapon;
    });
    return weapons;
  }
  // Returns the skills in the trees of a club. A player can learn no others.
  std::set<int32_t> TaughtIn(int32_t department) const {
    // Follows each node to its skill and takes the number of the skill's JobClass as the id of a
    // CharacterClass. If a node names skill 30, whose JobClass is 5, and class 5 is in department
    // 2, then TaughtIn(2) contains 30.
    std::set<int32_t> skills;
    for (const auto& node : Rows<data::SkillTree>()) {
      const int32_t jobClass = int32_t(Row<data::Skill>(node->SkillId)->JobClass);
      if (Row<data::CharacterClass>(jobClass)->DepartmentId == department)
        skills.insert(node->SkillId);
    }
    return skills;
  }

 private:
  template <class... T>
  void LoadAll() {
    // Both variables are static, so the tables are published and the versions parsed once, while
    // the loading below is repeated for each test.
    static const std::map<std::string, std::string> files =
        peer::PublishMasterData("content/MasterData");
    static const auto versions = nlohmann::json::parse(files.at("version.json"));
    // If the version of Item is "7", its rows are in "7/en/Item.json". A table that was not
    // published makes at() throw.
    const auto text = [](std::string_view table) {
      const std::string version = versions.at(std::string(table));
      return files.at(engine::Format("{0}/en/{1}.json", version, table));
    };
    (Load<T>(text(engine::Class::Of<T>()->ShortName())), ...);
  }

  // A base class is built before the members, so the constructor of BootTest has finished when the
  // system is looked up here.
  engine::Ref<data::DatabaseSystem> m_Database =
      framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
};

TEST_F(MatchTablesTest, EveryWeaponGivesAClassThatCanFight) {
  std::map<int32_t, int32_t> classByWeapon;
  for (const auto& pair : Rows<data::ClassEquipment>()) {
    classByWeapon.emplace(pair->EquipmentId, pair->CharacterClassId);
  }
  const std::size_t levels = Rows<data::LevelUp>().size();
  for (const Shared<data::Equipment>& weapon : Weapons()) {
    SCOPED_TRACE(engine::Format("weapon {0}, {1}", weapon->Id, weapon->Name));
    ASSERT_EQ(weapon->Type, net::EquipmentType::Equipment);
    // For a weapon with several pairs, emplace has kept the first. A weapon without a pair reads
    // as class 0 here.
    EXPECT_EQ(classByWeapon[weapon->Id], weapon->CharacterClassId) << "in ClassEquipment";
    const Shared<data::CharacterClass> itsClass =
        Row<data::CharacterClass>(weapon->CharacterClassId);
    EXPECT_GT(itsClass->MaxInventorySlot, 0);
    // Subclasses count from 1 and the list from 0, so subclass 2 is at index 1. The assertion
    // stops the test before an index beyond the end.
    ASSERT_LE(weapon->SubClass, itsClass->CharacterSubclassList.Count());
    EXPECT_EQ(itsClass->CharacterSubclassList[weapon->SubClass - 1]->SubClassNumber,
              weapon->SubClass);

    ASSERT_EQ(weapon->EquipmentLevels.Count(), levels) << "one for each level within a match";
    for (int i = 0; i < weapon->EquipmentLevels.Count(); ++i) {
      const data::EquipmentLevel& level = *weapon->EquipmentLevels[i];
      // The fight test relies on this order when it takes level 5 from index 4.
      EXPECT_EQ(level.Level, i + 1);
      // The smallest of the three is above zero only if all of them are.
      EXPECT_GT(std::min({float(level.Hp), level.MoveSpeed, level.AttackSpeed}), 0);
    }

    const std::set<int32_t> taught = TaughtIn(itsClass->DepartmentId);
    std::map<int32_t, int> stepsByButton;
    for (const Shared<data::Skill>& skill : weapon->Skills) {
      SCOPED_TRACE(skill->Name);
      EXPECT_TRUE(taught.contains(skill->Id)) << "is in no tree of the club";
      for (int i = 0; i < skill->SkillLevelList.Count(); ++i) {
        EXPECT_EQ(skill->SkillLevelList[i]->Level, i + 1);
      }
      EXPECT_EQ(skill->IsNormalAttack, skill->Sequence == 1);
      for (const Shared<data::SkillLevel>& level : skill->SkillLevelList) {
        EXPECT_FALSE(skill->IsNormalAttack && level->Charge > 1)
            << "taking the weapon off and on would refill its magazine";
        EXPECT_TRUE(level->AreaAngle > 0 || skill->AreaType != data::AreaType::Single ||
                    skill->TargetType == data::TargetType::Self)
            << "finds nobody when the button is pulled";
      }
      if (skill->Type != data::SkillType::Active) {
        EXPECT_GT(skill->Sequence, 99) << "takes a button without filling it";
        continue;
      }
      EXPECT_LE(skill->Sequence, SkillButtons);
      // Skills that share a button are the steps of a combo and have to be listed in order: the
      // first one on button 2 has step 1, the next one step 2. A gap or a swapped pair fails.
      EXPECT_EQ(skill->ComboSequence, ++stepsByButton[skill->Sequence]);
      EXPECT_NE(skill->ActivateType, data::ButtonActivationType::None);
      EXPECT_FALSE(skill->ActivateType == data::ButtonActivationType::Charge &&
                   skill->ComboSequence > 1)
          << "could be reached without charging";
    }
    // There is one entry for each button in use, so a button without an active skill makes the
    // count too small.
    EXPECT_EQ(stepsByButton.size(), SkillButtons);
  }
}

// Uses only the damage formula, and assumes that every skill hits and is used as soon as possible.
TEST_F(MatchTablesTest, AFightBetweenEqualPlayersTakesAReasonableTime) {
  const auto secondsToWin = [](const data::Equipment& weapon, const data::Equipment& other,
                               int level) {
    // Skills stop at level 5 while weapons go on, so a fight at level 10 uses the weapon's numbers
    // for 10 and the skill's for 5.
    const auto skillLevel = std::min(level, 5);
    const data::EquipmentLevel& own = *weapon.EquipmentLevels[level - 1];
    const data::EquipmentLevel& target = *other.EquipmentLevels[level - 1];
    float damagePerSecond = 0;
    for (const Shared<data::Skill>& skill : weapon.Skills) {
      const data::SkillLevel& use = *skill->GetSkillLevelData(skillLevel);
      if (skill->Type != data::SkillType::Active || !IsForEnemies(skill->TargetType)) continue;
      const float physical = use.PhysicalAttackMultiplier * own.PhysicalAttack;
      const float magic = use.MagicAttackMultiplier * own.MagicAttack;
      // A defence of 150 halves the damage. A physical value of 100 against a defence of 50 does
      // 100 * 150 / 200 = 75, and with a cooldown of 5 it adds 15 to the damage per second.
      damagePerSecond += (physical * 150 / (150 + target.PhysicalDefence) +
                          magic * 150 / (150 + target.MagicDefence)) /
                         use.CooldownTime;
    }
    return target.Hp / damagePerSecond;
  };
  for (int level : {1, 5, 10}) {
    for (const Shared<data::Equipment>& weapon : Weapons()) {
      // Covers both directions of each pair, and a weapon against itself.
      for (const Shared<data::Equipment>& other : Weapons()) {
        const float seconds = secondsToWin(*weapon, *other, level);
        // A weapon that does no damage gives an infinite time, which fails the upper limit.
        EXPECT_TRUE(seconds > 6 && seconds < 27)
            << weapon->Name << " needs " << seconds << " s to beat " << other->Name << " at level "
            << level;
      }
    }
  }
}

TEST_F(MatchTablesTest, EffectsHappenAndEnd) {
  const auto check = [this](const data::SkillEffect& effect, const char* table) {
    SCOPED_TRACE(engine::Format("{0} {1}", table, effect.Id));
    // This chance is a fraction above 0 and up to 1, unlike the percentage in a MonsterSkill.
    EXPECT_GT(effect.Chance, 0);
    EXPECT_LE(effect.Chance, 1);
    EXPECT_NE(effect.RefreshTime, 0) << "starts anew in every frame; -1 stands for once";
    EXPECT_LE(effect.Id, UINT16_MAX) << "does not fit into a message";
    EXPECT_NE(int(effect.Target), 0);
    if (Row<data::Effect>(effect.EffectId)->Key == data::EffectKey::HP &&
        effect.Target != data::TargetType::All) {
      // A negative value hurts, so -50 fits enemies and 50 fits the others. Effects on All are
      // exempt, as they reach both sides.
      EXPECT_EQ(effect.EffectValue < 0, IsForEnemies(effect.Target)) << "heals or hurts the wrong";
    }
  };
  for (const auto& effect : Rows<data::SkillEffect>()) check(*effect, "SkillEffect");
  for (const auto& effect : Rows<data::ItemEffect>()) check(*effect, "ItemEffect");
}

TEST_F(MatchTablesTest, LevelsFollowEachOther) {
  int32_t next = 1, experience = 0, forKill = 0;
  for (const auto& row : Rows<data::LevelUp>()) {
    EXPECT_EQ(row->Id, next);
    EXPECT_EQ(row->Level, next);
    EXPECT_GT(row->ExpDif, 0);
    // The first level needs no experience, so its ExpDif is not added. With differences of 100,
    // 150 and 200, Exp has to be 0, 150 and 350.
    if (next > 1) experience += row->ExpDif;
    EXPECT_EQ(row->Exp, experience);
    EXPECT_GT(row->KillRewardExp, forKill);
    forKill = row->KillRewardExp;
    ++next;
  }
  std::set<int32_t> parties;
  for (const auto& share : Rows<data::ShareGamePoint>()) {
    parties.insert(share->Participant);
    // Each index below the number of participants needs a share, so a row with 0 participants
    // needs none.
    for (int i = 0; i < share->Participant; ++i) EXPECT_GT(share->GetShare(i), 0);
  }
  EXPECT_THAT(parties, testing::ElementsAre(0, 1, 2, 3, 4));
}

TEST_F(MatchTablesTest, EveryBoxHasSomethingInEachSlot) {
  constexpr int32_t DroppedBag = 38;  // the bag with the belongings of a defeated player
  const auto& distribution = data::VornItemDistributionManager::I();
  for (const auto& reward : Rows<data::Reward>()) {
    if (reward->Id == DroppedBag) continue;
    SCOPED_TRACE(engine::Format("reward {0}, {1}", reward->Id, reward->Name));
    if (reward->RewardItemGroups.IsNoneOrEmpty()) {
      EXPECT_TRUE(distribution.RandomRewardDetail(reward->RewardDetails));
      continue;
    }
    for (float matchTime : {0.0F, 600.0F}) {
      // The draw is random, so it is repeated. A result with a chance of 5% stays unseen through
      // 200 draws in fewer than one of 10,000 runs.
      for (int i = 0; i < 200; ++i) {
        const auto loot = distribution.RandomItemRewardId(reward->Id, matchTime);
        ASSERT_TRUE(loot) << "needs at least two groups";
        for (const data::ItemDistributeSpecific& piece : loot) {
          ASSERT_NE(piece.Id, 0) << "nothing fits a group of " << engine::EnumText(piece.Type);
          ASSERT_GT(piece.Quantity, 0);
        }
      }
    }
  }
}

TEST_F(MatchTablesTest, MonstersFightBackAndPay) {
  std::set<int32_t> paying;
  for (const auto& drop : Rows<data::MonsterReward>()) {
    EXPECT_TRUE(drop->Chance > 0 && drop->Chance <= 1) << drop->Id;
    paying.insert(drop->MonsterId);
  }
  for (const auto& monster : Rows<data::CharacterMonster>()) {
    SCOPED_TRACE(monster->Name);
    EXPECT_GT(monster->Hp, 0);
    // A monster has to notice a target at least as far away as it can attack.
    EXPECT_GE(monster->SightRange, monster->AttackRange);
    bool hasNormalAttack = false;
    for (const Shared<data::MonsterState>& state : monster->MonsterStates) {
      for (const Shared<data::MonsterSkill>& use : state->MonsterSkills) {
        EXPECT_GT(use->Chance, 1) << "is a percentage";
        EXPECT_GT(use->Delay, 0);
        const auto level = Row<data::SkillLevel>(use->SkillLevelId);
        EXPECT_GE(level->AreaDistance, monster->AttackRange) << "stops out of reach of its target";
        hasNormalAttack |= Row<data::Skill>(level->SkillId)->IsNormalAttack;
      }
    }
    // Wards need hit points and fitting ranges, but no normal attack, experience or reward.
    if (monster->Type == data::CharacterMonsterType::Ward) continue;
    EXPECT_TRUE(hasNormalAttack) << "the provoked may use nothing else";
    EXPECT_GT(monster->Exp, 0);
    EXPECT_TRUE(paying.contains(monster->Id));
  }
}

TEST_F(MatchTablesTest, AnAnnouncedMonsterComesAloneAndOnceBeforeTheZoneShrinks) {
  for (const auto& map : Rows<data::WorldMap>()) {
    // A start countdown of 60 and a first duration of 120 give 180, so a monster that comes at 170
    // is in time and one that comes at 180 is not.
    const float shrinksAt = data::GameConfigModel::I().SafeZoneStartCountdown +
                            float(map->SafeZones[0]->CountdownDuration);
    for (const Shared<data::SpawnPoint>& point : map->SpawnPoints) {
      if (!point->IsAlert || point->ObjectType != framework::ObjectType::Monster) continue;
      EXPECT_EQ(point->SpawnAmount, 1) << point->Id;
      EXPECT_EQ(point->RespawnTime, 0) << point->Id;
      EXPECT_LT(point->ElapseTime, shrinksAt) << point->Id;
      EXPECT_EQ(point->RefId, 0) << point->Id << " depends on the amount and time of another row";
    }
  }
}

}  // namespace
}  // namespace boot

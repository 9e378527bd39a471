#include "Describe.h"

#include "Tables.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ProgressionTables.h"
#include "data/tables/SkillTables.h"
#include "net/protocol/appearance/ClassType.h"

namespace peer {
namespace {

using net::List;
using net::New;
using net::Shared;

constexpr int32_t FeatureCount = 21;  // all buttons of the hall are open from the start
constexpr int32_t InventoryFeature = 102;
constexpr int32_t FreshmanUniform = 2355;
constexpr int32_t UniformColor = 5;
constexpr int16_t Capacity = 100;

Shared<net::Currency> Balance(net::ZarnCurrency id, int32_t amount) {
  const auto currency = New<net::Currency>();
  currency->CurrencyId = id;
  currency->Amount = amount;
  return currency;
}

Shared<net::UserAppearance> LookOf(const Profile& profile) {
  const auto look = New<net::ClassAppearance>();
  look->ClassId = uint8_t(net::ClassType::Freshman);
  look->HairStyleId = profile.HairStyleId;
  look->HairColorId = profile.HairColorId;
  look->UniformId = FreshmanUniform;
  look->UniformColorId = UniformColor;
  const auto appearance = New<net::UserAppearance>();
  appearance->LoadoutClassId = look->ClassId;
  appearance->UserLoadouts = {look};
  appearance->UserLoadoutDict = {{look->ClassId, look}};
  return appearance;
}

Shared<net::UserInventory> InventoryOf(const Profile& profile, const char* type,
                                       const char* objectType) {
  const auto inventory = New<net::UserInventory>();
  inventory->InventoryType = type;
  inventory->Capacity = Capacity;
  for (const Profile::Item& owned : profile.Items) {
    if (owned.ObjectType != objectType) continue;
    const auto item = New<net::UserItem>();
    item->Id = owned.Id;
    item->ItemId = owned.ItemId;
    item->ObjectType = owned.ObjectType;
    item->Amount = owned.Amount;
    inventory->BackpackItemList.Add(item);
  }
  return inventory;
}

// There is no classroom yet, so everybody has learned every class's skills to their last level.
List<Shared<net::UserSkill>> LearnedSkills() {
  std::map<int32_t, Shared<net::UserSkill>> byDepartment;
  const auto all = List<Shared<net::UserSkill>>::New();
  for (const auto& skill : RowsOf<data::Skill>()) {
    const auto jobClass = FindRow<data::CharacterClass>(int32_t(skill->JobClass));
    if (!jobClass) continue;
    Shared<net::UserSkill>& tree = byDepartment[jobClass->DepartmentId];
    if (!tree) {
      tree = New<net::UserSkill>();
      tree->DepartmentId = uint8_t(jobClass->DepartmentId);
      tree->ClassSkillList = List<Shared<net::ClassSkill>>::New();
      all.Add(tree);
    }
    const auto learned = New<net::ClassSkill>();
    learned->ClassId = uint8_t(jobClass->Id);
    learned->SkillId = skill->Id;
    learned->Level = skill->SkillLevelList.Count();
    tree->ClassSkillList.Add(learned);
  }
  return all;
}

}  // namespace

Shared<net::UserData> DescribeProfile(const Profile& profile) {
  const auto user = New<net::UserData>();
  user->UserId = profile.UserId;
  user->Uid = profile.Uid();
  user->UserName = profile.Name;
  user->Gender = uint8_t(profile.Gender);
  user->Level = profile.Level;
  user->Exp = profile.Exp;
  user->BehaviorRating = uint8_t(profile.BehaviorRating);
  user->Appearance = LookOf(profile);
  user->Currencies = {Balance(net::ZarnCurrency::Coin, profile.Coins),
                      Balance(net::ZarnCurrency::Crystal, profile.Crystals),
                      Balance(net::ZarnCurrency::Ticket, profile.Tickets)};
  user->UserSkillList = LearnedSkills();
  user->UnlockedSlot = New<net::AccountUnlocked>();
  for (int32_t id = 1; id <= FeatureCount; ++id) user->UnlockedSlot->Features.Add(id);
  user->UnlockedSlot->Features.Add(InventoryFeature);
  user->UserScore = profile.Results.Describe();
  user->UserScore->MatchCount = profile.MatchCount;
  user->UserScore->RankMatchCount = profile.RankMatchCount;
  user->UserScore->MMR = profile.Mmr;
  user->UserScore->Tier = TierOf(profile);
  return user;
}

List<Shared<net::UserInventory>> DescribeInventories(const Profile& profile) {
  return {InventoryOf(profile, "LootBox", "Reward"), InventoryOf(profile, "Material", "Item")};
}

int32_t TierOf(const Profile& profile) {
  int32_t tier = 0;
  // Groups stand before their sub-tiers, and all in rising order.
  for (const auto& row : RowsOf<data::RankTier>()) {
    if (row->MinPoint <= profile.Mmr) tier = std::max(tier, row->Tier);
  }
  return tier;
}

}  // namespace peer

/*
 * Turns a stored Profile and the game's data tables into the records that the protocol sends.
 * DescribeProfile builds the complete account and calls the smaller functions for looks, balances
 * and boosters, which other parts of the lobby can also call alone. Nothing here changes the
 * profile, so each answer shows its state at the moment of the call. Callers that charge or give
 * something therefore have to describe afterwards.
 */
#include "Describe.h"

#include "../Clock.h"
#include "Belongings.h"
#include "Skills.h"
#include "Tables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/ProgressionTables.h"

namespace peer {
namespace {

using net::List;
using net::New;
using net::Shared;

constexpr int32_t FeatureCount = 21;  // unlocks all buttons of the hall
constexpr int32_t InventoryFeature = 102;

Shared<net::Currency> Balance(net::ZarnCurrency id, int32_t amount) {
  const auto currency = New<net::Currency>();
  currency->CurrencyId = id;
  currency->Amount = amount;
  return currency;
}

// Returns the member of an appearance that shows the item. None if the item is not visible.
int32_t net::ClassAppearance::*ShownAs(const data::Equipment& row) {
  // Skins and fashion share the sub-types of head and body. A skin there is the hair or the
  // uniform, anything else is the headgear or the clothes on top. The other sub-types have one
  // member each, whatever the type.
  const bool isSkin = row.Type == net::EquipmentType::Skin;
  switch (row.SubType) {
    case net::EquipmentSubType::UpperHead:
      return isSkin ? &net::ClassAppearance::HairStyleId : &net::ClassAppearance::HeadTopId;
    case net::EquipmentSubType::UpperBody:
      return isSkin ? &net::ClassAppearance::UniformId : &net::ClassAppearance::BodyId;
    case net::EquipmentSubType::MiddleHead:
      return &net::ClassAppearance::HeadMidId;
    case net::EquipmentSubType::LowerHead:
      return &net::ClassAppearance::HeadLowId;
    case net::EquipmentSubType::Back:
      return &net::ClassAppearance::UpperBackId;
    case net::EquipmentSubType::Tail:
      return &net::ClassAppearance::LowerBackId;
    default:
      return nullptr;
  }
}

// Puts one owned item into the look. Items without an equipment row are ignored, and so are those
// for which ShownAs finds no member.
void Show(net::ClassAppearance& look, const Profile::Item& thing) {
  const auto row = FindRow<data::Equipment>(thing.ItemId);
  if (!row) return;
  // Cards are listed by the id of the owned piece, while the visible members below take the id of
  // the table row.
  if (row->Type == net::EquipmentType::Card) return look.CardIds.Add(thing.Id);
  const auto shown = ShownAs(*row);
  if (shown != nullptr) look.*shown = thing.ItemId;
  // Only hair and uniform carry a colour. Comparing the member pointers avoids a second check of
  // type and sub-type.
  if (shown == &net::ClassAppearance::HairStyleId) look.HairColorId = thing.ColorId;
  if (shown == &net::ClassAppearance::UniformId) look.UniformColorId = thing.ColorId;
}

List<Shared<net::BoosterData>> RunningBoosters(const Profile& profile) {
  const auto running = List<Shared<net::BoosterData>>::New();
  for (const Profile::Booster& booster : profile.Boosters) {
    // For boosters that last for days, Remaining is the moment at which they end, and one that
    // ends right now is already over. Boosters with another duration type are not compared with
    // the clock and stay in the list.
    const bool isOver = booster.DurationType == int32_t(net::DurationType::Day) &&
                        booster.Remaining <= Clock::Now();
    if (!isOver) running.Add(DescribeBooster(booster));
  }
  return running;
}

// Takes the highest value among the reached benefits, not their sum, so the table has to hold
// totals. With 2 slots at level 5 and 3 at level 10, level 7 gives 2 and level 10 gives 3. The
// result is 0 before the first such benefit.
int32_t CardSlotsAt(int32_t level) {
  int32_t slots = 0;
  for (const auto& benefit : RowsOf<data::ProgressionBenefit>()) {
    const auto step = FindRow<data::AccountProgression>(benefit->AccountProgrssionId);
    // A benefit without a progression row counts as not reached.
    const bool isReached = step && step->Level <= level;
    if (isReached && benefit->UnlockObject == data::ProgressionBenefitObject::CardSlot) {
      slots = std::max(slots, benefit->UnlockObjectValue);
    }
  }
  return slots;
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
  user->IsVip = profile.IsVip();
  user->Appearance = DescribeLook(profile);
  user->Currencies = DescribeBalances(profile);
  user->UserSkillList = DescribeSkills(profile);
  user->UserBoosterList = RunningBoosters(profile);
  user->UnlockedSlot = New<net::AccountUnlocked>();
  user->UnlockedSlot->CardSlot = CardSlotsAt(profile.Level);
  // Adds the ids 1 to 21, both included. InventoryFeature lies outside this range and is added
  // separately.
  for (int32_t id = 1; id <= FeatureCount; ++id) user->UnlockedSlot->Features.Add(id);
  user->UnlockedSlot->Features.Add(InventoryFeature);
  // Describe supplies the record that the next four lines complete, so this assignment has to stay
  // in front of them.
  user->UserScore = profile.Results.Describe();
  user->UserScore->MatchCount = profile.MatchCount;
  user->UserScore->RankMatchCount = profile.RankMatchCount;
  user->UserScore->MMR = profile.Mmr;
  user->UserScore->Tier = TierOf(profile);
  return user;
}

Shared<net::BoosterData> DescribeBooster(const Profile::Booster& booster) {
  const auto record = New<net::BoosterData>();
  record->BoosterType = uint8_t(booster.Type);
  record->DurationType = uint8_t(booster.DurationType);
  record->BonusValue = booster.BonusValue;
  record->RemainingTime = booster.Remaining;
  return record;
}

// Goes through all items and keeps those that InventoryOf assigns to the given type. An inventory
// without items is still returned, with its capacity and an empty list.
Shared<net::UserInventory> DescribeInventory(const Profile& profile, net::InventoryType type) {
  const auto inventory = New<net::UserInventory>();
  inventory->InventoryType = engine::EnumText(type);
  inventory->Capacity = InventoryCapacity;
  for (const Profile::Item& owned : profile.Items) {
    if (InventoryOf(profile, owned) == type) inventory->BackpackItemList.Add(DescribeGoods(owned));
  }
  return inventory;
}

// Returns one record for each type listed here, in this order, even if it is empty. A new
// inventory type has to be added to this list to be sent.
List<Shared<net::UserInventory>> DescribeInventories(const Profile& profile) {
  using net::InventoryType;
  const auto inventories = List<Shared<net::UserInventory>>::New();
  for (const InventoryType type :
       {InventoryType::Fashion, InventoryType::Equipment, InventoryType::Appearance,
        InventoryType::Card, InventoryType::LootBox, InventoryType::Material,
        InventoryType::Utility}) {
    inventories.Add(DescribeInventory(profile, type));
  }
  return inventories;
}

Shared<net::UserAppearance> DescribeLook(const Profile& profile) {
  const auto appearance = New<net::UserAppearance>();
  appearance->LoadoutClassId = uint8_t(profile.ClassId);
  appearance->UserLoadouts.Clear();
  appearance->UserLoadoutDict.Clear();
  for (const Profile::Loadout& loadout : profile.Loadouts) {
    const auto look = New<net::ClassAppearance>();
    look->ClassId = uint8_t(loadout.ClassId);
    look->CardIds = List<int32_t>::New();
    // The order matters where a skin and a piece of fashion map to the same member, such as
    // HeadMidId: the fashion comes later and replaces the skin. Within one group, the order of
    // profile.Items decides, not that of the ids.
    for (const auto& uids : {loadout.SkinUids, loadout.FashionUids, loadout.CardUids}) {
      for (const Profile::Item& owned : profile.Items) {
        if (std::ranges::count(uids, owned.Id) > 0) Show(*look, owned);
      }
    }
    // The list and the dictionary refer to the same look, so a change through one shows in the
    // other.
    appearance->UserLoadouts.Add(look);
    appearance->UserLoadoutDict.Add(look->ClassId, look);
  }
  return appearance;
}

// Passes on the ids of the worn pieces as they are stored. DescribeLook resolves them to items
// instead, and thereby drops ids that the account no longer owns.
List<Shared<net::UserLoadout>> DescribeLoadouts(const Profile& profile) {
  const auto loadouts = List<Shared<net::UserLoadout>>::New();
  for (const Profile::Loadout& loadout : profile.Loadouts) {
    const auto record = New<net::UserLoadout>();
    record->ClassId = uint8_t(loadout.ClassId);
    record->SkinUids = List<int32_t>(loadout.SkinUids);
    record->FashionUids = List<int32_t>(loadout.FashionUids);
    record->CardUids = List<int32_t>(loadout.CardUids);
    loadouts.Add(record);
  }
  return loadouts;
}

// Each of the three currencies is listed even if its amount is 0.
List<Shared<net::Currency>> DescribeBalances(const Profile& profile) {
  return {Balance(net::ZarnCurrency::Coin, profile.Coins),
          Balance(net::ZarnCurrency::Crystal, profile.Crystals),
          Balance(net::ZarnCurrency::Ticket, profile.Tickets)};
}

int32_t TierOf(const Profile& profile) {
  int32_t tier = 0;
  // The game expects each group in front of its sub-tiers, all in ascending order.
  for (const auto& row : RowsOf<data::RankTier>()) {
    // The highest tier whose threshold is reached wins, so the result does not depend on the order
    // of the rows. With tier 1 from 0 points and tier 2 from 100, a rating of 100 gives 2. A
    // rating below all thresholds gives 0.
    if (row->MinPoint <= profile.Mmr) tier = std::max(tier, row->Tier);
  }
  return tier;
}

}  // namespace peer

/*
 * Moves goods into and out of a player's profile. Give checks the goods, sorts them by family and
 * then raises a balance, extends VIP time, unpacks contents or stores items, which go by mail when
 * their inventory is full. Packages and boxes that open at once call Give again for their
 * contents. Take and CountOf use the same test for which items count, so the amount that is
 * checked is the amount that can be removed. Stored items are found by the ids handed out from
 * LastItemId, and an item whose amount falls to zero leaves the profile.
 */
#include "Belongings.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "../Clock.h"
#include "../GameServer.h"
#include "Mailbox.h"
#include "Progress.h"
#include "Tables.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Application.h"
#include "engine/math/Random.h"

namespace peer {
namespace {

using net::InventoryType;
using net::ZarnCurrency;
using Item = Profile::Item;

constexpr uint8_t NewStatus = 1;

// The ways in which goods are handled. Several kind names share one family, and a Look becomes
// Equipment before it is stored.
enum class Family { Money, Item, Equipment, Box, Look, Package, AccountExp, PassExp };

// Throws for a kind that is not in the map, so a new kind of goods needs an entry here before
// Give, Take or CheckGoods accept it.
Family FamilyOf(const std::string& kind) {
  static const std::map<std::string, Family> families = {
      {"Currency", Family::Money},
      {"VirtualCurrency", Family::Money},
      {"Item", Family::Item},
      {"Material", Family::Item},
      {"Equipment", Family::Equipment},
      {"Card", Family::Equipment},
      {"Fashion", Family::Equipment},
      {"Weapon", Family::Equipment},
      {"Reward", Family::Box},
      {"LootBox", Family::Box},
      {"ObjectColor", Family::Look},
      {"Package", Family::Package},
      {"AccountEXP", Family::AccountExp},
      {"SchoolPassEXP", Family::PassExp},
  };
  const auto found = families.find(kind);
  if (found == families.end()) throw std::invalid_argument("there are no goods of kind " + kind);
  return found->second;
}

// Never returns null, so callers may dereference the row at once. An unknown id ends in an
// exception that names the goods.
template <class Row>
engine::Shared<Row> RowOf(const Item& goods) {
  const auto row = FindRow<Row>(goods.ItemId);
  if (row) return row;
  throw std::invalid_argument("there is no " + goods.ObjectType + " " +
                              std::to_string(goods.ItemId));
}

// Converts goods to the form in which an account stores them: a row of Item, Equipment or Reward.
Item AsThing(Item goods) {
  const Family family = FamilyOf(goods.ObjectType);
  if (family == Family::Look) {
    // A look has its own id in the table. It is replaced by the id of the equipment it colours, so
    // that looks and plain equipment compare as the same item.
    const auto look = RowOf<data::ObjectColor>(goods);
    goods.ItemId = look->ObjectId;
    goods.ColorId = look->ColorId;
  }
  if (family == Family::Look || family == Family::Equipment) goods.ObjectType = "Equipment";
  if (family == Family::Item) goods.ObjectType = "Item";
  if (family == Family::Box) goods.ObjectType = "Reward";
  return goods;
}

// Returns a pointer to the member instead of a value, so the same lookup serves for reading,
// raising and lowering a balance.
int32_t Profile::*BalanceOf(int32_t currency) {
  switch (ZarnCurrency(currency)) {
    case ZarnCurrency::Coin:
      return &Profile::Coins;
    case ZarnCurrency::Crystal:
      return &Profile::Crystals;
    case ZarnCurrency::Ticket:
      return &Profile::Tickets;
    default:
      throw std::invalid_argument("accounts hold no currency " + std::to_string(currency));
  }
}

// Adds in 64 bits and stops at the largest int32_t, so a full balance or stack stays at its
// maximum instead of wrapping to a negative number.
void Raise(int32_t& total, int32_t gain) {
  total = int32_t(std::min<int64_t>(int64_t(total) + gain, std::numeric_limits<int32_t>::max()));
}

// The default colour of a hair style or uniform.
int32_t FirstColorOf(int32_t equipmentId) {
  for (const auto& look : RowsOf<data::ObjectColor>()) {
    if (look->ObjectId == equipmentId) return look->ColorId;
  }
  return 0;
}

// Colour and expiry date are left out on purpose; callers that care about them compare them as
// well.
bool IsAlike(const Item& one, const Item& other) {
  return one.ItemId == other.ItemId && one.ObjectType == other.ObjectType;
}

// Returns how many places of its inventory an item fills.
int32_t PlacesOf(const Item& thing) {
  int32_t size = 1;
  if (thing.ObjectType == "Item") size = RowOf<data::Item>(thing)->MaxStack;
  if (thing.ObjectType == "Reward") size = RowOf<data::Reward>(thing)->MaxStack;
  // A stack size of zero or less in the table counts as one, which also prevents a division by
  // zero.
  size = std::max(1, size);
  // Rounds up: 250 pieces with a stack size of 99 fill 2 full places and 1 partly filled one, so
  // 3.
  return thing.Amount / size + (thing.Amount % size != 0);
}

// Expects in places only what would be added, since the loop adds what the profile already fills.
// Goods without an inventory and those in Appearance have no limit.
bool HasRoom(const Profile& profile, const Item& thing, int32_t places) {
  const auto inventory = InventoryOf(profile, thing);
  if (!inventory || inventory == InventoryType::Appearance) return true;
  for (const Item& owned : profile.Items) {
    if (InventoryOf(profile, owned) == inventory) places += PlacesOf(owned);
  }
  return places <= InventoryCapacity;
}

net::Shared<net::UserItem> DescribeGain(const Item& thing, int32_t gain) {
  const auto record = DescribeGoods(thing);
  record->ReceivedAmount = gain;
  record->Status = NewStatus;
  return record;
}

// The letter gets its copy of the goods before the amount is set to zero. The other order would
// send an empty gift.
net::Shared<net::UserItem> SendAfter(Profile& profile, Item goods) {
  Post(profile, {.Title = "MAIL_BAG_FULL_TITLE", .Message = "MAIL_BAG_FULL", .Gifts = {goods}});
  const int32_t gain = std::exchange(goods.Amount, 0);
  return DescribeGain(goods, gain);
}

net::Shared<net::UserItem> GiveStack(Profile& profile, const Item& goods) {
  auto stack =
      std::ranges::find_if(profile.Items, [&](const Item& each) { return IsAlike(each, goods); });
  // Works on a copy, so the owned stack stays as it was if the goods have to go by mail.
  Item total = stack != profile.Items.end() ? *stack : goods;
  // Only the growth in places counts against the capacity. With a stack size of 99, going from 90
  // to 110 pieces needs 2 - 1 = 1 more place, and going from 10 to 50 needs none.
  const int32_t placesBefore = stack != profile.Items.end() ? PlacesOf(total) : 0;
  if (stack != profile.Items.end()) Raise(total.Amount, goods.Amount);
  if (!HasRoom(profile, total, PlacesOf(total) - placesBefore)) return SendAfter(profile, goods);
  if (stack == profile.Items.end()) {
    total.Id = ++profile.LastItemId;
    stack = profile.Items.insert(stack, total);
  }
  *stack = total;
  return DescribeGain(total, goods.Amount);
}

// Finds an owned item that the new one would merge with. Hair styles and uniforms are owned only
// once, and renting an item again only extends the rental.
Item* FindSame(Profile& profile, const Item& goods) {
  // Other equipment without an expiry date never merges, so two equal cards become two items.
  const bool isSkin = RowOf<data::Equipment>(goods)->Type == net::EquipmentType::Skin;
  if (!isSkin && goods.ExpireDate == 0) return nullptr;
  const auto same = std::ranges::find_if(profile.Items, [&](const Item& owned) {
    // A rental merges only with a rental and a permanent item only with a permanent one; otherwise
    // a rental could change something that is owned for good.
    return IsAlike(owned, goods) && owned.ColorId == goods.ColorId &&
           (owned.ExpireDate == 0) == (goods.ExpireDate == 0);
  });
  return same == profile.Items.end() ? nullptr : &*same;
}

// Each piece becomes an item of its own with amount 1, unless FindSame returns one to merge with.
// A permanent skin that is already owned stays unchanged but still yields a record.
Gains GiveEquipment(Profile& profile, Item goods) {
  if (goods.ColorId == 0) goods.ColorId = FirstColorOf(goods.ItemId);
  const auto gains = Gains::New();
  for (int32_t left = std::exchange(goods.Amount, 1); left > 0; --left) {
    if (Item* same = FindSame(profile, goods)) {
      if (goods.ExpireDate != 0) {
        // Adds the time that the new rental would last from now. If it is now 1000, the new one
        // ends at 4600 and the owned one at 5000, the owned one then ends at 8600.
        Raise(same->ExpireDate, std::max(0, goods.ExpireDate - int32_t(Clock::Now())));
      }
      gains.Add(DescribeGain(*same, 1));
      continue;
    }
    if (!HasRoom(profile, goods, 1)) {
      // All remaining pieces go in one letter. Of 5 cards with room for 2, two are stored and the
      // letter holds 3.
      goods.Amount = left;
      gains.Add(SendAfter(profile, goods));
      break;
    }
    goods.Id = ++profile.LastItemId;
    profile.Items.push_back(goods);
    gains.Add(DescribeGain(goods, 1));
  }
  return gains;
}

// Gives the contents of several packs. Goods of the same kind are added up first.
template <class Contents>
Gains GiveContents(Profile& profile, int32_t packs, Contents contents) {
  std::vector<Item> all;
  for (int32_t i = 0; i < packs; ++i) {
    // Calls contents once for each pack, so every box gets its own draw.
    for (const Item& goods : contents()) {
      const auto known =
          std::ranges::find_if(all, [&](const Item& each) { return IsAlike(each, goods); });
      known == all.end() ? all.push_back(goods) : Raise(known->Amount, goods.Amount);
    }
  }
  // Giving the sums means that a stackable item gets one record, and at most one letter, however
  // many packs contained it.
  const auto gains = Gains::New();
  for (const Item& goods : all) {
    for (const auto& gain : Give(profile, goods)) gains.Add(gain);
  }
  return gains;
}

std::vector<Item> ContentsOf(const data::Package& package) {
  std::vector<Item> contents;
  for (const auto& detail : package.PackageDetails) {
    contents.push_back(Goods(detail->PackageObject, detail->PackageKeyValue, detail->Amount));
  }
  return contents;
}

void ExtendVip(Profile& profile, int64_t days) {
  constexpr int64_t SecondsOfADay = 24 * 3600;
  if (days < 1) return;
  // Time still left is kept: 30 days bought with 3 days remaining end 33 days from now. A VIP time
  // that is over starts again from now.
  const int64_t start = std::max<int64_t>(profile.VipUntil, Clock::Now());
  profile.VipUntil = int32_t(std::min<int64_t>(start + days * SecondsOfADay, INT32_MAX));
}

// A negative amount would turn Take into a gift and Give into a loss. Zero is allowed.
void CheckAmount(const Item& goods) {
  if (goods.Amount < 0) throw Refusal{Refusal::BadAmount};
}

// Items that are worn or rented cannot be taken away.
bool CanGo(const Profile& profile, const Item& thing) {
  return thing.ExpireDate == 0 && !IsWorn(profile, thing.Id);
}

}  // namespace

Gains Give(Profile& profile, const Item& goods) {
  // Runs before anything changes, so goods that no account can hold throw while the profile is
  // still untouched.
  CheckGoods(goods);
  CheckAmount(goods);
  if (goods.Amount == 0) return Gains::New();
  switch (FamilyOf(goods.ObjectType)) {
    case Family::Money:
      Raise(profile.*BalanceOf(goods.ItemId), goods.Amount);
      return {DescribeGain(Goods(ZarnCurrency(goods.ItemId), goods.Amount), goods.Amount)};
    case Family::AccountExp:
      GainExp(profile, goods.Amount);
      return Gains::New();
    case Family::PassExp:
      Raise(profile.PassExp, goods.Amount);
      return Gains::New();
    case Family::Package:
      // The duration counts for each package: 2 packages of 30 days give 60 days. A package
      // without VIP time leaves VipUntil alone.
      ExtendVip(profile, int64_t(goods.Amount) * RowOf<data::Package>(goods)->VipDuration);
      return GiveContents(profile, goods.Amount,
                          [&] { return ContentsOf(*RowOf<data::Package>(goods)); });
    case Family::Equipment:
    case Family::Look:
      return GiveEquipment(profile, AsThing(goods));
    case Family::Box:
      // Only a box that opens at once is unpacked here. Any other is stored as a stack like an
      // item.
      if (const auto box = RowOf<data::Reward>(goods); box->IsForceOpen) {
        return GiveContents(profile, goods.Amount, [&] { return Roll(*box); });
      }
      break;
    case Family::Item:
      break;
  }
  return {GiveStack(profile, AsThing(goods))};
}

void Take(Profile& profile, const Item& goods) {
  // Raised before the checks, so listeners also hear of calls that end in a Refusal.
  engine::Local<Takings>().OnTake(profile.UserId);
  CheckAmount(goods);
  // Must come before any change. As CountOf applies the same conditions as the loop below, left is
  // sure to reach zero there.
  if (CountOf(profile, goods) < goods.Amount) throw Refusal{Refusal::NotEnough};
  if (FamilyOf(goods.ObjectType) == Family::Money) {
    profile.*BalanceOf(goods.ItemId) -= goods.Amount;
    return;
  }
  const Item wanted = AsThing(goods);
  int32_t left = goods.Amount;
  for (Item& owned : profile.Items) {
    // Colour 0 in the request stands for any colour.
    const bool isColor = wanted.ColorId == 0 || wanted.ColorId == owned.ColorId;
    if (!IsAlike(owned, wanted) || !isColor || !CanGo(profile, owned)) continue;
    // One request may be spread over several items: 5 pieces from stacks of 3 and 4 take 3 and
    // then 2, which leaves 0 and 2.
    const int32_t taken = std::min(left, owned.Amount);
    owned.Amount -= taken;
    left -= taken;
  }
  // Erases after the loop, because removing items while it runs would invalidate its iterators.
  // Pointers from FindThing must not be used after this.
  std::erase_if(profile.Items, [](const Item& owned) { return owned.Amount == 0; });
}

Item TakeThing(Profile& profile, int32_t uid, int32_t amount) {
  engine::Local<Takings>().OnTake(profile.UserId);
  Item* thing = FindThing(profile, uid);
  const bool isThere = thing != nullptr && CanGo(profile, *thing) && thing->Amount >= amount;
  if (amount < 1) throw Refusal{Refusal::BadAmount};
  if (!isThere) throw Refusal{Refusal::NotEnough};
  // Copied before the erase, since thing may point to the item that is about to be removed. The
  // copy keeps id, colour and slot.
  Item taken = *thing;
  taken.Amount = amount;
  thing->Amount -= amount;
  std::erase_if(profile.Items, [](const Item& owned) { return owned.Amount == 0; });
  return taken;
}

int32_t CountOf(const Profile& profile, const Item& goods) {
  if (FamilyOf(goods.ObjectType) == Family::Money) return profile.*BalanceOf(goods.ItemId);
  const Item wanted = AsThing(goods);
  int32_t count = 0;
  for (const Item& owned : profile.Items) {
    const bool isColor = wanted.ColorId == 0 || wanted.ColorId == owned.ColorId;
    if (IsAlike(owned, wanted) && isColor && CanGo(profile, owned)) Raise(count, owned.Amount);
  }
  return count;
}

Item* FindThing(Profile& profile, int32_t uid) {
  // The pointer leads into the vector of items, so it holds only until items are added or removed.
  const auto found = std::ranges::find(profile.Items, uid, &Item::Id);
  return found == profile.Items.end() ? nullptr : &*found;
}

bool IsWorn(const Profile& profile, int32_t uid) {
  return std::ranges::any_of(profile.Loadouts, [uid](const Profile::Loadout& loadout) {
    return std::ranges::count(loadout.SkinUids, uid) +
               std::ranges::count(loadout.FashionUids, uid) +
               std::ranges::count(loadout.CardUids, uid) >
           0;
  });
}

// The profile matters only for cards and fashion: while worn they count towards the Equipment
// inventory and so free a place in their own.
std::optional<InventoryType> InventoryOf(const Profile& profile, const Item& thing) {
  if (thing.ObjectType == "Reward") {
    return FindRow<data::Reward>(thing.ItemId) ? std::optional(InventoryType::LootBox)
                                               : std::nullopt;
  }
  if (thing.ObjectType == "Item") {
    const auto row = FindRow<data::Item>(thing.ItemId);
    if (!row) return std::nullopt;
    if (row->Type == net::ItemType::GachaTicket) return InventoryType::LootBox;
    return row->Type == net::ItemType::Material ? InventoryType::Material : InventoryType::Utility;
  }
  const auto row = FindRow<data::Equipment>(thing.ItemId);
  // An unknown id is treated like the gear of matches and ends in no inventory.
  const auto type = row ? row->Type : net::EquipmentType::Equipment;
  if (type == net::EquipmentType::Skin) return InventoryType::Appearance;
  if (type != net::EquipmentType::Card && type != net::EquipmentType::Fashion) return std::nullopt;
  if (IsWorn(profile, thing.Id)) return InventoryType::Equipment;
  return type == net::EquipmentType::Card ? InventoryType::Card : InventoryType::Fashion;
}

std::vector<Item> Roll(const data::Reward& box) {
  std::vector<Item> contents;
  float chances = 0;
  const auto open = [&](const data::RewardDetail& detail) {
    contents.push_back(Goods(detail.RewardObject, detail.RewardKeyValue, detail.RewardAmount));
  };
  for (const auto& detail : box.RewardDetails) {
    detail->Chance >= 1 ? open(*detail) : void(chances += detail->Chance);
  }
  // If the chances add up to less than 1, the rest is the chance to get none of these. If they add
  // up to more, the range grows with them, so each keeps its share of the sum.
  float drawn = engine::Local<engine::Random>().NextFloat(0, std::max(1.0F, chances));
  for (const auto& detail : box.RewardDetails) {
    if (detail->Chance >= 1) continue;
    // Walks through the chances until the drawn number is used up. With chances 0.2 and 0.3, a
    // draw of 0.4 falls to 0.2 and then to -0.1, so the second is opened; a draw of 0.7 opens
    // neither.
    drawn -= detail->Chance;
    if (drawn < 0) return open(*detail), contents;
  }
  return contents;
}

void CheckGoods(const Item& goods) {
  switch (FamilyOf(goods.ObjectType)) {
    case Family::Money:
      // Called only for its exception; the same goes for RowOf in the next case.
      BalanceOf(goods.ItemId);
      break;
    case Family::Package:
      RowOf<data::Package>(goods);
      break;
    case Family::Box:
      // The contents of such a box go straight to the account, so each possible content must be
      // something an account can hold, even if it is rarely drawn.
      if (const auto box = RowOf<data::Reward>(goods); box->IsForceOpen) {
        for (const auto& detail : box->RewardDetails)
          CheckGoods(Goods(detail->RewardObject, detail->RewardKeyValue));
      }
      break;
    case Family::AccountExp:
    case Family::PassExp:
      break;
    default:
      // An empty profile is enough here, because wearing an item only changes which inventory it
      // is in, not whether it has one.
      if (InventoryOf({}, AsThing(goods))) break;
      throw std::invalid_argument("accounts hold no " + goods.ObjectType + " " +
                                  std::to_string(goods.ItemId));
  }
}

net::Shared<net::UserItem> DescribeGoods(const Item& goods) {
  const auto record = net::New<net::UserItem>();
  record->Id = goods.Id;
  record->ItemId = goods.ItemId;
  record->ObjectType = goods.ObjectType;
  record->SlotId = int16_t(goods.SlotId);
  // Treats the whole amount as received. DescribeGain then replaces this with the real gain when
  // the goods join a stack.
  record->Amount = record->ReceivedAmount = goods.Amount;
  record->ColorId = goods.ColorId;
  record->ExpireDate = goods.ExpireDate;
  return record;
}

}  // namespace peer

#pragma once

#include <optional>
#include <string>
#include <type_traits>

#include "Profile.h"
#include "engine/reflect/Enum.h"
#include "net/protocol/inventory/HallInventoryRecords.h"

namespace data {
struct Reward;
}

// What accounts own. Goods of every kind go through one Give and one Take.
namespace peer {

using Gains = net::List<net::Shared<net::UserItem>>;

constexpr int32_t InventoryCapacity = 100;  // of each inventory

// Any table's kind of goods will do, or its name:
//   Goods(detail->RewardObject, detail->RewardKeyValue, detail->RewardAmount)
template <class Kind>
Profile::Item Goods(Kind kind, int32_t itemId, int32_t amount = 1) {
  Profile::Item goods{.ItemId = itemId, .Amount = amount};
  if constexpr (std::is_enum_v<Kind>) {
    goods.ObjectType = engine::EnumText(kind);
  } else {
    goods.ObjectType = kind;
  }
  return goods;
}
inline Profile::Item Goods(net::ZarnCurrency currency, int32_t amount) {
  return Goods("Currency", int32_t(currency), amount);
}

// Puts goods into an account. What opens by itself brings its contents, a look is the hair style or
// uniform in that colour, an expiry date makes it a rental, and renting the same again prolongs the
// first rental. What no longer fits into its inventory goes into a letter.
//
// Returns the records that replies carry, one for each thing or balance. ReceivedAmount is always
// the gain. Amount is the new total of the thing, but of money it is the gain too, and of what has
// gone into a letter it is 0. Experience has no record.
Gains Give(Profile& profile, const Profile::Item& goods);
template <class Kind>
Gains Give(Profile& profile, Kind kind, int32_t itemId, int32_t amount = 1) {
  return Give(profile, Goods(kind, itemId, amount));
}
inline Gains Give(Profile& profile, net::ZarnCurrency currency, int32_t amount) {
  return Give(profile, Goods(currency, amount));
}

// Takes goods away, or throws a Refusal where there are not enough. What somebody wears or has
// rented does not count. A reply tells of it with the whole inventory, or the balances.
void Take(Profile& profile, const Profile::Item& goods);
template <class Kind>
void Take(Profile& profile, Kind kind, int32_t itemId, int32_t amount = 1) {
  Take(profile, Goods(kind, itemId, amount));
}
inline void Take(Profile& profile, net::ZarnCurrency currency, int32_t amount) {
  Take(profile, Goods(currency, amount));
}
// The same of one thing by its id. Returns what was taken, for a letter or another account.
Profile::Item TakeThing(Profile& profile, int32_t uid, int32_t amount = 1);

// What Take would find.
int32_t CountOf(const Profile& profile, const Profile::Item& goods);
// None where the account has no such thing.
Profile::Item* FindThing(Profile& profile, int32_t uid);
bool IsWorn(const Profile& profile, int32_t uid);
// None for what no inventory shows.
std::optional<net::InventoryType> InventoryOf(const Profile& profile, const Profile::Item& thing);

// What opening such a box brings this time: all that is certain, and one of the rest by its
// chances.
std::vector<Profile::Item> Roll(const data::Reward& box);

// Throws std::invalid_argument where the tables have no such goods.
void CheckGoods(const Profile::Item& goods);
// The record of goods that are not, or not now, put into an account.
net::Shared<net::UserItem> DescribeGoods(const Profile::Item& goods);

}  // namespace peer

#pragma once

#include <optional>
#include <string>
#include <type_traits>

#include "Profile.h"
#include "engine/core/Event.h"
#include "engine/reflect/Enum.h"
#include "net/protocol/inventory/HallInventoryRecords.h"

namespace data {
struct Reward;
}

// The functions that change what accounts own. All kinds of goods go through Give and Take.
namespace peer {

using Gains = net::List<net::Shared<net::UserItem>>;

constexpr int32_t InventoryCapacity = 100;  // of each inventory

// Describes goods. The kind is a value of any table's enumeration, or its name:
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

// Adds goods to an account. Some kinds are converted:
//   - a box that opens automatically adds its contents
//   - a look adds the hair style or uniform in its colour
//   - an item with an expiry date is a rental; renting it again extends the first rental
//   - what does not fit into the inventory is sent by mail
// Returns one record for each changed item or balance, for the reply. ReceivedAmount is the gain.
// Amount is the new total of the item. For money Amount is also the gain, and for goods that were
// sent by mail it is 0. Experience has no record.
Gains Give(Profile& profile, const Profile::Item& goods);
template <class Kind>
Gains Give(Profile& profile, Kind kind, int32_t itemId, int32_t amount = 1) {
  return Give(profile, Goods(kind, itemId, amount));
}
inline Gains Give(Profile& profile, net::ZarnCurrency currency, int32_t amount) {
  return Give(profile, Goods(currency, amount));
}

// Removes goods from an account. Throws a Refusal if there are not enough; items that are worn or
// rented do not count. In the reply, send the whole inventory or the balances.
void Take(Profile& profile, const Profile::Item& goods);
template <class Kind>
void Take(Profile& profile, Kind kind, int32_t itemId, int32_t amount = 1) {
  Take(profile, Goods(kind, itemId, amount));
}
inline void Take(Profile& profile, net::ZarnCurrency currency, int32_t amount) {
  Take(profile, Goods(currency, amount));
}
// Removes a single item by its id. Returns it, for a letter or another account.
Profile::Item TakeThing(Profile& profile, int32_t uid, int32_t amount = 1);

// Raised for each of these calls, with the account's user id.
struct Takings {
  engine::Event<int32_t> OnTake;
};

// Returns how much Take could remove.
int32_t CountOf(const Profile& profile, const Profile::Item& goods);
// None if the account does not own such an item.
Profile::Item* FindThing(Profile& profile, int32_t uid);
bool IsWorn(const Profile& profile, int32_t uid);
// None if the goods are in no inventory, like the gear of matches.
std::optional<net::InventoryType> InventoryOf(const Profile& profile, const Profile::Item& thing);

// Draws the contents of a box: everything that is certain, and one of the others by its
// probability.
std::vector<Profile::Item> Roll(const data::Reward& box);

// Throws std::invalid_argument if no account can hold the goods.
void CheckGoods(const Profile::Item& goods);
// Describes goods that are not in an account yet.
net::Shared<net::UserItem> DescribeGoods(const Profile::Item& goods);

}  // namespace peer

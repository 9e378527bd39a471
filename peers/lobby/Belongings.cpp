#include "Belongings.h"

#include "Tables.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/player/Currency.h"

namespace peer {
namespace {

void AddMoney(Profile& profile, net::ZarnCurrency currency, int32_t amount) {
  if (currency == net::ZarnCurrency::Coin) profile.Coins += amount;
  if (currency == net::ZarnCurrency::Crystal) profile.Crystals += amount;
  if (currency == net::ZarnCurrency::Ticket) profile.Tickets += amount;
}

void PayOut(Profile& profile, const data::Reward& reward, int32_t count) {
  for (const auto& detail : reward.RewardDetails) {
    if (detail->RewardObject != data::RewardObject::VirtualCurrency) continue;
    AddMoney(profile, net::ZarnCurrency(detail->RewardKeyValue), detail->RewardAmount * count);
  }
}

// A new and empty one where the account has none of that kind.
Profile::Item& StackOf(Profile& profile, const std::string& objectType, int32_t itemId) {
  int32_t lastId = 0;
  for (Profile::Item& owned : profile.Items) {
    if (owned.ItemId == itemId && owned.ObjectType == objectType) return owned;
    lastId = std::max(lastId, owned.Id);
  }
  profile.Items.push_back({lastId + 1, itemId, objectType, 0});
  return profile.Items.back();
}

}  // namespace

net::Shared<net::UserItem> Give(Profile& profile, const std::string& objectType, int32_t itemId,
                                int32_t amount) {
  const auto gain = DescribeGain(objectType, itemId, amount);
  const auto reward = objectType == "Reward" ? FindRow<data::Reward>(itemId) : nullptr;
  if (objectType == "Currency") {
    AddMoney(profile, net::ZarnCurrency(itemId), amount);
  } else if (reward && reward->IsForceOpen) {
    PayOut(profile, *reward, amount);
  } else {
    Profile::Item& stack = StackOf(profile, objectType, itemId);
    gain->Id = stack.Id;
    gain->Amount = stack.Amount += amount;
  }
  return gain;
}

net::Shared<net::UserItem> DescribeGain(const std::string& objectType, int32_t itemId,
                                        int32_t amount) {
  const auto gain = net::New<net::UserItem>();
  gain->ObjectType = objectType;
  gain->ItemId = itemId;
  gain->Amount = gain->ReceivedAmount = amount;
  return gain;
}

}  // namespace peer

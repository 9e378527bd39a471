/*
 * Declares the messages of the season pass. A client loads the pass with its levels, claims
 * rewards one at a time, or buys progress. The answers to a claim or a purchase carry the changed
 * levels and currencies, so the client can update what it holds from the answer.
 */
#pragma once

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/Currency.h"

namespace net {

// One level of the season pass.
struct UserSchoolPass : ZarnIUdpRakNetMessage {
  int32_t Level = 0;
  // Unlocking and claiming are separate flags, kept once for the free and once for the premium
  // reward of the level.
  bool FreeRewardIsUnlock = false;
  bool FreeRewardIsClaimed = false;
  bool PremiumRewardIsUnlock = false;
  bool PremiumRewardIsClaimed = false;
  FIELDS(Level, FreeRewardIsUnlock, FreeRewardIsClaimed, PremiumRewardIsUnlock,
         PremiumRewardIsClaimed)
};

// Has no members, so nothing in it names a player or a season.
struct GetSchoolPassRequest : ZarnIUdpRakNetMessage {
  FIELDS()
};

struct GetSchoolPassResponse : EmptyResponse {
  int32_t SeasonId = 0;
  bool IsOffSeason = false;
  int32_t SchoolPassLevel = 0;
  int32_t SchoolPassExp = 0;
  int32_t NextSeasonId = 0;
  List<Shared<UserSchoolPass>> UserSchoolPassList;
  // BASE adds the members of EmptyResponse to the description; without it they would be left out.
  FIELDS(BASE(EmptyResponse), SeasonId, IsOffSeason, SchoolPassLevel, SchoolPassExp, NextSeasonId,
         UserSchoolPassList)
};

// Claims the free or the premium reward of a level.
struct SchoolPassClaimRewardRequest : ZarnIUdpRakNetMessage {
  int32_t RewardLevel = 0;
  // Selects the premium reward if true and the free one if false, so claiming both takes two
  // requests.
  bool IsVIP = false;
  FIELDS(RewardLevel, IsVIP)
};

// Returns a single level, whereas the responses to purchases return a list of them.
struct SchoolPassClaimRewardResponse : EmptyResponse {
  Shared<UserSchoolPass> SchoolPass;
  Shared<UserInventory> Inventory;
  List<Shared<Currency>> CurrencyList;
  FIELDS(BASE(EmptyResponse), SchoolPass, Inventory, CurrencyList)
};

struct SchoolPassBuyRequest : ZarnIUdpRakNetMessage {
  uint8_t BuyType = 0;
  FIELDS(BuyType)
};

struct SchoolPassBuyResponse : EmptyResponse {
  int32_t Level = 0;
  int32_t Exp = 0;
  List<Shared<UserSchoolPass>> UserSchoolPassList;
  List<Shared<Currency>> CurrencyList;
  FIELDS(BASE(EmptyResponse), Level, Exp, UserSchoolPassList, CurrencyList)
};

struct SchoolPassBuyBoosterRequest : ZarnIUdpRakNetMessage {
  uint8_t BoosterId = 0;
  FIELDS(BoosterId)
};

// Has the same members as SchoolPassBuyResponse, so keep the two alike if both are handled in the
// same way.
struct SchoolPassBuyBoosterResponse : EmptyResponse {
  int32_t Level = 0;
  int32_t Exp = 0;
  List<Shared<UserSchoolPass>> UserSchoolPassList;
  List<Shared<Currency>> CurrencyList;
  FIELDS(BASE(EmptyResponse), Level, Exp, UserSchoolPassList, CurrencyList)
};

}  // namespace net

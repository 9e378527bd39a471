#pragma once

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/player/PlayerRecords.h"
#include "net/transport/Message.h"

namespace net {

// Ask for the pass state.
struct GetSchoolPassRequest : ZarnIUdpRakNetMessage {
  FIELDS()
};

// The season and the rewards of each level.
struct GetSchoolPassResponse : EmptyResponse {
  int32_t SeasonId = 0;
  bool IsOffSeason = false;
  int32_t SchoolPassLevel = 0;
  int32_t SchoolPassExp = 0;
  int32_t NextSeasonId = 0;
  List<Shared<UserSchoolPass>> UserSchoolPassList;
  FIELDS(BASE(EmptyResponse), SeasonId, IsOffSeason, SchoolPassLevel, SchoolPassExp, NextSeasonId,
         UserSchoolPassList)
};

// Claim a level's free reward, or the premium one.
struct SchoolPassClaimRewardRequest : ZarnIUdpRakNetMessage {
  int32_t RewardLevel = 0;
  bool IsVIP = false;
  FIELDS(RewardLevel, IsVIP)
};

// The level's new reward state, the changed inventory and the currencies.
struct SchoolPassClaimRewardResponse : EmptyResponse {
  Shared<UserSchoolPass> SchoolPass;
  Shared<UserInventory> Inventory;
  List<Shared<Currency>> CurrencyList;
  FIELDS(BASE(EmptyResponse), SchoolPass, Inventory, CurrencyList)
};

// Buy a pass upgrade; BuyType is the id of the upgrade offer the player selected.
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

// Buy a pass boost; BoosterId is the id of the boost offer the player selected.
struct SchoolPassBuyBoosterRequest : ZarnIUdpRakNetMessage {
  uint8_t BoosterId = 0;
  FIELDS(BoosterId)
};

struct SchoolPassBuyBoosterResponse : EmptyResponse {
  int32_t Level = 0;
  int32_t Exp = 0;
  List<Shared<UserSchoolPass>> UserSchoolPassList;
  List<Shared<Currency>> CurrencyList;
  FIELDS(BASE(EmptyResponse), Level, Exp, UserSchoolPassList, CurrencyList)
};

}  // namespace net

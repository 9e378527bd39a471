#pragma once

#include <string>
#include <utility>

#include "net/transport/Message.h"

namespace net {

// One item that an account owns.
struct UserItem : ZarnIUdpRakNetMessage {
  int32_t Id = 0;  // of this very item
  int32_t ItemId = 0;
  std::string ObjectType;  // the item group's name
  int16_t SlotId = 0;
  int32_t Amount = 0;
  int32_t ColorId = 0;
  uint8_t Status = 0;
  int32_t ExpireDate = 0;  // seconds since 1970; below 1: never
  int32_t ReceivedAmount = 0;
  FIELDS(Id, ItemId, ObjectType, SlotId, Amount, ColorId, Status, ExpireDate, ReceivedAmount)
};

struct UserInventory : ZarnIUdpRakNetMessage {
  std::string InventoryType;
  int16_t Capacity = 0;
  List<Shared<UserItem>> BackpackItemList = List<Shared<UserItem>>::New();
  FIELDS(InventoryType, Capacity, BackpackItemList)

  UserInventory() = default;
  // With items of its own.
  UserInventory(const UserInventory& other);
  UserInventory& operator=(const UserInventory&) = default;
  // The first item of a kind and how many there are of it in all; (-1, 0) without any.
  std::pair<int32_t, int32_t> SearchForItemToUse(int32_t searchItemId) const;
};

struct LoginBonus : ZarnIUdpRakNetMessage {
  int32_t ClaimRequire = 0;
  bool IsClaimed = false;
  FIELDS(ClaimRequire, IsClaimed)

  void Copy(const LoginBonus& target) { *this = target; }
};

// A calendar of daily rewards.
struct UserDaily : ZarnIUdpRakNetMessage {
  int32_t DailyId = 0;
  std::string DailyType;
  int32_t CurrentDay = 0;
  int32_t ClaimedAmount = 0;
  List<bool> ClaimDailyList;
  List<Shared<LoginBonus>> BonusDailyList;
  FIELDS(DailyId, DailyType, CurrentDay, ClaimedAmount, ClaimDailyList, BonusDailyList)

  // With lists of its own.
  void Copy(const UserDaily& target);
};

// One level of the season pass.
struct UserSchoolPass : ZarnIUdpRakNetMessage {
  int32_t Level = 0;
  bool FreeRewardIsUnlock = false;
  bool FreeRewardIsClaimed = false;
  bool PremiumRewardIsUnlock = false;
  bool PremiumRewardIsClaimed = false;
  FIELDS(Level, FreeRewardIsUnlock, FreeRewardIsClaimed, PremiumRewardIsUnlock,
         PremiumRewardIsClaimed)
};

struct UserAvatar : ZarnIUdpRakNetMessage {
  int32_t AvatarId = 0;
  int32_t AvatarBorderId = 0;
  int32_t TitleId = 0;
  FIELDS(AvatarId, AvatarBorderId, TitleId)
};

ENUM(AvatarItemType, int32_t, Avatar, Border, Title);

struct UserAvatarItem : ZarnIUdpRakNetMessage {
  int32_t Id = 0;
  AvatarItemType Type = AvatarItemType::Avatar;
  FIELDS(Id, AS(Wire::Name, Type))
};

struct UserDailyLogin : ZarnIUdpRakNetMessage {
  FIELDS()
  void Copy(const UserDailyLogin&) {}
};

}  // namespace net

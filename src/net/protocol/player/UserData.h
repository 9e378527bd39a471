/*
 * Describes a player's account as one record, UserData, put together from smaller ones for money,
 * links, unlocked features, scores, friends, skills and boosters. The nested records and lists of
 * UserData start out null, so a reader must check them before use. IsBot stands outside FIELDS and
 * is therefore not among the described members.
 */
#pragma once

#include <string>

#include "net/protocol/appearance/UserAppearance.h"
#include "net/protocol/appearance/UserSkill.h"
#include "net/protocol/player/Currency.h"

namespace net {

// An entry in the list does not mean that the account is linked; IsLinked says so.
struct UserSocialLink : ZarnIUdpRakNetMessage {
  int32_t SocialType = 0;  // 1 Facebook, 2 Google
  bool IsLinked = false;
  FIELDS(SocialType, IsLinked)

  // Searches the whole list for this kind of account.
  static bool IsLinkedTo(const List<Shared<UserSocialLink>>& links, int32_t socialType);
};

struct AccountUnlocked : ZarnIUdpRakNetMessage {
  int32_t CardSlot = 0;
  // Created with the record, unlike the lists of UserData, so it can be filled straight away.
  List<int32_t> Features = List<int32_t>::New();
  FIELDS(CardSlot, Features)
};

struct BoosterData : ZarnIUdpRakNetMessage {
  uint8_t BoosterType = 0;
  uint8_t DurationType = 0;
  int32_t BonusValue = 0;
  int32_t RemainingTime = 0;
  FIELDS(BoosterType, DurationType, BonusValue, RemainingTime)
};

// Statistics, most of them already formatted as text.
struct UserScore : ZarnIUdpRakNetMessage {
  std::string WinRate;
  std::string Survival;
  std::string Combat;
  std::string Exploration;
  std::string Overall;
  int32_t Mvp = 0;
  float Kda = 0;
  int32_t MatchCount = 0;
  int32_t Tier = 0;
  int32_t MMR = 0;
  int32_t RankMatchCount = 0;
  // Null after default construction; the constructor with arguments creates an empty list.
  List<int32_t> FavouriteWeapon;
  FIELDS(WinRate, Survival, Combat, Exploration, Overall, Mvp, Kda, MatchCount, Tier, MMR,
         RankMatchCount, FavouriteWeapon)

  UserScore() = default;
  // Takes the texts by value and moves them into the members, so a caller can move its own strings
  // in.
  UserScore(std::string winRate, std::string survival, std::string combat, std::string exploration,
            std::string overall, int32_t tier, int32_t mmr);
};

// Stands for friends as well as open requests, so check IsFriend before treating an entry as a
// friend.
struct UserFriend : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  std::string UserName;
  std::string AvatarUrl;
  bool IsOnline = false;
  bool IsFriend = false;  // false: the friendship was only requested
  int32_t Level = 0;
  uint8_t Gender = 0;
  int32_t LobbyNumber = 0;
  FIELDS(UserId, UserName, AvatarUrl, IsOnline, IsFriend, Level, Gender, LobbyNumber)
};

// The account of a player.
struct UserData : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  std::string Uid;
  std::string UserName;
  std::string AvatarUrl;
  // Starts at 0, whereas GenderId in UserDetail starts at 1.
  uint8_t Gender = 0;
  int32_t Level = 0;
  int32_t Exp = 0;
  uint8_t UserState = 0;
  uint8_t BehaviorRating = 0;
  bool IsVip = false;
  List<Shared<Currency>> Currencies;
  Shared<UserAppearance> Appearance;
  // May be passed to IsLinkedTo while still null, which counts as not linked.
  List<Shared<UserSocialLink>> SocialLink;
  Shared<AccountUnlocked> UnlockedSlot;
  Shared<net::UserScore> UserScore;
  List<Shared<UserFriend>> UserFriendsList;
  List<Shared<UserSkill>> UserSkillList;
  List<Shared<BoosterData>> UserBoosterList;
  FIELDS(UserId, Uid, UserName, AvatarUrl, Gender, Level, Exp, UserState, BehaviorRating, IsVip,
         Currencies, Appearance, SocialLink, UnlockedSlot, UserScore, UserFriendsList,
         UserSkillList, UserBoosterList)
  bool IsBot = false;
};

}  // namespace net

#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "Results.h"
#include "engine/reflect/Fields.h"

namespace peer {

// The permanent data of an account.
struct Profile {
  static constexpr const char* KeptAs = "Profiles";

  // Goods of any kind, named as in tables and messages. In a profile, every piece of equipment has
  // its own entry. Everything else has one entry per kind, with an amount.
  struct Item {
    int32_t Id = 0;      // set for owned items; never reused within the account
    int32_t ItemId = 0;  // a row of the table that ObjectType names
    std::string ObjectType;
    int32_t Amount = 1;
    int32_t ColorId = 0;
    int32_t ExpireDate = 0;  // for rented items, in Unix seconds; 0: never
    int32_t SlotId = 0;      // the slot in which it is worn
    FIELDS(Id, ItemId, ObjectType, Amount, ColorId, ExpireDate, SlotId)
  };

  // What one class wears, as ids of items. Several classes can wear the same item.
  struct Loadout {
    int32_t ClassId = 0;
    std::vector<int32_t> SkinUids;  // a hair style and a uniform
    std::vector<int32_t> FashionUids;
    std::vector<int32_t> CardUids;
    FIELDS(ClassId, SkinUids, FashionUids, CardUids)
  };

  struct Letter {
    int32_t Id = 0;        // never reused within the account
    int32_t SenderId = 0;  // a user id; 0 for the school
    std::string Title;
    std::string Message;
    std::vector<Item> Gifts;
    int32_t SentDate = 0;  // in Unix seconds
    int32_t ExpireDate = 0;
    FIELDS(Id, SenderId, Title, Message, Gifts, SentDate, ExpireDate)
  };

  // The player's progress in a login calendar.
  struct Calendar {
    int32_t Id = 0;  // a row of DailyLogin
    int32_t Day = 1;
    std::vector<int32_t> Claimed;  // days
    // Also claimed; each is named by the number of days that it requires.
    std::vector<int32_t> Bonuses;
    FIELDS(Id, Day, Claimed, Bonuses)
  };

  // The season pass. Its points are in PassExp.
  struct SeasonPass {
    bool IsPremium = false;
    std::vector<int32_t> FreeClaims;  // levels
    std::vector<int32_t> PremiumClaims;
    FIELDS(IsPremium, FreeClaims, PremiumClaims)
  };

  struct Skill {
    int32_t Id = 0;
    int32_t Level = 0;
    FIELDS(Id, Level)
  };

  // A booster that is active.
  struct Booster {
    int32_t Type = 0;
    int32_t DurationType = 0;
    int32_t BonusValue = 0;
    int32_t Remaining = 0;  // matches left, or the end in Unix seconds
    FIELDS(Type, DurationType, BonusValue, Remaining)
  };

  // A complaint of another player after a match.
  struct Report {
    int32_t ReporterId = 0;
    int32_t MatchId = 0;
    int32_t Reason = 0;  // a row of ReportPlayerCategory
    std::string Comment;
    FIELDS(ReporterId, MatchId, Reason, Comment)
  };

  int32_t UserId = 0;
  int32_t Day = 0;              // the last one on which the player was there; see Periods
  bool HasCharacter = false;    // until then, name and look are defaults
  int32_t OnboardingIndex = 0;  // 1 after the tutorial, then the checkpoints of the tour
  bool KnowsTour = false;       // false for profiles from before the tour existed
  bool HasFirstReward = false;  // for the first match
  std::string Name;
  int32_t Gender = 0;
  int32_t HairStyleId = 0;  // the first choice; the loadouts contain the current look
  int32_t HairColorId = 1;
  int32_t Level = 1;
  int32_t Exp = 0;  // the total
  int32_t Coins = 0;
  int32_t Crystals = 0;
  int32_t Tickets = 0;
  int32_t MatchCount = 0;
  int32_t RankMatchCount = 0;  // in the current season, as are the claimed tiers
  int32_t Mmr = 0;
  int32_t BestTier = 0;  // in the current season; its rewards stay open after defeats
  MatchResults Results;
  std::vector<int32_t> ClaimedTiers;  // ranked tiers whose reward has been paid
  int32_t MiniGameScore = 0;          // the best score
  int32_t BehaviorRating = 100;
  int32_t UntoldConduct = 0;   // points that will change the rating when the player can be told
  int32_t AnnouncedLevel = 1;  // the player has been informed about this level and this tier
  int32_t AnnouncedTier = 0;
  int32_t PassExp = 0;  // in the current season
  SeasonPass Pass;
  std::vector<Calendar> Calendars;
  int32_t VipUntil = 0;  // in Unix seconds; 0 again when the homework of that time has been paid
  std::vector<Item> Items;
  int32_t LastItemId = 0;
  std::vector<Letter> Letters;  // not yet collected
  int32_t LastLetterId = 0;
  bool IsWelcomed = false;        // the welcome letter has been sent
  int32_t ClassId = 0;            // the class whose look the avatar shows
  std::vector<Loadout> Loadouts;  // of all classes
  std::vector<Skill> Skills;      // beyond those that every account has
  std::vector<Booster> Boosters;
  std::vector<int32_t> Friends;
  std::vector<int32_t> FriendRequests;  // the players who have asked
  std::vector<Report> Reports;
  // The address of the last login. After a lost connection, the game joins again from there without
  // a login, even if the lobby has been restarted.
  std::string LastAddress;
  FIELDS(UserId, Day, HasCharacter, OnboardingIndex, KnowsTour, HasFirstReward, Name, Gender,
         HairStyleId, HairColorId, Level, Exp, Coins, Crystals, Tickets, MatchCount, RankMatchCount,
         Mmr, BestTier, Results, ClaimedTiers, MiniGameScore, BehaviorRating, UntoldConduct,
         AnnouncedLevel, AnnouncedTier, PassExp, Pass, Calendars, VipUntil, Items, LastItemId,
         Letters, LastLetterId, IsWelcomed, ClassId, Loadouts, Skills, Boosters, Friends,
         FriendRequests, Reports, LastAddress)

  // The number by which players find each other.
  std::string Uid() const { return std::to_string(100'000 + UserId); }
  bool IsVip() const;
};

// Returns the profile of a new account, with its first uniforms.
Profile NewProfile(int32_t userId);
// Sets the hair of all classes.
void ChooseHair(Profile& profile, int32_t styleId, int32_t colorId);
// Adds data that is missing in profiles of earlier versions.
void Complete(Profile& profile);

}  // namespace peer

#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "Results.h"
#include "engine/reflect/Fields.h"

namespace peer {

// What the lobby keeps of an account from run to run.
struct Profile {
  static constexpr const char* KeptAs = "Profiles";

  // Goods of any kind, as tables and messages name them. Among a profile's things, each piece of
  // equipment stands for itself, and everything else is one stack for each kind.
  struct Item {
    int32_t Id = 0;      // Of an owned thing: never used twice within the account.
    int32_t ItemId = 0;  // A row of the table that the object type names.
    std::string ObjectType;
    int32_t Amount = 1;
    int32_t ColorId = 0;
    int32_t ExpireDate = 0;  // Of a rented thing, in Unix seconds; 0 for never.
    int32_t SlotId = 0;      // Where its wearers have it.
    FIELDS(Id, ItemId, ObjectType, Amount, ColorId, ExpireDate, SlotId)
  };

  // What one class wears: ids of things. Several classes may wear the same one.
  struct Loadout {
    int32_t ClassId = 0;
    std::vector<int32_t> SkinUids;  // a hair style and a uniform
    std::vector<int32_t> FashionUids;
    std::vector<int32_t> CardUids;
    FIELDS(ClassId, SkinUids, FashionUids, CardUids)
  };

  struct Letter {
    int32_t Id = 0;        // Never used twice within the account.
    int32_t SenderId = 0;  // A user id; 0 for the school.
    std::string Title;
    std::string Message;
    std::vector<Item> Gifts;
    int32_t SentDate = 0;  // in Unix seconds
    int32_t ExpireDate = 0;
    FIELDS(Id, SenderId, Title, Message, Gifts, SentDate, ExpireDate)
  };

  // Where the player stands in a login calendar.
  struct Calendar {
    int32_t Id = 0;  // a row of DailyLogin
    int32_t Day = 0;
    int32_t LastVisit = 0;         // as peer::Clock counts days
    std::vector<int32_t> Claimed;  // days
    std::vector<int32_t> Bonuses;  // Claimed too, by the number of days that they take.
    FIELDS(Id, Day, LastVisit, Claimed, Bonuses)
  };

  // The season pass, whose points are in PassExp.
  struct SeasonPass {
    std::string Term;  // The month in which its season has begun.
    bool IsPremium = false;
    std::vector<int32_t> FreeClaims;  // levels
    std::vector<int32_t> PremiumClaims;
    FIELDS(Term, IsPremium, FreeClaims, PremiumClaims)
  };

  struct Skill {
    int32_t Id = 0;
    int32_t Level = 0;
    FIELDS(Id, Level)
  };

  // One that is running.
  struct Booster {
    int32_t Type = 0;
    int32_t DurationType = 0;
    int32_t BonusValue = 0;
    int32_t Remaining = 0;  // The number of matches, or its end in Unix seconds.
    FIELDS(Type, DurationType, BonusValue, Remaining)
  };

  // What another player has said of this one after a match.
  struct Report {
    int32_t ReporterId = 0;
    int32_t MatchId = 0;
    int32_t Reason = 0;  // a row of ReportPlayerCategory
    std::string Comment;
    FIELDS(ReporterId, MatchId, Reason, Comment)
  };

  int32_t UserId = 0;
  bool HasCharacter = false;    // until then, name and look are the defaults
  int32_t OnboardingIndex = 0;  // 1 after the tutorial, then the tour's checkpoints
  bool KnowsTour = false;       // Earlier versions had none.
  std::string Name;
  int32_t Gender = 0;
  int32_t HairStyleId = 0;  // As chosen at the start. What shows now is in the loadouts.
  int32_t HairColorId = 1;
  int32_t Level = 1;
  int32_t Exp = 0;  // in all
  int32_t Coins = 0;
  int32_t Crystals = 0;
  int32_t Tickets = 0;
  int32_t MatchCount = 0;
  int32_t RankMatchCount = 0;
  int32_t Mmr = 0;
  MatchResults Results;
  std::vector<int32_t> ClaimedTiers;  // whose ranked rewards have been paid
  int32_t MiniGameScore = 0;          // The best so far.
  int32_t BehaviorRating = 100;
  int32_t UntoldConduct = 0;   // Points that the rating has yet to change by.
  int32_t AnnouncedLevel = 1;  // the player has been told of this level and this tier
  int32_t AnnouncedTier = 0;
  int32_t PassExp = 0;  // In the running season.
  SeasonPass Pass;
  std::vector<Calendar> Calendars;
  int32_t VipUntil = 0;  // in Unix seconds
  std::vector<Item> Items;
  int32_t LastItemId = 0;
  std::vector<Letter> Letters;  // not yet collected
  int32_t LastLetterId = 0;
  bool IsWelcomed = false;        // The first letter has been sent.
  int32_t ClassId = 0;            // Whose look the player shows.
  std::vector<Loadout> Loadouts;  // of all classes
  std::vector<Skill> Skills;      // Those that have been learnt beyond the start.
  std::vector<Booster> Boosters;
  std::vector<int32_t> Friends;
  std::vector<int32_t> FriendRequests;  // who has asked this player
  std::vector<Report> Reports;
  // Where the player last signed in from. A game that has lost its connection joins again without
  // signing in, also after a restart of the lobby.
  std::string LastAddress;
  FIELDS(UserId, HasCharacter, OnboardingIndex, KnowsTour, Name, Gender, HairStyleId, HairColorId,
         Level, Exp, Coins, Crystals, Tickets, MatchCount, RankMatchCount, Mmr, Results,
         ClaimedTiers, MiniGameScore, BehaviorRating, UntoldConduct, AnnouncedLevel, AnnouncedTier,
         PassExp, Pass, Calendars, VipUntil, Items, LastItemId, Letters, LastLetterId, IsWelcomed,
         ClassId, Loadouts, Skills, Boosters, Friends, FriendRequests, Reports, LastAddress)

  // The number that players tell each other.
  std::string Uid() const { return std::to_string(100'000 + UserId); }
};

// A new account's, with its first uniforms.
Profile NewProfile(int32_t userId);
// All classes wear the hair from now on.
void ChooseHair(Profile& profile, int32_t styleId, int32_t colorId);
// Adds what a profile lacks that an earlier version has saved.
void Complete(Profile& profile);

}  // namespace peer

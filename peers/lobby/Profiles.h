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
  struct Item {
    int32_t Id = 0;      // within the account
    int32_t ItemId = 0;  // A row of the table that the object type names.
    std::string ObjectType;
    int32_t Amount = 0;
    FIELDS(Id, ItemId, ObjectType, Amount)
  };
  struct Letter {
    int32_t Id = 0;
    std::string Title;
    std::string Message;
    std::vector<Item> Gifts;
    FIELDS(Id, Title, Message, Gifts)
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
  bool HasCharacter = false;  // until then, name and look are the defaults
  int32_t OnboardingIndex = 0;
  std::string Name;
  int32_t Gender = 0;
  int32_t HairStyleId = 0;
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
  std::vector<Item> Items;
  std::vector<Letter> Letters;  // not yet collected
  std::vector<int32_t> Friends;
  std::vector<int32_t> FriendRequests;  // who has asked this player
  std::vector<Report> Reports;
  // Where the player last signed in from. A game that has lost its connection joins again without
  // signing in, also after a restart of the lobby.
  std::string LastAddress;
  FIELDS(UserId, HasCharacter, OnboardingIndex, Name, Gender, HairStyleId, HairColorId, Level, Exp,
         Coins, Crystals, Tickets, MatchCount, RankMatchCount, Mmr, Results, ClaimedTiers,
         MiniGameScore, BehaviorRating, UntoldConduct, AnnouncedLevel, AnnouncedTier, Items,
         Letters, Friends, FriendRequests, Reports, LastAddress)

  // The number that players tell each other.
  std::string Uid() const { return std::to_string(100'000 + UserId); }
};

// The profiles of all accounts. Whoever changes one saves them.
class Profiles {
 public:
  // Without a file name they are kept in memory only.
  explicit Profiles(std::string file = "");

  // A new one for an account that has none yet.
  Profile& Of(int32_t userId);
  std::map<int32_t, Profile>& All() { return m_Profiles; }
  void Save() const;

 private:
  std::string m_File;
  std::map<int32_t, Profile> m_Profiles;
};

}  // namespace peer

/*
 * Plays through the ranking board, the ranked season and the tier rewards as a player meets them,
 * and compares what the screens show with the profiles in the lobby. Some tests earn their ratings
 * in real matches, while others write ratings and results straight into Lobby().ProfileOf before
 * the screen that shows them is opened. The board is read back as plain text, one string per
 * visible row. Code that works on the singletons of a phone or a server first makes that
 * application the current one, with Use() or Server().
 */
#include <nlohmann/json.hpp>

#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Progress.h"
#include "../battleground/BattleTest.h"
#include "HallTest.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/tables/ProgressionTables.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/ui/ScrollRect.h"
#include "ui/widgets/Pictures.h"
#include "ui/widgets/RecyclingList.h"

namespace hall {
namespace {

using Ids = net::User::MessageId;

class RankingTest : public battleground::BattleTest {
 protected:
  static void OpenBoard(Phone& phone) {
    // The ranking button can be tucked away in the submenu, so the submenu is opened only if the
    // button cannot be tapped yet.
    if (!phone.CanTap("RankingButton")) phone.Tap("SubMenuButton");
    phone.Tap("RankingButton");
    Settle(phone);
  }
  // Gives an answer time to arrive and also checks that it did: a loading layer that is still up
  // after 0.6 s fails the test that called this.
  static void Settle(Phone& phone) {
    phone.Wait(0.6);
    EXPECT_FALSE(phone.Shows("VornLayerLoadingInGame"));
  }
  // Counts the entries the list holds, not the row objects on screen. Rows() sees only the latter,
  // so the two numbers may differ on a long board.
  static int RowCount(Phone& phone) {
    return phone.Find("LeaderboardSV")->GetComponent<ui::RecyclingList>()->Count();
  }
  // Returns the names and scores of the visible rows, from top to bottom.
  static std::vector<std::string> Rows(Phone& phone) {
    std::map<float, std::string> rows;
    for (engine::Object* row : phone.Find("LeaderboardContain")->Children()) {
      const auto text = [row](const char* name) {
        return row->Find(name)->GetComponent<engine::Label>()->Text;
      };
      // Inactive children still carry the labels of an earlier use, so they must not be read.
      if (!row->IsActive()) continue;
      // The map sorts its keys in ascending order while y grows upwards, hence the sign. Rows at y
      // = -50 and y = -150 get the keys 50 and 150, which puts the upper one first whatever the
      // order of the children.
      rows[-row->LocalPosition().y] = text("Names/PlayerNameText") + " " + text("ScoreText");
    }
    std::vector<std::string> texts;
    for (const auto& [height, text] : rows) texts.push_back(text);
    return texts;
  }
  static void ChooseScore(Phone& phone, const char* key) {
    phone.Tap("VornLayerLeaderboard/Dropdown");
    // The option is found by its localized caption, so the key has to be one whose text the
    // dropdown shows.
    phone.Tap("Dropdown/" + data::LocalizeSystem::Get(key));
    Settle(phone);
  }
};

TEST_F(RankingTest, ARankedMatchMovesTheRatingAndTheBoardForGood) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  OpenBoard(ann);
  Picture("ranking-empty");
  EXPECT_TRUE(ann.Shows("EmptyHint"));
  EXPECT_EQ(ann.TextOf("BattleRatingValueText"), "-");
  ann.Tap("VornLayerLeaderboard/CloseButton");

  // The two players are in no party, so each has to choose the ranked mode and press start for
  // themselves.
  for (Phone* phone : {&ann, &bob}) {
    for (const char* each :
         {"ModeButton", "RankedToggle", "RankSelectButton", "OpenBtn", "StartBtn"}) {
      phone->Tap(each);
    }
  }
  for (Phone* phone : {&ann, &bob}) {
    Await(*phone, "the match does not load",
          [&] { return Session(*phone) != nullptr && Session(*phone)->State.m_IsLoggedIn; });
  }
  for (Phone* phone : {&ann, &bob}) AwaitLanding(*phone);
  // The actors and the combat system used below are those of the battle server, not of a phone.
  Server();
  // The characters are looked up anew for each blow, because one that fell in the first pass may
  // be gone in the second.
  for (int blow = 0; blow < 2; ++blow) {
    for (const auto& [userId, actor] : engine::OrderedMap(data::UserCache()->ActorDict)) {
      if (userId == 1 || !battle::FindCharacter(userId)) continue;
      // Naming user 1 as the caster is what lets the kill count for the winner, which the check of
      // Results.Kills relies on.
      battle::CombatSystem::I().PerformApplyDamage(
          battle::FindCharacter(userId),
          {.Caster = battle::FindCharacter(1), .Net = 1'000'000, .IsIgnoreImmune = true});
    }
  }
  LeaveResult(ann);
  // This is a copy. The servers are started anew below, and the old values are still needed for
  // the comparison with the board.
  const peer::Profile winner = Lobby().ProfileOf(1);
  EXPECT_GT(winner.Mmr, Lobby().ProfileOf(2).Mmr);
  EXPECT_GT(winner.Results.Kills, 0);
  EXPECT_EQ(winner.Results.Deaths, 0);
  EXPECT_EQ(Lobby().ProfileOf(2).Results.Deaths, 1);

  // From here on both the servers and the game are fresh, so whatever the board shows must have
  // been stored and cannot be left over in memory.
  bob.Kill();
  StartServers();
  ann.Start();
  ann.SignIn();
  ann.AwaitHall();
  OpenBoard(ann);
  Picture("ranking-played");
  // One win in one match gives 100%, and one defeat gives 0%.
  EXPECT_THAT(Rows(ann), testing::ElementsAre("Student 1 100%", "Student 2 0%"));
  EXPECT_EQ(ann.TextOf("BattleRatingValueText"), std::to_string(winner.Mmr));
  EXPECT_EQ(ann.TextOf("SelfRankingText"), "1");
  EXPECT_EQ(data::UserCache()->CurrentCharacterFullData()->Data->UserScore->FavouriteWeapon.Count(),
            1);
}

TEST_F(RankingTest, WhoLeavesAMatchAndSearchesAgainIsRatedForBoth) {
  constexpr int32_t Before = 500;
  Phone& ann = Enter();
  Lobby().ProfileOf(1).Mmr = Before;
  const auto play = [&](std::initializer_list<const char*> taps) {
    for (const char* each : taps) ann.Tap(each);
    Await(ann, "the match does not load",
          [&] { return Session(ann) != nullptr && Session(ann)->State.m_IsLoggedIn; });
    AwaitLanding(ann);
  };
  // Strikes the chosen users on whichever server is current at the time of the call, so the caller
  // has to select the server first. No caster is named, so the blows belong to nobody.
  const auto defeat = [](const std::function<bool(int32_t)>& isMeant) {
    for (int blow = 0; blow < 2; ++blow) {
      for (const auto& [userId, actor] : engine::OrderedMap(data::UserCache()->ActorDict)) {
        if (!isMeant(userId) || !battle::FindCharacter(userId)) continue;
        battle::CombatSystem::I().PerformApplyDamage(battle::FindCharacter(userId),
                                                     {.Net = 1'000'000, .IsIgnoreImmune = true});
      }
    }
  };
  play({"ModeButton", "RankedToggle", "RankSelectButton", "OpenBtn", "StartBtn"});
  // Keeps hold of the first match, because m_BattleServer refers to another server once the second
  // match has been launched.
  engine::Application& left = *m_BattleServer;
  ann.Tap("MenuButton");
  ann.Tap("QuitGameButton");
  ann.Tap("ConfirmButton");
  ann.AwaitHall();
  // The ranked mode is still selected from the first search, so two taps are enough.
  play({"OpenBtn", "StartBtn"});
  // If both searches led to the same server, the two defeats below would hit one match and prove
  // nothing.
  ASSERT_NE(m_BattleServer, &left);

  // Makes the abandoned match current again. The character of user 1 is still there although the
  // player has left, and its death has to cost rating.
  m_Current.emplace(left);
  defeat([](int32_t userId) { return userId == 1; });
  ann.Wait(1);
  // The loss is measured before the second match ends, so that the two changes can be told apart.
  // With a loss of 20 and a gain of 30, the final rating must be 500 - 20 + 30 = 510.
  const int32_t loss = Lobby().Read(1).Mmr - Before;
  EXPECT_LT(loss, 0);
  Server();
  defeat([](int32_t userId) { return userId != 1; });
  LeaveResult(ann);
  const auto result = nlohmann::json::parse(m_Web.Results().back())["players"][0];
  EXPECT_GT(result["mmr"], 0);
  EXPECT_EQ(Lobby().Read(1).Mmr, Before + loss + result["mmr"].get<int32_t>());
  EXPECT_EQ(Lobby().Read(1).Results.Deaths, 1) << "bled out in the first match";
}

TEST_F(RankingTest, TheBoardGrowsByPagesAndSortsByTheChosenScore) {
  Phone& ann = Enter();
  for (int32_t userId = 1; userId <= 25; ++userId) {
    peer::Profile& profile = Lobby().ProfileOf(userId);
    // Gives every player distinct scores that run in opposite directions. Student 1 has 29 wins in
    // 30 matches, or 96.67%, and student 25 has 5, or 16.67%. Combat per match is userId / 2, so
    // student 25 leads there with 12.5 and student 1 comes last.
    profile.Results = {.Matches = 30, .Wins = 30 - userId, .Combat = 15 * userId};
    profile.Mmr = userId == 1 ? 12'345 : 2600 - 100 * userId;
    // Three ranked matches are too few for a tier. That is why student 1 is expected to show tier
    // 0 in spite of a rating of 12,345.
    profile.RankMatchCount = userId == 1 ? 3 : 9;
  }
  Lobby().ProfileOf(1).Friends = {20};
  OpenBoard(ann);
  Picture("ranking-full");
  EXPECT_EQ(Rows(ann).at(0), "Student 1 96.67%");
  EXPECT_EQ(ann.TextOf("BattleRatingValueText"), "12,345");
  EXPECT_EQ(ann.TextOf("SelfRankingClassNameText"), ui::FindRankTier(0)->Name);

  // The count is checked before each scroll to the bottom, which asks for the next page. The
  // second 25 shows that scrolling on at the end of the board adds nothing.
  for (const int count : {10, 20, 25, 25}) {
    EXPECT_EQ(RowCount(ann), count);
    ann.Find("LeaderboardSV")->GetComponent<engine::ScrollRect>()->SetVerticalPosition(0);
    Settle(ann);
  }
  EXPECT_EQ(Rows(ann).back(), "Student 25 16.67%");

  ChooseScore(ann, "RESULT_COMBAT");
  EXPECT_EQ(Rows(ann).at(0), "Student 25 12.5");
  EXPECT_EQ(Rows(ann).at(1), "Student 24 12");
  EXPECT_EQ(ann.TextOf("SelfRankingText"), "25");
  ann.Tap("FriendsTab");
  Settle(ann);
  // The friends tab shows win rates again although combat was chosen before. Student 20 has 10
  // wins in 30 matches, or 33.33%, and the player is listed among the friends.
  EXPECT_THAT(Rows(ann), testing::ElementsAre("Student 1 96.67%", "Student 20 33.33%"));
}

TEST_F(RankingTest, ABoardThatIsRefusedOrLateSaysSoAndCanBeAskedAgain) {
  Phone& ann = Enter();
  Lobby().ProfileOf(2).Results = {.Matches = 1, .Combat = 7};
  Lobby().Make({.Status = peer::Refusal::Maintenance});
  OpenBoard(ann);
  EXPECT_TRUE(ann.Shows(data::ErrorMessageSystem::I().Get(peer::Refusal::Maintenance)));

  // Without any answer, the phone itself has to give up waiting and say so.
  Lobby().Make({.IsSilent = true});
  ann.Tap("FriendsTab");
  EXPECT_TRUE(HallTest::Reads(ann, "TIME_OUT", 15));
  Lobby().Make({});
  ann.Tap("GlobalTab");
  Settle(ann);
  // Student 1 has played no match and is therefore missing from the board.
  EXPECT_THAT(Rows(ann), testing::ElementsAre("Student 2 0%"));
}

TEST_F(RankingTest, NamesAndScoresOfOthersAreOnlyText) {
  Phone& ann = Enter();
  engine::Ref<framework::ZarnBaseDialog> shortcut;
  ann.GetHall().Screens.Add("CommunityHall/LayerButton/VornLayerRankingButton", framework::Shown,
                            shortcut);
  ann.Tap("VornLayerRankingButton/OpenBtn");
  Settle(ann);
  net::LeaderboardViewResponse board;
  board.Success = true;
  board.ServerLeaderboardList = board.ServerLeaderboardList.New();
  // Each row pairs a name that could upset the layout with a score to be reformatted: 53.333
  // becomes 53.33%, 7.00 becomes 7%, and text that is no finite number becomes a dash. The byte
  // \xff never occurs in valid UTF-8.
  const std::pair<std::string, const char*> rows[] = {{"<size=900>Big", "53.333"},
                                                      {std::string(10'000, 'W'), "7.00"},
                                                      {"a\nb\x01\xff", "<b>1"},
                                                      {"สมหญิงรักเรียนมากที่สุดในโลก", "nan"}};
  for (const auto& [name, score] : rows) {
    const auto entry = engine::New<net::UserLeaderboardDetail>();
    entry->PlayerName = entry->GuildName = name;
    entry->WinRate = score;
    entry->Gender = 2;
    entry->Tier = 99;
    board.ServerLeaderboardList.Add(entry);
  }
  // Sends the answer directly, since these strings do not come from any profile.
  Lobby().Tell(1, {peer::Systems::UserSystem, Ids::LeaderboardResponse}, board);
  Settle(ann);
  Picture("ranking-names");
  using testing::EndsWith, testing::Not;
  EXPECT_THAT(Rows(ann), testing::ElementsAre(
                             AllOf(EndsWith(" 53.33%"), Not(testing::StartsWith("<size"))),
                             AllOf(EndsWith(" 7%"), testing::SizeIs(testing::Lt(40))),
                             AllOf(EndsWith(" -"), Not(testing::HasSubstr("\n"))), EndsWith(" -")));
}

TEST_F(RankingTest, ThePlaceInTheSeasonComesWithTheFirstRankedMatch) {
  Phone& ann = Enter();
  Lobby().ProfileOf(2).Mmr = 9000;
  for (const bool hasPlayed : {false, true}) {
    // The bool becomes a count of 0 or 1. Student 2 has the higher rating but is given no ranked
    // match here, so the player still comes first.
    Lobby().ProfileOf(1).RankMatchCount = hasPlayed;
    ann.Tap("ModeButton");
    ann.Tap("RankedToggle");
    Settle(ann);
    EXPECT_EQ(ann.TextOf("RankingInSeason"), hasPlayed ? "1" : "-");
    ann.Tap("VornLayerGameMode/CloseButton");
  }
}

TEST_F(RankingTest, RewardsOpenWithTheTierAndArePaidOnce) {
  Phone& ann = Enter();
  Lobby().ProfileOf(1).Mmr = 850;  // the second of three sub-tiers in the second group
  Lobby().ProfileOf(1).RankMatchCount = 4;
  OpenBoard(ann);
  ann.Tap("RewardsButton");
  ann.Reach("RightBtn");
  Picture("rewards-unplaced");
  EXPECT_FALSE(ann.Shows("LeftBtn"));
  EXPECT_TRUE(ann.Shows("Reward1/Lock"));
  ann.Tap("VornLayerRankedDetail/CloseButton");
  ann.Tap("VornLayerLeaderboard/CloseButton");

  // The fifth ranked match places the player: the same rating of 850 that left Reward1 locked at
  // four matches now opens it.
  Lobby().ProfileOf(1).RankMatchCount = 5;
  ann.Tap("ModeButton");
  ann.Tap("RankedToggle");
  ann.Reach("NotiImg");
  Picture("ranking-summary");
  ann.Tap("RankingRewardButton");
  EXPECT_EQ(ann.TextOf("CurrentTier/ClassPoint"), "600+");
  EXPECT_TRUE(ann.Shows("Reward4/Lock"));
  const int32_t coins = ann.GetHall().Money.AmountOf(net::ZarnCurrency::Coin);
  // Reward3 is tapped twice and Reward4 is still locked, yet the coins may rise by 200 in total
  // and no more.
  for (const char* cell : {"Reward1", "Reward3", "Reward3", "Reward4"}) {
    ann.Tap(std::string(cell) + "/ClaimButton");
    Settle(ann);
  }
  Picture("rewards-claimed");
  EXPECT_TRUE(ann.Shows("Reward3/CheckMark"));
  EXPECT_EQ(ann.GetHall().Money.AmountOf(net::ZarnCurrency::Coin), coins + 200);
  const auto ticket = engine::New<net::UserItem>();
  ticket->ObjectType = "Item";
  ticket->ItemId = 202;
  // The slot is looked up by the item's own id as well, which is taken from the item most recently
  // added to the profile.
  ticket->Id = Lobby().ProfileOf(1).Items.back().Id;
  ann.Use();
  economy::VornInventoryManager& inventory = economy::VornInventoryManager::I();
  ASSERT_TRUE(inventory.GetItemSlot(*ticket));
  EXPECT_EQ(inventory.GetItemSlot(*ticket)->Quantity, 1);

  // Asks the lobby directly, past the buttons. Tier 7 must not be entered twice, and 8 and 0 must
  // not be entered at all.
  for (const int32_t tier : {7, 8, 0}) inventory.OnClaimRequest(tier);
  Settle(ann);
  EXPECT_THAT(Lobby().ProfileOf(1).ClaimedTiers, testing::ElementsAre(5, 7));

  for (int group = 0; group < 3; ++group) ann.Tap("RightBtn");
  Picture("rewards-top");
  EXPECT_FALSE(ann.Shows("RightBtn") || ann.Shows("Reward2"));
  ann.Tap("VornLayerRankedDetail/CloseButton");
  EXPECT_FALSE(ann.Shows("VornLayerGameModeButton")) << "the mode screen still covers the hall";
}

TEST_F(RankingTest, ADefeatLocksNoReward) {
  constexpr int32_t Pen = 5, PenTwo = 7;  // from 600 and 800 points
  Phone& ann = Enter();
  Lobby().ProfileOf(1).RankMatchCount = 5;
  net::UserEndMatchData result;
  result.UserId = 1;
  // The rating rises to 650 and falls to 550. The 600 points of Pen were reached once, which is
  // enough, while the 800 of PenTwo never were.
  for (const int32_t rating : {650, 550}) {
    result.Mmr = rating;
    Lobby().Get<peer::Progress>().Credit(result, true);
  }
  ann.Use();
  for (const int32_t tier : {PenTwo, Pen}) economy::VornInventoryManager::I().OnClaimRequest(tier);
  Settle(ann);
  EXPECT_THAT(Lobby().Read(1).ClaimedTiers, testing::ElementsAre(Pen));
}

TEST_F(RankingTest, ARewardThatDoesNotFitIsOnlyInTheMail) {
  constexpr int32_t CardPack = 3105, CapsuleTicket = 201;
  Lobby().ProfileOf(1).RankMatchCount = 5;
  // The backpack is filled before the phone enters, so that the hall loads it without room for
  // another item.
  peer::Give(Lobby().ProfileOf(1), "Reward", CardPack, 99 * peer::InventoryCapacity);
  Phone& ann = Enter();
  auto& inventory = economy::VornInventoryManager::I();
  inventory.OnClaimRequest(1);
  Settle(ann);
  ASSERT_EQ(Lobby().Read(1).Letters.size(), 1U);
  EXPECT_EQ(Lobby().Read(1).Letters[0].Gifts[0].ItemId, CapsuleTicket);
  ann.Use();
  // The phone must not show the ticket in the backpack as well, or the player would seem to own it
  // twice.
  for (const auto& slot : inventory.BackpackLootBoxList) EXPECT_NE(slot->ItemId, CapsuleTicket);
}

}  // namespace
}  // namespace hall

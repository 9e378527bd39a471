/*
 * Plays quests, achievements and the student book on a simulated phone and compares what the game
 * shows with what the lobby keeps in its books. Many tests write a state into the books first, let
 * the phone sign in again or wait for the news, and then claim a reward with a button or straight
 * through the manager. Coins are read around the claims, because a reward must be paid once
 * however the request goes. The table test at the end goes over the quest and achievement rows:
 * each has to be moved by some event and be readable on some screen.
 */
#include "../../peers/Clock.h"
#include "../../peers/lobby/Achievements.h"
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Progress.h"
#include "../../peers/lobby/Tables.h"
#include "../battleground/BattleTest.h"
#include "HallTest.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/server/results/StatsCalculator.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Toggle.h"
#include "hall/features/AchievementFeature.h"
#include "hall/features/ShopFeature.h"
#include "ui/progression/achievements/AchievementTopicUI.h"
#include "ui/progression/achievements/VornLayerAchievement.h"
#include "ui/progression/quests/AchievementUI.h"

namespace hall {
namespace {

using net::UserAchievementStatus;

// The daily quest that these tests claim with the button in "Daily Quest Group". It pays 50 coins.
constexpr int32_t FirstBell = 101;
constexpr int32_t ChalkBlob = 1;

class AchievementsTest : public battleground::BattleTest {
 protected:
  static economy::VornAchievementManager& Manager(Phone& phone) {
    return phone.GetHall().Get<AchievementFeature>().Manager();
  }
  peer::Tasks& TasksOf(int32_t userId) { return Lobby().GetBooks().Edit<peer::Tasks>(userId); }
  // Searches the lobby's books, not the game's own list. A missing task throws, so a test cannot
  // pass by looking at an empty default. The result refers into All, so don't keep it while tasks
  // are added.
  peer::Tasks::Task& TaskOf(int32_t userId, int32_t achievementId) {
    for (auto& task : TasksOf(userId).All) {
      if (task.AchievementId == achievementId) return task;
    }
    throw std::runtime_error("no such task");
  }
  // Changes the status alone: the progress stays as it was, and nothing is paid yet. Where the
  // screens have to offer the reward, Return follows, so that the game reads the books anew.
  void Finish(int32_t userId, int32_t achievementId) {
    TaskOf(userId, achievementId).Status = UserAchievementStatus::Finished;
  }
  // Starts the game again, as after a pause.
  static void Return(Phone& phone) {
    phone.Start();
    phone.SignIn();
    phone.AwaitHall();
  }

  static void OpenMenu(Phone& phone, const std::string& button) {
    // The button may be reachable already or may sit in the submenu. Opening the submenu only when
    // needed lets a test call this from either state.
    if (!phone.CanTap(button)) phone.Tap("SubMenuButton");
    phone.Tap(button);
    phone.Wait(0.6);
  }
  static void OpenQuests(Phone& phone) { OpenMenu(phone, "AssignmentButton"); }
  static void OpenBook(Phone& phone) { OpenMenu(phone, "StudentBookButton"); }
  static int32_t CoinsOf(Phone& phone) {
    return phone.GetHall().Money.AmountOf(net::ZarnCurrency::Coin);
  }
};

// Follows one match into three places: a daily quest, an achievement and the monster compendium.
// Afterwards the servers are started again and the claim is repeated, to show that the payment is
// remembered.
TEST_F(AchievementsTest, AMatchMovesAQuestAnAchievementAndTheCompendiumAndEachIsPaidOnce) {
  Phone& ann = Enter();
  ann.Tap("OpenBtn");
  ann.Tap("StartBtn");
  Await(ann, "the match does not load",
        [&] { return Session(ann) != nullptr && Session(ann)->State.m_IsLoggedIn; });
  AwaitLanding(ann);
  Place(ann, 54, 176);  // monsters appear near players
  Server();
  int32_t blobs = 0;
  // The blow names character 1 as its caster, so that the kills count for Ann. A million points
  // and the ignored immunity leave no doubt about the outcome.
  const auto beat = [](battle::ActorRef actor) {
    battle::CombatSystem::I().PerformApplyDamage(
        actor, {.Caster = battle::FindCharacter(1), .Net = 1'000'000, .IsIgnoreImmune = true});
  };
  for (const auto& [uid, monster] : engine::OrderedMap(data::UserCache()->MonsterDict)) {
    const auto actor = battle::FindMonster(uid);
    if (!actor || blobs == 3) continue;  // the first star comes after five
    // Adds 1 for a Chalk Blob and 0 for other monsters. Once three blobs are counted the loop
    // leaves all remaining monsters alone, so the number stays between 0 and 3.
    blobs += actor->ActorID() == ChalkBlob;
    beat(actor);
  }
  // Everyone but Ann is hit, in two rounds. The character is looked up again before each blow, so
  // those who are gone after the first round are passed over in the second.
  for (int blow = 0; blow < 2; ++blow) {
    for (const auto& [userId, actor] : engine::OrderedMap(data::UserCache()->ActorDict)) {
      if (userId != 1 && battle::FindCharacter(userId)) beat(battle::FindCharacter(userId));
    }
  }
  LeaveResult(ann);
  // Without a single blob the compendium check further down would compare nothing, so the test
  // stops here.
  ASSERT_GT(blobs, 0);
  EXPECT_GT(Lobby().Read(1).PassExp, 0);
  ann.Wait(1);
  ann.Tap("SubMenuButton");
  ann.Wait(0.5);
  Picture("quests-dots");
  EXPECT_TRUE(ann.Shows("AssignmentButton/Badge"));
  EXPECT_TRUE(ann.Shows("StudentBookButton/Badge"));

  OpenQuests(ann);
  Picture("quests-played");
  const int32_t coins = CoinsOf(ann);
  ann.Tap("Daily Quest Group/ClaimButton");
  ann.Wait(0.5);
  EXPECT_EQ(CoinsOf(ann), coins + 50);
  Picture("quests-claimed");
  ann.Tap("HeadPanel/CloseButton");
  OpenBook(ann);
  Picture("book-played");
  ann.Tap("Achievement/Button");
  ann.Wait(0.5);
  ann.Tap("MonsterTab");
  ann.Wait(0.5);
  // Kills of Chalk Blobs must arrive one for one: with 3 beaten in the match, the next star shows
  // a progress of 3.
  EXPECT_EQ(ann.TextOf("NextStar/ProgressMin"), std::to_string(blobs));
  Picture("book-compendium");
  const int32_t paid = CoinsOf(ann);

  // The servers and then the game start again. Coins and the Claimed status must come back from
  // what was kept, not from what either side still had in memory.
  StartServers();
  Return(ann);
  EXPECT_EQ(CoinsOf(ann), paid);
  EXPECT_EQ(TaskOf(1, FirstBell).Status, UserAchievementStatus::Claimed);
  ann.Use();
  // Goes past the screen and asks for a reward that is already claimed. The lobby's refusal has to
  // reach the player as message 2020101, and the coins must not move.
  Manager(ann).CollectReward(FirstBell);
  EXPECT_TRUE(
      ann.WaitFor([&] { return ann.Shows(data::ErrorMessageSystem::I().Get(2020101)); }, 5));
  EXPECT_EQ(CoinsOf(ann), paid);
}

// Sends claims through four kinds of trouble in a row. The coin count taken at the start is the
// base for all the sums below.
TEST_F(AchievementsTest, AClaimThatIsRefusedUnansweredLateOrDoubledIsPaidOnce) {
  Phone& ann = Enter();
  // 101 is the daily quest, 301 the main one, and 201 and 202 are errands. All four are finished
  // before Return, so the game comes back with their rewards ready to claim.
  for (const int32_t id : {101, 301, 201, 202}) Finish(1, id);
  Return(ann);
  OpenQuests(ann);
  const int32_t coins = CoinsOf(ann);
  // Besides waiting, each call checks that the loading screen has gone. A request without an
  // answer must not lock the player out.
  const auto settle = [&](double seconds) {
    ann.Wait(seconds);
    EXPECT_FALSE(ann.Shows("VornLayerLoadingInGame"));
  };

  // First case: the lobby answers, but with a refusal. The player sees the message for it, and the
  // quest stays claimable, since the third case claims the same one.
  Lobby().Make({.Status = peer::Refusal::Maintenance});
  ann.Tap("Daily Quest Group/ClaimButton");
  settle(0.5);
  EXPECT_TRUE(ann.Shows(data::ErrorMessageSystem::I().Get(peer::Refusal::Maintenance)));

  Lobby().Make({.IsSilent = true});
  // The lobby will refuse the request.
  TaskOf(1, 301).Status = UserAchievementStatus::Inprogress;
  // Second case: no answer comes at all. The game has to give up by itself and say so within 15
  // seconds, without adding coins on its own account.
  ann.Tap("Main Quest Group/ClaimButton");
  EXPECT_TRUE(HallTest::Reads(ann, "TIME_OUT", 15));
  settle(0.5);
  EXPECT_EQ(CoinsOf(ann), coins);

  // Third case: the answer takes 12 seconds. After 10.5 the game has stopped waiting and shows the
  // old amount. After 3 more, at 13.5, the late answer has arrived and its 50 coins are added.
  Lobby().Make({.Delay = 12});
  ann.Tap("Daily Quest Group/ClaimButton");
  settle(10.5);
  EXPECT_EQ(CoinsOf(ann), coins);
  settle(3);
  EXPECT_EQ(CoinsOf(ann), coins + 50);
  EXPECT_TRUE(ann.Shows("Daily Quest Group/Clear"));

  Lobby().Make({});
  ann.Use();
  // Fourth case: three claims without a pause, the last repeating the first. 201 and 202 pay 200
  // together, so the total is 50 + 200 above the start. Any more would mean that 201 was paid
  // twice.
  for (const int32_t id : {201, 202, 201}) Manager(ann).CollectReward(id);
  settle(1);
  EXPECT_EQ(CoinsOf(ann), coins + 50 + 200);
  // The game could show the right sum and still differ from the books, so the lobby's own count is
  // checked too.
  EXPECT_EQ(Lobby().Read(1).Coins, coins + 50 + 200);
}

// New daily quests must come in two ways: to a player who is in the hall at midnight, and to one
// who signs in on a later day.
TEST_F(AchievementsTest, ANewDayBringsNewQuestsToWhoeverLooksOrComesBack) {
  Phone& ann = Enter();
  for (const int32_t id : {101, 201}) Finish(1, id);
  Return(ann);
  OpenQuests(ann);
  ann.Tap("Daily Quest Group/ClaimButton");
  ann.Wait(0.5);
  ann.Tap("HeadPanel/CloseButton");
  // Looks up the row of each quest the game holds and keeps the ids of the daily ones. As a set
  // they can be compared regardless of order. Find is dereferenced unchecked, so each quest needs
  // a row in the table.
  const auto daily = [&] {
    std::set<int32_t> ids;
    for (const auto& quest : Manager(ann).UserQuests) {
      const auto row = *Manager(ann).QuestDict.Find(quest->AchievementId);
      if (row->SubType == data::AchievementSubType::Daily) ids.insert(row->Id);
    }
    return ids;
  };
  const std::set<int32_t> today = daily();
  // At most three units are shown, starting with the largest that is not zero. 93'784 is 86'400 +
  // 2 * 3'600 + 3 * 60 + 4, so the 4 seconds are dropped, while 7'325 is 2 * 3'600 + 2 * 60 + 5
  // and keeps them. A zero after the first unit stays, as in "1d 0h 0min".
  const std::pair<int64_t, const char*> countdowns[] = {{93'784, "1d 2h 3min"},
                                                        {86'400, "1d 0h 0min"},
                                                        {7'325, "2h 2min 5s"},
                                                        {60, "1min 0s"},
                                                        {59, "59s"},
                                                        {0, "0s"}};
  for (const auto& [seconds, text] : countdowns) {
    EXPECT_EQ(ui::quests::AchievementUI::CountdownText(seconds), text);
  }

  // Midnight passes while the player is in the hall.
  Lobby();
  peer::Clock::MoveOn(1);
  ann.Use();
  // MoveOn shifts the clock of the peers only. The game keeps its own offset to the server time,
  // which has to move by the same day, or the quest screen would still see the old date.
  data::UserCache()->ServerTimeOffset -= peer::Clock::SecondsPerDay;
  OpenQuests(ann);
  Picture("quests-tomorrow");
  const std::set<int32_t> tomorrow = daily();
  // The selection changes but not its size: a new day replaces the daily quests and does not add
  // to them.
  EXPECT_NE(tomorrow, today);
  EXPECT_EQ(tomorrow.size(), today.size());
  // Yesterday this quest was claimed. TaskOf would throw if it were missing, so it is there again
  // and starts over. Errand 201, finished but not claimed, keeps its status across the same
  // midnight.
  EXPECT_EQ(TaskOf(1, FirstBell).Status, UserAchievementStatus::Inprogress);
  EXPECT_EQ(TaskOf(1, 201).Status, UserAchievementStatus::Finished) << "errands stay";
  EXPECT_FALSE(ann.Shows("Daily Quest Group/Clear"));

  Lobby();
  peer::Clock::MoveOn(1);
  Return(ann);
  // The second day passes before the sign-in, so here the new quests come with the return. Nothing
  // is left to refresh, and the manager has to say so by returning false.
  EXPECT_NE(daily(), tomorrow);
  ann.Use();
  EXPECT_FALSE(Manager(ann).RefreshDailyQuests());
}

// Tasks of one chain share a count. The follower has to start with everything counted so far,
// unless it counts something else.
TEST_F(AchievementsTest, AFollowerGoesOnWithWhatItsChainHasCounted) {
  constexpr int32_t Ten = 501, Hundred = 502, Pages = 401, NextPage = 402;
  Phone& ann = Enter();
  const auto play = [&](int32_t times) {
    auto& achievements = Lobby().Get<peer::Achievements>();
    Lobby().Do([&] { achievements.Count(1, net::StatActionKey::PlayGame, times); });
  };
  const auto claim = [&](int32_t id) {
    ann.Use();
    Manager(ann).CollectReward(id);
    ann.Wait(1);
  };
  play(7);
  play(33);
  ann.Wait(0.5);
  // Reads the game's own list, not the books. The -1 tells a task that is missing from one whose
  // progress is 0, which matters for the last check of the test.
  const auto shown = [&](int32_t id) {
    for (const auto& record : Manager(ann).UserAchievements) {
      if (record->AchievementId == id) return record->Progress;
    }
    return -1;
  };
  // 7 + 33 matches make 40, but a task shows no more than its goal of 10. The surplus isn't lost:
  // once the first is claimed, its follower shows 40.
  EXPECT_EQ(shown(Ten), 10);
  claim(Ten);
  EXPECT_EQ(shown(Hundred), 40);
  // With 500 more the chain stands at 540. That is enough for task 506 to be finished without
  // another match.
  play(500);
  claim(Hundred);
  EXPECT_EQ(TaskOf(1, 506).Status, UserAchievementStatus::Finished);

  // Here the follower belongs to a different count, so the 30 of its predecessor must not be
  // carried over. The progress has to be 0 and not -1, which would mean that it never appeared.
  TaskOf(1, Pages).Progress = 30;
  Finish(1, Pages);
  claim(Pages);
  EXPECT_EQ(shown(NextPage), 0) << "it counts something else";
}

TEST_F(AchievementsTest, WhatAPlayerWearsIsNotCountedAgainAndAgain) {
  constexpr int32_t UsefulCard = 303;
  Phone& ann = Enter();
  // The task is put into the books by hand, so the test does not depend on whether a new player
  // would have it.
  TasksOf(1).All.push_back({.AchievementId = UsefulCard});
  peer::Profile& profile = Lobby().ProfileOf(1);
  // The last item the player owns goes into the card slot. This needs a profile with at least one
  // item and one loadout.
  profile.Loadouts.at(0).CardUids = {profile.Items.back().Id};
  // The card stays on for four seconds, long enough for repeated looks at the profile to show. One
  // worn card has to count as 1, however long it is worn.
  ann.Wait(4);
  EXPECT_EQ(TaskOf(1, UsefulCard).Status, UserAchievementStatus::Finished);
  EXPECT_EQ(TaskOf(1, UsefulCard).Progress, 1);
}

TEST_F(AchievementsTest, AnErrandIsSwappedForFreeAndThenForMarbles) {
  Phone& ann = Enter();
  OpenQuests(ann);
  // One way through the popup for both prices: the parameter is the button that is pressed, either
  // the free one or the paid one. The panel is scrolled first, so that the errand can be reached.
  const auto swap = [&](const char* button) {
    ann.Find("NormalQuestPanel")->GetComponent<engine::ScrollRect>()->SetVerticalPosition(0);
    ann.Wait(0.3);
    ann.Tap("Sub Quest Group/ChangeButton");
    ann.Wait(0.3);
    Picture(std::string("quests-swap-") + button);
    ann.Tap(std::string("ChangeQuestPopup/") + button);
    ann.Wait(0.6);
  };
  const std::string first = ann.TextOf("Sub Quest Group/Title");
  swap("FreeChangeButton");
  const std::string second = ann.TextOf("Sub Quest Group/Title");
  EXPECT_NE(second, first) << "the new errand takes the place of the old one";
  // The free swap is used up and the player has no crystals. The title must stay the same, so a
  // refused payment changes nothing.
  swap("ChangeButton");
  EXPECT_EQ(ann.TextOf("Sub Quest Group/Title"), second) << "there is no money for it";
  // 7 crystals are enough for one paid swap. The 2 that are left at the end show that it cost 5
  // and was charged once.
  Lobby().ProfileOf(1).Crystals = 7;
  swap("ChangeButton");
  EXPECT_NE(ann.TextOf("Sub Quest Group/Title"), second);
  EXPECT_EQ(ann.GetHall().Money.AmountOf(net::ZarnCurrency::Crystal), 2);
}

TEST_F(AchievementsTest, AQuestForVipsIsPaidToThemAlone) {
  constexpr int32_t FrontRow = 601;
  Lobby().ProfileOf(1).Crystals = 100;
  Phone& ann = Enter();
  Finish(1, FrontRow);
  Return(ann);
  OpenQuests(ann);
  ann.Tap("SpecialTab");
  // The quest is finished, but without VIP status its tab shows no dot. The claim then goes
  // straight to the manager, past the screen, and still must not bring any coins.
  EXPECT_FALSE(ann.Shows("SpecialTab/Dot"));
  Manager(ann).CollectReward(FrontRow);
  ann.Wait(1);
  EXPECT_EQ(CoinsOf(ann), 0);

  ann.Tap("SpecialQuestPanel/PremiumButton");
  Picture("quests-vip");
  ann.Tap("VIPPopup/ShopButton");
  ann.Tap("VIP Week");
  Picture("quests-vip-shop");
  ann.Tap("VornLayerDovelShop/ConfirmButton");
  ASSERT_TRUE(HallTest::Reads(ann, "PURCHASED_SUCCESS")) << ann.Log;
  ann.Tap("VornLayerDovelShop/CloseButton");
  const int32_t coins = CoinsOf(ann);
  OpenQuests(ann);
  ann.Tap("SpecialTab");
  ann.Tap("SpecialQuestPanel/ClaimButton");
  ann.Wait(1);
  EXPECT_GT(CoinsOf(ann), coins);
  // Ends the VIP time in the books while the quest screen stays open. The premium button has to
  // come back within 5 seconds without the screen being opened again.
  Lobby().ProfileOf(1).VipUntil = int32_t(peer::Clock::Now());
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("SpecialQuestPanel/PremiumButton"); }, 5))
      << "the time has run out while the screen is open";
}

TEST_F(AchievementsTest, TheBookForgetsWhichCardsWereShown) {
  Phone& ann = Enter();
  // Run twice, before and after the visit to the book, so that both openings take the same path
  // and their titles can be compared.
  const auto firstCard = [&] {
    OpenBook(ann);
    ann.Tap("CardTab");
    ann.Wait(0.5);
    return ann.TextOf("CardPage/TitleName");
  };
  const std::string first = firstCard();
  ann.Tap("CardPage/BackToggle");
  ann.Wait(0.2);
  Picture("book-no-cards");
  EXPECT_TRUE(HallTest::Reads(ann, "BOOK_NO_CARDS")) << "no card is worn on the back";
  // An empty filter leaves the card that was open before on the page, so the title does not
  // change.
  EXPECT_EQ(ann.TextOf("CardPage/TitleName"), first);
  ann.Tap("CardPage/LegToggle");
  ann.Wait(0.2);
  EXPECT_FALSE(HallTest::Reads(ann, "BOOK_NO_CARDS", 0));
  const std::string chosen = ann.TextOf("CardPage/TitleName");
  EXPECT_NE(chosen, first);
  ann.LoseConnection();
  ann.Wait(1);
  EXPECT_EQ(ann.TextOf("CardPage/TitleName"), chosen) << "she is still reading";
  // She leaves the book from another tab. Opened again, it must start with the first card and with
  // the filter for all cards on, not with the choice from the last visit.
  ann.Tap("MonsterTab");
  ann.Tap("VornLayerStudentBook/CloseButton");
  EXPECT_EQ(firstCard(), first);
  EXPECT_TRUE(ann.Find("CardPage/AllToggle")->GetComponent<engine::Toggle>()->IsOn());
}

// The screen is created and connected by the test itself. It goes through three states: no
// achievements, no topic chosen, and an open topic with a reward to claim.
TEST_F(AchievementsTest, AllAchievementsAreReadAndClaimedByTheirThemes) {
  constexpr int32_t Paid = 501, Reached = 507, Next = 508, Moths = 1004;
  Phone& ann = Enter();
  TaskOf(1, Paid).Status = UserAchievementStatus::Claimed;
  Finish(1, Reached);
  Finish(1, Moths);
  Return(ann);
  engine::Ref<ui::achievements::VornLayerAchievement> screen;
  ann.GetHall().Screens.Add("Achievement/VornLayerAchievement",
                            framework::Hidden | framework::Blocking, screen);
  ASSERT_TRUE(ann.WaitFor([&] { return ann.GetHall().Screens.IsReady(); }));
  auto& manager = Manager(ann);
  // Connects both directions: the manager tells the screen what has changed, and the screen passes
  // claims to the manager. Without the first, the list would stay old after a claim, and without
  // the second the button would do nothing.
  manager.OnUpdatingAchievement.Add(&*screen,
                                    &ui::achievements::VornLayerAchievement::UpdateAchievement);
  screen->OnCollectingReward = [&](int32_t id) { manager.CollectReward(id); };
  // The empty list comes first, to see the message for it. The real records follow below, and
  // Reset then has to lead to the request to choose a topic.
  screen->Initialize({}, manager.AchievementDict);
  screen->DialogShow();
  ann.Wait(0.5);
  Picture("achievements-none");
  EXPECT_TRUE(HallTest::Reads(ann, "BOOK_EMPTY"));

  screen->Initialize(manager.UserAchievements, manager.AchievementDict);
  screen->Reset();
  ann.Wait(0.5);
  Picture("achievements-closed");
  EXPECT_TRUE(HallTest::Reads(ann, "ACHIEVEMENT_CHOOSE_TOPIC"));
  EXPECT_FALSE(ann.Shows("AchievementPool/Title"));
  const auto nameOf = [&](int32_t id) { return (*manager.AchievementDict.Find(id))->Name; };
  ann.Tap((*manager.AchievementDict.Find(Reached))->Topic);
  ann.Wait(0.5);
  Picture("achievements-open");
  EXPECT_FALSE(HallTest::Reads(ann, "ACHIEVEMENT_CHOOSE_TOPIC", 0));
  EXPECT_EQ(ann.TextOf("AchievementPool/Title"), nameOf(Reached)) << "it comes first";
  const int32_t coins = CoinsOf(ann);
  ann.Tap("GeneralPage/ClaimButton");
  ann.Wait(1);
  EXPECT_GT(CoinsOf(ann), coins);
  // After the claim the paid achievement gives up the first place, and its follower, 508, appears
  // on the page. The dot goes as well, while the one on the other tab stays for the reward that
  // still waits there.
  EXPECT_NE(ann.TextOf("AchievementPool/Title"), nameOf(Reached));
  EXPECT_TRUE(ann.Shows("GeneralPage/" + nameOf(Next)));
  EXPECT_FALSE(ann.Shows("GeneralTab/Dot"));

  EXPECT_TRUE(ann.Shows("CollectionTab/Dot"));
  ann.Tap("CollectionTab");
  ann.Tap((*manager.AchievementDict.Find(Moths))->Topic);
  // The sub-topic is added by hand, to see that the page can show one below a topic.
  ann.Find("CollectionPage/Topic")
      ->GetComponent<ui::achievements::AchievementTopicUI>()
      ->CreateSubTopic("In the yard");
  ann.Wait(0.5);
  Picture("achievements-collections");
  EXPECT_TRUE(ann.Shows("CollectionPage/In the yard"));
  EXPECT_EQ(ann.TextOf("AchievementPool/Title"), nameOf(Moths));
}

// Checks the whole table, both against the screens and against the events that count for it.
class AchievementTableTest : public AchievementsTest {
 protected:
  using Rows = std::vector<engine::Shared<data::Achievement>>;

  // Quests and achievements come from two tables. The rows are put into one list so that the test
  // can treat them alike.
  static Rows AllRows(Phone& phone) {
    Rows rows;
    for (const auto* table : {&Manager(phone).QuestDict, &Manager(phone).AchievementDict}) {
      for (const auto& [id, row] : *table) rows.push_back(row);
    }
    return rows;
  }
  static std::set<std::string> TextsBelow(engine::Object& screen) {
    std::set<std::string> texts;
    for (const auto& label : screen.GetComponentsInChildren<engine::Label>(true)) {
      texts.insert(label->Text);
    }
    return texts;
  }
  // Opens everything in the student book and returns the names and topics that it shows.
  std::set<std::string> ReadBook(Phone& phone) {
    std::set<std::string> texts;
    for (const char* tab : {"AchievementTab", "MonsterTab", "CardTab", "MaterialTab", "StoryTab"}) {
      phone.Tap(tab);
      phone.Wait(0.2);
      Picture(std::string("book-full-") + tab);
      const auto pages = phone.Find("Pages");
      texts.merge(TextsBelow(*pages));
      // Toggles that are already on have been read with the tab. Those below "Filters" are skipped
      // because they choose among the entries and don't open any. After each remaining toggle the
      // page is read again, since another one may close what this one has opened.
      for (const auto& toggle : pages->GetComponentsInChildren<engine::Toggle>()) {
        if (toggle->IsOn() || toggle->GetObject().Parent()->Name() == "Filters") continue;
        toggle->SetOn(true);
        phone.Wait(0.1);
        texts.merge(TextsBelow(*pages));
      }
    }
    return texts;
  }
  // Returns the result of a match in which the player has done everything at least once.
  static net::UserEndMatchData BusyMatch(Phone& phone) {
    phone.Use();
    battle::DynamicStatistics tallies;
    // One kill of every kind of monster, and below one piece of every material, so that rows tied
    // to a single kind are reached too.
    for (const auto& monster : peer::RowsOf<data::CharacterMonster>())
      tallies.PveKillAmount[monster->Id] = 1;
    tallies.PvpClassKillAmount = {{101, 1}};
    tallies.HealAmount = tallies.ReviveAmount = {{2, 1}};
    tallies.ChestAmount = {{3001, 1}};
    tallies.UseItemAmount = tallies.BuyItemAmount = {{1001, 1}};
    tallies.QuickChatMessageTypeAmount = {{data::ZarnMessageType::Text, {{1, 1}}},
                                          {data::ZarnMessageType::Emote, {{17, 1}}}};
    for (const auto& item : peer::RowsOf<data::Item>()) {
      if (item->Type == net::ItemType::Material)
        tallies.CollectAmount[net::ItemGroupType::Material][item->Id] = 1;
    }
    tallies.FinishingPlace = 30;
    net::UserEndMatchData result;
    result.UserId = 1;
    // The tallies pass through the calculator of the battle server, so the test also covers the
    // step from raw counts to the actions that tasks listen to.
    result.UserActionStats = battle::server::StatsCalculator::CalculateUserActionStats(
        {.Tallies = tallies, .UserId = 1, .Rank = 1}, 101, 30, 1);
    return result;
  }
};

TEST_F(AchievementTableTest, EveryRowHasAScreenThatShowsItAndSomethingThatMovesIt) {
  Phone& ann = Enter();
  const Rows rows = AllRows(ann);
  const net::UserEndMatchData match = BusyMatch(ann);
  peer::Tasks& tasks = TasksOf(1);
  // The player's own tasks are replaced by one for each row of both tables, including those that
  // would only come later in a chain.
  tasks = {};
  for (const auto& row : rows) tasks.All.push_back({.AchievementId = row->Id});
  Lobby().Get<peer::Progress>().Credit(match, false);
  // What a match can't bring about is done here: a friend, a better skill, more coins, cards and a
  // full loadout. These are plain changes to the profile, which the lobby has to notice by itself.
  peer::Profile& profile = Lobby().ProfileOf(1);
  profile.Friends = {2};
  profile.Skills = {{.Id = 101, .Level = 2}};
  for (const auto action : {net::StatActionKey::Craft, net::StatActionKey::Login}) {
    Lobby().Get<peer::Achievements>().Count(1, action);
  }
  profile.Coins += 1;
  for (const auto& card : peer::RowsOf<data::Equipment>()) {
    if (card->Type == net::EquipmentType::Card) peer::Give(profile, "Equipment", card->Id);
  }
  profile.Loadouts.at(0).CardUids = profile.Loadouts.at(0).FashionUids = {profile.Items.back().Id};
  const auto recipe = peer::RowsOf<data::AlchemyMain>().front();
  // Gives the player all ingredients of the first recipe, in the quantities it asks for. Otherwise
  // the crafting below would be refused and could not count.
  for (const auto& part : peer::RowsOf<data::AlchemyDetail>()) {
    if (part->AlchemyId != recipe->Id) continue;
    peer::Give(profile, peer::Goods(part->MaterialType, part->ItemId, part->Quantity));
  }
  Finish(1, FirstBell);
  Return(ann);
  // Claiming a quest and crafting are events of their own, so they go through the game and not
  // through the books.
  Manager(ann).CollectReward(FirstBell);
  ann.GetHall().Get<ShopFeature>().Client().CraftItem(recipe->Id);
  ann.Wait(2);
  for (const auto& task : TasksOf(1).All) {
    // A row that stays at 0 has no event that counts for it, and the message names its id.
    EXPECT_GT(task.Progress, 0) << "nothing moves " << task.AchievementId;
  }

  OpenQuests(ann);
  Picture("quests-full");
  std::set<std::string> shown = TextsBelow(*ann.Find("VornLayerQuest"));
  ann.Tap("HeadPanel/CloseButton");
  OpenBook(ann);
  shown.merge(ReadBook(ann));
  for (const auto& row : rows) {
    using enum data::AchievementSubType;
    // Steps of a collection are listed under their topic, so the topic is searched for instead of
    // the name.
    const bool isStep = row->SubType == CollectionMonster || row->SubType == CollectionCard ||
                        row->SubType == CollectionMaterial;
    EXPECT_TRUE(shown.contains(isStep ? row->Topic : row->Name)) << "no screen shows " << row->Id;
  }
  EXPECT_TRUE(ann.Shows("MonsterTab/Dot"));
  ann.Tap("MonsterTab");
  ann.Tap("MonsterPage/ClaimAllButton");
  ann.Wait(1);
  EXPECT_FALSE(ann.Shows("MonsterTab/Dot"));
}

}  // namespace
}  // namespace hall

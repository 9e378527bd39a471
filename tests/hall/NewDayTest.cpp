/*
 * Moves simulated phones and the servers they talk to across midnights, month ends and term ends,
 * and checks that quests, the pass, letters, calendars and rentals change over on both sides.
 * EnterOn signs a phone in on a date, SetDate later moves all clocks together, and Wait or WaitFor
 * gives the change time to reach the phone. Global calls act on the side that was used last:
 * Lobby() selects the servers and Use() a phone, so the order of these calls matters. The scripted
 * tests each follow one event, while RandomDaysTest draws random deeds and compares the player's
 * wealth before and after them.
 */
#include <random>

#include "../../peers/Clock.h"
#include "../../peers/Term.h"
#include "../../peers/lobby/Achievements.h"
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Calendars.h"
#include "../../peers/lobby/Describe.h"
#include "../../peers/lobby/Mailbox.h"
#include "../../peers/lobby/Periods.h"
#include "../../peers/lobby/Progress.h"
#include "../../peers/lobby/Tables.h"
#include "../SetClock.h"
#include "HallTest.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/tables/ItemTables.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/mail/VornMailboxManager.h"
#include "hall/features/AchievementFeature.h"
#include "hall/features/NewDayFeature.h"
#include "hall/features/ShopFeature.h"
#include "ui/progression/Dates.h"
#include "ui/progression/mail/VornMailInventory.h"
#include "ui/progression/pass/VornLayerSchoolPass.h"

namespace hall {
namespace {

using net::ZarnCurrency;
using Status = net::UserAchievementStatus;

constexpr int32_t FirstBell = 101;  // a daily quest

class NewDayTest : public HallTest {
 protected:
  // Sets the date of all phones and of the servers.
  void SetDate(const std::string& text) {
    // SetClock changes the clock of whichever side is current, so the servers and each phone are
    // selected in turn. The last phone stays current afterwards.
    Lobby();
    SetClock(text);
    for (Phone& phone : m_Phones) {
      phone.Use();
      SetClock(text);
    }
  }
  Phone& EnterOn(const std::string& text) {
    Phone& phone = AddPhone();
    SetDate(text);
    phone.SignIn();
    phone.AwaitHall();
    SetDate(text);  // downloads may have taken long
    return phone;
  }
  peer::Tasks& TasksOf(int32_t userId) { return Lobby().GetBooks().Edit<peer::Tasks>(userId); }
  // Credits a match that finishes the quest for the first match of the day.
  void PlayMatch(int32_t userId) {
    // Goes straight to the servers' Progress without a battle, so the phone learns of it only
    // afterwards and a test has to wait before looking at it.
    net::UserEndMatchData result;
    result.UserId = userId;
    result.SchoolPassExp = 60;
    result.UserActionStats = {net::UserActionStat::Create(net::StatActionKey::PlayGame, 1)};
    Lobby().Get<peer::Progress>().Credit(result, false);
  }
  static economy::VornAchievementManager& Quests(Phone& phone) {
    return phone.GetHall().Get<AchievementFeature>().Manager();
  }
  static void OpenMenu(Phone& phone, const std::string& button) {
    if (!phone.CanTap(button)) phone.Tap("SubMenuButton");
    phone.Tap(button);
    phone.Wait(0.6);
  }
};

TEST_F(NewDayTest, AtMidnightAnOpenScreenShowsTheNewQuestsAndALetterBringsTheOldReward) {
  constexpr int32_t GuestOfHonour = 602;  // five matches, for VIPs
  Phone& ann = EnterOn("2027-05-21 12:00");
  const auto hasFinishedForVips = [&] {
    return std::ranges::any_of(Quests(ann).UserQuests, [](const auto& quest) {
      return quest->AchievementId == GuestOfHonour && quest->Status == Status::Finished;
    });
  };
  // VIP status ends at 13:00, long before midnight: the quest is finished under it, and its reward
  // still has to arrive afterwards.
  Lobby().ProfileOf(1).VipUntil = int32_t(peer::Clock::Now()) + 3600;
  for (int match = 0; match < 5; ++match) PlayMatch(1);
  ann.Wait(1);
  EXPECT_TRUE(hasFinishedForVips());
  OpenMenu(ann, "AssignmentButton");
  EXPECT_TRUE(ann.Shows("Daily Quest Group/ClaimButton"));
  // 2027-05-21 is a Friday. Seconds after noon, just under 12 hours remain to midnight, 2 days and
  // 12 hours to the end of Sunday, and 9 days and 12 hours to the end of May 30.
  EXPECT_THAT(ann.TextOf("Daily Quest Group/Status"), testing::StartsWith("11h 59min"));
  EXPECT_THAT(ann.TextOf("Weekly Quest Group/Status"), testing::StartsWith("2d 11h"));
  EXPECT_THAT(ann.TextOf("Limited Quest Group/Status"), testing::StartsWith("9d 11h"));
  // One exchange counts as used on both sides, so the zeros after midnight prove a reset on the
  // phone and on the servers separately.
  Quests(ann).OnUpdateChangeQuestAmount(Quests(ann).ChangeQuestAmount = 1);
  TasksOf(1).QuestChanges = 1;
  SetDate("2027-05-21 23:59:57");
  ASSERT_TRUE(ann.WaitFor([&] { return !ann.Shows("Daily Quest Group/ClaimButton"); }, 12));
  Picture("new-day-quests");
  EXPECT_EQ(Quests(ann).ChangeQuestAmount, 0) << "the day's first exchange is free";
  EXPECT_EQ(TasksOf(1).QuestChanges, 0) << "pays what is shown";
  EXPECT_FALSE(hasFinishedForVips()) << "the letter has paid it";

  ann.Tap("HeadPanel/CloseButton");
  OpenMenu(ann, "MailboxButton");
  Picture("new-day-letter");
  EXPECT_TRUE(ann.Shows(data::LocalizeSystem::Get("MAIL_EARNED_TITLE")));
  Quests(ann).CollectReward(FirstBell);
  EXPECT_TRUE(ann.WaitFor(
      [&] { return ann.Shows(data::ErrorMessageSystem::I().Get(peer::Refusal::PeriodIsOver)); },
      5));
}

TEST_F(NewDayTest, ThePassWarnsBuyersBeforeItsEndAndBeginsAnewWhileItIsOpen) {
  // The tables contain the present term.
  const auto today = engine::DateTime::FromUnixSeconds(std::time(nullptr)).ToLocal();
  const engine::DateTime end = peer::Term::Of(today).End;
  peer::Profile& ranked = Lobby().ProfileOf(1);
  ranked.RankMatchCount = peer::Progress::PlacementMatches();
  ranked.AnnouncedTier = 2;
  ranked.ClaimedTiers = {1, 2};
  Phone& ann = EnterOn(end.AddDays(-20).ToText());
  Lobby().ProfileOf(1).PassExp = 400;
  // Leaves the pass screen open and closes only the upgrade window. After the first call the test
  // therefore closes the screen itself; after the second it stays open to be watched as the term
  // ends.
  const auto warns = [&] {
    OpenMenu(ann, "SchoolPassButton");
    ann.Tap("UpgradeButton");
    ann.Wait(0.5);
    const bool isWarning = ann.Shows("UpgradeWindow/EndText");
    if (isWarning) Picture("new-day-pass-end");
    ann.Tap("UpgradeWindow/CloseButton");
    return isWarning;
  };
  EXPECT_FALSE(warns());
  ann.Tap("VornLayerSchoolPass/CloseButton");
  SetDate(end.AddSeconds(-60).ToText());
  EXPECT_TRUE(warns());
  EXPECT_EQ(ann.TextOf("VornLayerSchoolPass/LevelText"), "2");
  Lobby().ProfileOf(1).Pass.IsPremium = true;
  SetDate(end.AddSeconds(-2).ToText());
  ASSERT_TRUE(ann.WaitFor([&] { return ann.TextOf("VornLayerSchoolPass/LevelText") == "1"; }, 15));
  ann.Wait(1);
  ASSERT_EQ(Lobby().Read(1).Letters.size(), 1U);
  EXPECT_EQ(Lobby().Read(1).Letters[0].Gifts.size(), 3U) << "money, megaphones and a hat";
  // The lines above made the servers current, but the texts and UserCache below belong to the
  // phone.
  ann.Use();
  const peer::Term next = peer::Term::Of(today).Later(1);
  EXPECT_EQ(ann.TextOf("VornLayerSchoolPass/DateText"), ui::DateText(next.End, "yyyy"));
  EXPECT_EQ(ann.TextOf("SeasonText"), engine::Format("Season {0} ends on :", next.Number()));
  EXPECT_EQ(data::UserCache()->CurrentCharacterFullData()->Data->UserScore->RankMatchCount, 0);
}

TEST_F(NewDayTest, IsNoticedOnceAlsoAtTheEndOfAMonth) {
  Phone& ann = EnterOn("2030-01-30 12:00");
  std::vector<int> days;
  // Notes the day that the phone's quests show at the moment of the notice, so the list proves
  // both that each day is announced once and that the quests have moved on by then.
  ann.GetHall().Get<NewDayFeature>().OnNewDay.Add(
      this, [&] { days.push_back(Quests(ann).Today().Day()); });
  // From January 31 to February 1 the day number falls, so a comparison that waited for a larger
  // number would miss this midnight.
  for (const char* date : {"2030-01-31 12:00", "2030-02-01 12:00", "2030-02-02 12:00"}) {
    SetDate(date);
    ann.Wait(16);
  }
  SetDate("2030-02-03 12:00");
  ASSERT_TRUE(ann.WaitFor([&] { return Quests(ann).Today().Day() == 3; }, 8));
  Lobby().Make({.Status = peer::Refusal::Failed});
  ann.Wait(16);
  EXPECT_THAT(days, testing::ElementsAre(31, 1, 2, 3));
}

TEST_F(NewDayTest, ADayWithoutQuestsHasADateToo) {
  Phone& ann = Enter();
  economy::VornAchievementManager quests;
  quests.Setup(nullptr, Quests(ann).DailyResetTime, 0);
  EXPECT_EQ(quests.Today(), Quests(ann).Today());
}

TEST_F(NewDayTest, WhoeverLosesTheLineOvernightGetsTheCalendarsInTheMorning) {
  Lobby().Get<peer::Calendars>().IsOpen = true;
  Phone& ann = EnterOn("2027-05-28 22:00");
  const auto closeAll = [&] {
    int count = 0;
    for (; ann.Shows("VornLayerDailyLogin"); ++count) ann.Tap("VornLayerDailyLogin/CloseButton");
    return count;
  };
  ann.Reach("VornLayerDailyLogin/CloseButton");
  EXPECT_EQ(closeAll(), 1);
  ann.SetPlugged(false);
  // The phone must be offline before the date moves, or it would pass midnight connected.
  ASSERT_TRUE(ann.WaitFor([&] { return ann.Shows("VornLayerReconnect"); }));
  SetDate("2027-05-29 07:00");
  ann.Wait(12);
  ann.SetPlugged(true);
  ann.Reach("VornLayerDailyLogin/CloseButton", 60);
  EXPECT_EQ(closeAll(), 3);
}

TEST_F(NewDayTest, ARentalBeginsWhenItIsCollected) {
  constexpr int32_t StrawHat = 2201, Day = 24 * 3600;
  Phone& ann = EnterOn("2027-05-10 12:00");
  peer::Profile::Item hat = peer::Goods("Equipment", StrawHat);
  Lobby();
  // The rental is to end a day after posting, at noon on May 11, but is collected on May 20. What
  // counts is its length of one day, so afterwards it must end around noon on May 21, not in the
  // past.
  hat.ExpireDate = int32_t(peer::Clock::Now()) + Day;
  peer::Post(Lobby().ProfileOf(1), {.Title = "MAIL_GRANT_TITLE", .Gifts = {hat}});
  SetDate("2027-05-20 12:00");
  ann.Wait(1);
  economy::VornMailboxManager::I().OnReadRequest({1});
  ann.Wait(2);
  Lobby();
  const peer::Profile::Item& rental = Lobby().Read(1).Items.back();
  EXPECT_EQ(rental.ItemId, StrawHat);
  EXPECT_NEAR(rental.ExpireDate, peer::Clock::Now() + Day, 5);
}

// A player who earns, collects, buys and gives things away in any order, while days and terms pass,
// the clock goes back and the servers start again.
class RandomDaysTest : public NewDayTest, public testing::WithParamInterface<unsigned> {
 protected:
  using Amounts = std::map<int32_t, int64_t>;  // by the item's id; money has its own ids below 10

  // A reward that opens by force counts as its contents: 2 of one that holds 50 coins add 100
  // under the coins' id. Any other counts as itself, and an id without a row adds nothing.
  static void AddReward(Amounts& amounts, int32_t rewardId, int64_t count) {
    const auto reward = peer::FindRow<data::Reward>(rewardId);
    if (!reward) return;
    if (!reward->IsForceOpen) return void(amounts[rewardId] += count);
    for (const auto& detail : reward->RewardDetails) {
      amounts[detail->RewardKeyValue] += count * detail->RewardAmount;
    }
  }
  // Other quests and achievements also finish when a reward is collected.
  static bool EndsWithItsDay(int32_t questId) {
    using enum data::AchievementSubType;
    const auto row = peer::FindRow<data::Achievement>(questId);
    return row->SubType == Daily || row->SubType == Weekly || row->SubType == Limited;
  }
  // Everything that the player owns, has in the mailbox or could collect. The points for the pass
  // are under 0, and the levels that they open are included.
  Amounts Wealth() {
    // A free deed only moves value between these places. A finished quest worth 50 coins counts
    // here as 50; once collected it is no longer Finished and the balance holds 50 more, so the
    // sum is the same.
    const peer::Profile& profile = Lobby().Read(1);
    Amounts all = Owned(profile);
    for (const auto& letter : profile.Letters) {
      for (const auto& gift : letter.Gifts) all[gift.ItemId] += gift.Amount;
    }
    for (const auto& task : TasksOf(1).All) {
      if (task.Status != Status::Finished || !EndsWithItsDay(task.AchievementId)) continue;
      const auto row = peer::FindRow<data::Achievement>(task.AchievementId);
      for (const auto& entry : row->AchievementRewards) AddReward(all, entry->RewardId, 1);
    }
    // Points still promised by letters and quests count as earned. With 380 points in the profile
    // and 60 promised, a level at 400 is included already, so collecting them later changes
    // nothing. The exchange also clears id 0, which is no possession.
    const int64_t points = profile.PassExp + std::exchange(all[0], 0);
    for (const auto& level : peer::RowsOf<data::SchoolPassDetail>()) {
      if (level->Xp > points) continue;
      const auto has = [&](const auto& claims) { return std::ranges::count(claims, level->Level); };
      if (!has(profile.Pass.FreeClaims)) {
        AddReward(all, level->StandardRewardId, level->StandardRewardAmount);
      }
      if (profile.Pass.IsPremium && !has(profile.Pass.PremiumClaims)) {
        AddReward(all, level->PremiumRewardId, level->PremiumRewardAmount);
      }
    }
    // Two maps are equal only if they have the same keys, so an entry of 0 would differ from a
    // missing one.
    std::erase_if(all, [](const auto& entry) { return entry.second == 0; });
    return all;
  }
  static Amounts Owned(const peer::Profile& profile) {
    Amounts owned;
    for (const auto& balance : peer::DescribeBalances(profile)) {
      owned[int32_t(balance->CurrencyId)] = balance->Amount;
    }
    for (const auto& thing : profile.Items) {
      const auto inventory = peer::InventoryOf(profile, thing);
      if (inventory != net::InventoryType::Appearance) owned[thing.ItemId] += thing.Amount;
    }
    return owned;
  }
  int Draw(int count) { return int(m_Random() % unsigned(count)); }
  void ClaimQuest(Phone& phone) {
    for (const auto& quest : Quests(phone).UserQuests) {
      const int32_t id = quest->AchievementId;
      if (economy::IsClaimable(*quest) && EndsWithItsDay(id))
        return Quests(phone).CollectReward(id);
    }
  }
  void ClaimLevel(Phone& phone) {
    phone.Use();
    // Picks level 2, 3 or 4 whether or not it is open or already claimed. A refused claim must
    // leave the wealth as it was, too.
    engine::FindFirst<ui::VornLayerSchoolPass>(true)->OnClaimReward(2 + Draw(3), Draw(2) == 0);
  }
  void CollectMail(Phone& phone) {
    auto letters = engine::List<int32_t>::New();
    // Reading the letters makes the servers current, so the phone is selected again before it
    // sends the request.
    for (const auto& letter : Lobby().Read(1).Letters) letters.Add(letter.Id);
    phone.Use();
    if (!letters.IsEmpty()) economy::VornMailboxManager::I().OnReadRequest(letters);
  }
  void BuyPack(Phone& phone) {
    constexpr int32_t CardPack = 2, Ticket = 202;
    economy::BaseShopItem pack{.ItemId = CardPack, .IsKeepInInventory = true};
    pack.TicketItem = peer::FindRow<data::Item>(Ticket);
    phone.GetHall().Get<ShopFeature>().Client().PurchasePack(pack,
                                                             economy::ZarnShopPage::DovelShop);
  }
  void SendGift(Phone& phone) {
    phone.Use();
    for (const auto& slot : economy::VornInventoryManager::I().MailInventoryList) {
      // Takes the first thing that has a type for the mail and sends one piece of it; if there is
      // none, nothing is sent.
      if (ui::VornMailInventory::InventoryTypeOf(*slot).empty()) continue;
      net::SendMailRequest gift;
      gift.UserId = 2;
      gift.ItemUID = slot->UID;
      gift.InventoryType = ui::VornMailInventory::InventoryTypeOf(*slot);
      gift.Quantity = 1;
      return economy::VornMailboxManager::I().SendMailRequest(gift, slot->ItemId);
    }
  }

  std::mt19937 m_Random{GetParam()};
};

TEST_P(RandomDaysTest, NothingEarnedIsLostOrPaidTwiceAndThePhoneKnowsIt) {
  Lobby().ProfileOf(1).Friends = {2};
  Lobby().ProfileOf(2).Friends = {1};
  peer::Give(Lobby().ProfileOf(1), ZarnCurrency::Coin, 3000);
  peer::Give(Lobby().ProfileOf(1), ZarnCurrency::Crystal, 3000);
  Phone& ann = EnterOn("2027-05-26 12:00");
  // The date last set, not the running time. After "midnight" it is still 23:59:59 of the old day,
  // so drawing that deed twice in a row sets the clock back by a few seconds.
  auto now = *engine::DateTime::TryParse("2027-05-26 12:00");
  const auto moveTo = [&](const engine::DateTime& date) { SetDate((now = date).ToText()); };
  const auto screen = [&] {
    ann.Use();
    return engine::FindFirst<ui::VornLayerSchoolPass>(true);
  };
  struct Deed {
    const char* Name;
    bool IsFree;  // the player is neither richer nor poorer afterwards
    std::function<void()> Do;
  };
  const Deed deeds[] = {
      {"a match", false, [&] { PlayMatch(1); }},
      {"a quest", true, [&] { ClaimQuest(ann); }},
      {"a level", true, [&] { ClaimLevel(ann); }},
      {"the mail", true, [&] { CollectMail(ann); }},
      {"a boost", false, [&] { screen()->OnPurchaseBoost(1); }},
      {"the premium pass", false, [&] { screen()->OnPurchaseUpgrade(1); }},
      {"a pack", false, [&] { BuyPack(ann); }},
      {"a gift", false, [&] { SendGift(ann); }},
      {"midnight", true,
       [&] {
         moveTo(*engine::DateTime::FromCalendar(now.Year(), now.Month(), now.Day(), 23, 59, 59));
       }},
      {"three days", true, [&] { moveTo(now.AddDays(3)); }},
      {"a night without a line", true,
       [&] {
         // The phone has to be offline when the day changes; the 20 seconds at the end let it come
         // back before the comparison.
         ann.SetPlugged(false);
         ann.Wait(15);
         moveTo(now.AddDays(1));
         ann.SetPlugged(true);
         ann.Wait(20);
       }},
      {"a trial of tomorrow", true,
       [&] { Lobby().Do([&] { Lobby().Get<peer::Periods>().MoveOn(1); }); }},
      {"an hour back", true, [&] { moveTo(now.AddSeconds(-3600)); }},
      {"a new term", true,
       [&] {
         CollectMail(ann);  // letters do not stay that long
         ann.Wait(1);
         // One draw in four moves 183 days ahead; the others only set the clock back to now.
         // Whether a new term has begun is decided by term() afterwards.
         moveTo(now.AddDays(Draw(4) == 0 ? 183 : 0));
       }},
      {"a restart", true, [&] { StartServers(), moveTo(now); }},
  };
  // Goes by the day stored in the profile, not by the clock, so a term counts as new once the
  // profile itself has reached it.
  const auto term = [&] { return peer::Term::Of(peer::Clock::DateOf(Lobby().Read(1).Day)).Start; };
  std::string story;
  for (int i = 0; i < 60; ++i) {
    const Deed& deed = deeds[Draw(int(std::size(deeds)))];
    Amounts expected = Wealth();
    const engine::DateTime termBefore = term();
    story += std::string(deed.Name) + ", ";
    deed.Do();
    // std::string makes this compare the text rather than two pointers.
    ann.Wait(deed.Name == std::string("a restart") ? 20 : 3);
    // A new term opens the first level of the new pass, whose standard reward can be collected at
    // once, so the wealth has to grow by just that.
    if (term() != termBefore) {
      const auto& first = peer::RowsOf<data::SchoolPassDetail>().front();
      AddReward(expected, first->StandardRewardId, first->StandardRewardAmount);
    }
    if (deed.IsFree) ASSERT_EQ(Wealth(), expected) << story;
    // Holds after every deed, also those that earn or spend: the phone must know what the profile
    // has.
    ASSERT_EQ(ann.Riches(), Owned(Lobby().Read(1))) << story;
  }
}

// The end is excluded, so the seeds are 1 to 4, each run as a test of its own.
INSTANTIATE_TEST_SUITE_P(Players, RandomDaysTest, testing::Range(1U, 5U));

}  // namespace
}  // namespace hall

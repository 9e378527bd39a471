/*
 * Plays the login calendars on simulated phones against the test lobby, while the clocks of both
 * are moved by hand. A test sets the date, signs a phone in and lets the calendars open over the
 * hall; taps on numbered cells then claim a day or buy it back. The outcome is read from the cells
 * on the screen and from the profile that the lobby keeps. The date has to be set before the
 * sign-in, and a phone must be in use before its objects are searched.
 */
#include <filesystem>

#include "../../peers/lobby/Calendars.h"
#include "../SetClock.h"
#include "HallTest.h"
#include "engine/ui/Button.h"
#include "hall/features/DailyLoginFeature.h"
#include "ui/progression/daily/DailyRewardButton.h"
#include "ui/progression/daily/VornLayerDailyLogin.h"

namespace hall {
namespace {

using testing::ElementsAre;

// Cells are found by the number printed on them, so tests close one calendar before they touch the
// same day in the next.
class CalendarTest : public HallTest {
 protected:
  // Sets the date of the client and the servers, in the device's time zone.
  void SetDate(const std::string& text) {
    Lobby().Get<peer::Calendars>().IsOpen = true;
    SetClock(text);
    // Clocks belong to the phone in use, so the loop switches phones; the last one stays in use
    // afterwards.
    for (Phone& phone : m_Phones) {
      phone.Use();
      SetClock(text);
    }
  }
  // On it, there is only one calendar.
  void SkipFirstDay() { Lobby().ProfileOf(1).Calendars = {{.Id = 1, .Day = 2}}; }
  // Signs in on this day. If the player is known, the game starts again first.
  void Arrive(Phone& phone, const std::string& text) {
    phone.Start();
    SetDate(text);
    phone.SignIn();
    phone.AwaitHall();
  }
  // Inactive cells are passed over, and null comes back if no visible cell bears the number.
  static engine::Ref<ui::DailyRewardButton> Cell(Phone& phone, int day) {
    phone.Use();
    for (const auto& cell : engine::FindAll<ui::DailyRewardButton>()) {
      const auto text = cell->GetObject().Find("DayCountTxt")->GetComponent<engine::Label>()->Text;
      if (cell->IsActiveAndEnabled() && text == std::to_string(day)) return cell;
    }
    return nullptr;
  }
  // Taps halfway between two opposite corners: (100, 200) and (180, 260) give (140, 230). The day
  // must be on show, since the result of Cell is dereferenced.
  static void TapDay(Phone& phone, int day) {
    const auto corners = engine::RectOf(Cell(phone, day)->GetObject()).WorldCorners();
    phone.TapAt({(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2});
  }
  static net::Currency Balance(net::ZarnCurrency id, int32_t amount) {
    net::Currency balance;
    balance.CurrencyId = id;
    balance.Amount = amount;
    return balance;
  }
  // Closes all calendars that are open and returns their names.
  static std::vector<std::string> CloseAll(Phone& phone) {
    std::vector<std::string> titles;
    // Closing one calendar can bring up the next, so the loop runs until none is left. The titles
    // keep the order of appearance; the list is empty if nothing was open.
    while (phone.Shows("VornLayerDailyLogin")) {
      titles.push_back(phone.TextOf("VornLayerDailyLogin/Title"));
      phone.Tap("VornLayerDailyLogin/CloseButton");
    }
    return titles;
  }
};

TEST_F(CalendarTest, DaysAreClaimedOnceAndAMissedOneIsBoughtBack) {
  const auto coins = [&] { return Lobby().Read(1).Coins; };
  Phone& ann = AddPhone();
  Arrive(ann, "2027-03-09 12:00");
  ann.Reach("NewUserPanel/CloseButton");
  TapDay(ann, 1);
  ann.Wait(1);
  Picture("calendar-new");
  EXPECT_TRUE(Cell(ann, 1)->IsClaimed());
  EXPECT_EQ(coins(), 500);
  EXPECT_TRUE(ann.WaitFor([&] { return !ann.Shows("VornLayerDailyLogin"); }, 2))
      << "It closes by itself, and the others begin tomorrow.";
  Arrive(ann, "2027-03-10 12:00");
  ann.Reach("NewUserPanel/CloseButton");
  EXPECT_THAT(CloseAll(ann),
              ElementsAre("First Week at School", "A Good Week", "Attendance of the Month"));

  // Five seconds on it is 23:59:55 and nothing may open; after midnight the calendars come without
  // a new sign-in.
  SetDate("2027-03-10 23:59:50");
  ann.Wait(5);
  EXPECT_FALSE(ann.Shows("VornLayerDailyLogin"));
  ASSERT_TRUE(ann.WaitFor([&] { return ann.Shows("NewUserPanel"); })) << ann.Log;
  TapDay(ann, 2);
  ann.Wait(1);
  EXPECT_EQ(coins(), 700);
  ann.Tap("NewUserPanel/CloseButton");
  EXPECT_TRUE(Cell(ann, 1) && !Cell(ann, 1)->IsClaimed()) << "logins in a row can be claimed late";
  TapDay(ann, 1);
  TapDay(ann, 2);
  ann.Wait(1);
  Picture("calendar-week");
  CloseAll(ann);

  // The player does not play from the 12th to the 14th.
  Lobby().ProfileOf(1).Crystals = 7;
  Arrive(ann, "2027-03-15 12:00");
  ann.Tap("NewUserPanel/CloseButton");
  EXPECT_FALSE(Cell(ann, 1)->IsClaimed()) << "a missed day ends the row";
  ann.Tap("WeeklyPanel/CloseButton");
  ann.Wait(0.5);
  // The month's calendar began on the 10th, so the 12th to the 14th are its days 3 to 5. With day
  // 5 bought, two stay missed.
  TapDay(ann, 5);
  ann.Reach("PopUpPanel/ConfirmButton");
  Picture("calendar-retro");
  ann.Tap("PopUpPanel/ConfirmButton");
  ann.Wait(1);
  EXPECT_TRUE(Cell(ann, 5)->IsClaimed());
  // Buying back costs 5 crystals: 7 - 5 = 2, which is too little for day 3 below.
  EXPECT_EQ(Lobby().Read(1).Crystals, 2);
  TapDay(ann, 3);
  ann.Wait(0.5);
  EXPECT_FALSE(
      ann.Find("PopUpPanel/ConfirmButton")->GetComponent<engine::Button>()->IsInteractable);
  Picture("calendar-poor");
  ann.Tap("PopUpPanel/CancelButton");
  Picture("calendar-month");
  EXPECT_EQ(ann.TextOf("ContinueLoginInfo"), "Days in a row: 1");
  EXPECT_EQ(ann.TextOf("PremierPassInfo"), "Missed days: 2 of 5")
      << "The account exists since the 10th.";
  CloseAll(ann);
  // The restart shows that the lobby has stored the claims and not just held them in memory.
  StartServers();
  EXPECT_THAT(Lobby().Read(1).Calendars.at(2).Claimed, ElementsAre(1, 2, 5));
  EXPECT_THAT(Lobby().Read(1).Letters, testing::SizeIs(2)) << "the days of the first two visits";
}

TEST_F(CalendarTest, OpensOnceADayByTheServersClockAndAfterOtherScreens) {
  Phone& ann = AddPhone();
  const auto setDates = [&](const char* server, const char* device) {
    SetDate(server);
    ann.Use();
    SetClock(device);
  };
  // The first start of the day brings one calendar, the second none, although the device is two
  // days ahead.
  for (const std::size_t calendars : {1, 0}) {
    ann.Start();
    setDates("2027-03-10 12:00", "2027-03-12 12:00");
    ann.SignIn();
    ann.AwaitHall();
    ann.Wait(6);
    EXPECT_THAT(CloseAll(ann), testing::SizeIs(calendars));
  }

  ann.Tap("PracticeRoomButton");
  // Midnight passes two seconds into the wait, while another screen covers the hall. The calendars
  // must hold back until it is closed.
  setDates("2027-03-10 23:59:58", "2027-03-12 23:59:58");
  ann.Wait(10);
  EXPECT_FALSE(ann.Shows("VornLayerDailyLogin"));
  ann.Tap("VornLayerTrainingMode/CloseButton");
  ann.Reach("NewUserPanel/CloseButton");
  EXPECT_THAT(CloseAll(ann), testing::SizeIs(3)) << "It is the second day.";
}

TEST_F(CalendarTest, TheRightDayIsMarkedWhateverTheLobbyAnswers) {
  SkipFirstDay();
  Phone& ann = AddPhone();
  Arrive(ann, "2027-03-01 12:00");
  Arrive(ann, "2027-03-10 12:00");
  ann.Tap("NewUserPanel/CloseButton");
  ann.Tap("WeeklyPanel/CloseButton");
  ann.Wait(0.5);
  Lobby().ProfileOf(1).Crystals = 50;
  // The profile was changed directly, so the phone has to be told of the new balance as well.
  ann.GetHall().Money.UpdateMoney(Balance(net::ZarnCurrency::Crystal, 50));
  // Returns soon after the confirmation, so the caller can look at the state before a late or lost
  // answer is settled.
  const auto buyBack = [&](int day) {
    TapDay(ann, day);
    ann.Tap("PopUpPanel/ConfirmButton");
    ann.Wait(0.2);
  };
  Lobby().Make({.Status = peer::Refusal::Maintenance});
  buyBack(3);
  EXPECT_FALSE(Cell(ann, 3)->IsClaimed());
  ann.Tap("PopUpPanel/CancelButton");

  // The reward is paid, but the answer to the request is lost.
  Lobby().Make({.IsSilent = true});
  buyBack(5);
  EXPECT_TRUE(Reads(ann, "CLAIM_REWARD_TIME_OUT", 11));
  EXPECT_FALSE(ann.Shows("VornLayerLoadingInGame"));
  Lobby().Make({});
  ann.Tap("PopUpPanel/CancelButton");
  // This purchase first finds out what became of day 5: that day gets its mark, and day 6 has to
  // be bought anew.
  buyBack(6);
  EXPECT_TRUE(Reads(ann, "ITEMS_CHECKING"));
  ann.Wait(1);
  EXPECT_TRUE(Cell(ann, 5)->IsClaimed() && !Cell(ann, 6)->IsClaimed());
  if (ann.Shows("PopUpPanel/CancelButton")) ann.Tap("PopUpPanel/CancelButton");
  buyBack(6);
  ann.Wait(1);
  EXPECT_TRUE(Cell(ann, 6)->IsClaimed());
  EXPECT_FALSE(Cell(ann, 3)->IsClaimed());

  // Here the answer is only late.
  Lobby().Make({.Delay = 12});
  // The answer takes 12 seconds. After 0.2 + 11 the game has stopped waiting, and 3 seconds later
  // the answer still marks the day.
  buyBack(8);
  Lobby().Make({});
  ann.Wait(11);
  EXPECT_FALSE(ann.Shows("VornLayerLoadingInGame") || Cell(ann, 8)->IsClaimed());
  ann.Wait(3);
  EXPECT_TRUE(Cell(ann, 8)->IsClaimed());
  // Days 5, 6 and 8 were paid once each: 50 - 3 * 5 = 35.
  EXPECT_EQ(Lobby().Read(1).Crystals, 35);
  EXPECT_EQ(ann.GetHall().Money.AmountOf(net::ZarnCurrency::Crystal), 35);
}

TEST_F(CalendarTest, AnAdvertisementComesFirstAndCoversTheHallAsTheCalendarsDo) {
  // The picture's path is put together from the server path, the place and the name, which is why
  // the file is copied to web/hall/Ad.png.
  Write("web/ads.json", R"({"AdsServerPath": ")" + m_Web.Address() +
                            R"(", "ads_sources": [{"Place": "hall",
                               "ads_source_names": ["Ad.png"]}]})");
  std::filesystem::create_directories(m_Folder + "/web/hall");
  std::filesystem::copy_file("content/Picture/Guide/Page.png", m_Folder + "/web/hall/Ad.png");
  Phone& ann = AddPhone();
  ann.Start();
  SetDate("2027-03-10 12:00");
  ann.SignIn();
  ann.Use();
  data::GameConfigModel::I().IsEnableAds = true;
  data::GameConfigModel::I().AdspaceJsonPath = m_Web.Address() + "/ads.json";
  const auto comes = [&] {
    return ann.WaitFor([&] { return ann.CanTap("VornLayerAds/CloseButton"); });
  };
  ann.AwaitHall();
  ASSERT_TRUE(comes());
  Picture("calendar-ad");
  EXPECT_FALSE(ann.CanTap("SubMenuButton"));
  ann.Tap("VornLayerAds/CloseButton");
  EXPECT_THAT(CloseAll(ann), testing::SizeIs(1));
  EXPECT_TRUE(ann.CanTap("SubMenuButton"));

  engine::FindFirst<ui::VornLayerDailyLogin>(true)->StartDailyLogin();
  ASSERT_TRUE(comes());
  ann.GetHall().Hud.SwitchUiToLobby();
  ann.Wait(0.1);
  EXPECT_FALSE(ann.Shows("AdsImage")) << "a party needs the room";
}

TEST_F(CalendarTest, AnEventLeadsToItsCalendarAndAPartyHidesIt) {
  SkipFirstDay();
  Phone& ann = AddPhone();
  Arrive(ann, "2027-03-10 12:00");
  ann.Reach("NewUserPanel/CloseButton");
  ann.GetHall().Hud.SwitchUiToLobby();
  EXPECT_FALSE(ann.Shows("VornLayerDailyLogin"));
  ann.GetHall().Hud.SwitchUiToCommunityHall();
  ann.GetHall().Get<DailyLoginFeature>().OpenCalendar(2);
  EXPECT_THAT(CloseAll(ann), ElementsAre("A Good Week"));
  // With its seven days claimed, calendar 1 is over: the next round has two calendars, and opening
  // this one by its number gives a message.
  Lobby().ProfileOf(1).Calendars.at(0).Claimed = {1, 2, 3, 4, 5, 6, 7};
  Arrive(ann, "2027-03-10 13:00");
  EXPECT_FALSE(ann.Shows("VornLayerDailyLogin")) << "only once a day";
  // Lifts the limit of once a day, so that OnFree can start another round on the same date.
  engine::FindFirst<ui::VornLayerDailyLogin>(true)->ShowOncePerDay = false;
  ann.GetHall().Get<DailyLoginFeature>().OnFree(false);
  ann.Wait(0.1);
  EXPECT_THAT(CloseAll(ann), testing::SizeIs(2));
  ann.GetHall().Get<DailyLoginFeature>().OpenCalendar(1);
  EXPECT_TRUE(Reads(ann, "CALENDAR_OVER"));
}

}  // namespace
}  // namespace hall

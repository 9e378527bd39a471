/*
 * Drives the events screen from a phone in the hall, with banners that come from rows of master
 * data and pictures from the test's web server. A test announces its events or adapts the loaded
 * ones, then opens the screen and reads the three banner places. Banner destinations are followed
 * through OnOpenCalendar or into the real calendars.
 */
#include "../../peers/lobby/Calendars.h"
#include "HallTest.h"
#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/ProgressionTables.h"
#include "engine/ui/RawImage.h"
#include "ui/hall/events/VornLayerEvent.h"

namespace hall {
namespace {

using ui::LoginCalendar;

class HallEventsTest : public HallTest {
 protected:
  // Offers events with the names "1", "2" and so on, and one that has ended. The second one has no
  // picture.
  void Announce(int count) {
    // The ended event comes first, so each later row can start with a comma and a count of 0 still
    // makes a valid list.
    std::string rows = R"([{"id": 99, "title": "over", "is_active": 0})";
    for (int id = 1; id <= count; ++id) {
      rows +=
          engine::Format(R"(, {{"id": {0}, "title": "{0}", "is_active": 1, "destination": )"
                         R"("daily_login/id={0}", "asset_path_1": "{1}/Picture/Event/{2}.png"}})",
                         id, m_Web.Address(), id == 2 ? "Missing" : "Welcome");
    }
    const auto tables = framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
    const auto reading =
        m_Ann.Controller()->StartRoutine(tables->ReadMasterDataFromString<data::Event>(rows + "]"));
    // The rows are read by a coroutine, so Init has to wait for its end to see the new events.
    ASSERT_TRUE(m_Ann.WaitFor([&] { return !reading.IsRunning(); }));
    m_Screen->Init();
  }
  void Open() {
    m_Ann.Tap("SubMenuButton");
    m_Ann.Tap("AttenedentButton");
    ASSERT_TRUE(m_Ann.WaitFor([&] { return m_Ann.Shows("EventLayer"); }));
  }
  std::string Titles() {
    return m_Ann.TextOf("LeftBanner/EventTitle") + m_Ann.TextOf("MidBanner/EventTitle") +
           m_Ann.TextOf("RightBanner/EventTitle");
  }
  bool HasPicture(const std::string& place) {
    return bool(m_Ann.Find(place + "/BannerImage")->GetComponent<engine::RawImage>()->Texture);
  }

  // Stands before m_Screen because members are initialized in this order, and the search needs the
  // phone to have entered.
  Phone& m_Ann = Enter();
  engine::Ref<ui::VornLayerEvent> m_Screen = engine::FindFirst<ui::VornLayerEvent>(true);
};

TEST_F(HallEventsTest, ThreeAreShownAndMoreGoRoundInBothDirections) {
  for (const auto& [count, titles] : {std::pair(0, ""), {2, "12"}, {3, "123"}, {5, "123"}}) {
    SCOPED_TRACE(count);
    Announce(count);
    Open();
    EXPECT_EQ(Titles(), titles);
    EXPECT_EQ(m_Ann.Shows("EventLayer/RightButton"), count > 3);
    EXPECT_EQ(m_Ann.Shows("NoEvents"), count == 0);
    m_Ann.Tap("VornLayerEvent/CloseButton");
  }

  // The five events of the last pass are still announced. With the server now failing, a picture
  // can only be one that was fetched before.
  m_Web.Make({.Status = 503});
  Open();
  EXPECT_TRUE(HasPicture("LeftBanner")) << "pictures are fetched once";
  EXPECT_FALSE(HasPicture("MidBanner"));
  // Three places move over a ring of five: left from 123 brings 5 to the front, giving 512, and
  // right from 123 gives 234.
  for (const auto& [arrow, titles] : {std::pair("LeftButton", "512"),
                                      {"LeftButton", "451"},
                                      {"RightButton", "512"},
                                      {"RightButton", "123"},
                                      {"RightButton", "234"}}) {
    m_Ann.Tap(std::string("EventLayer/") + arrow);
    EXPECT_EQ(Titles(), titles);
  }
  // The turns ended at 234, so the left banner is event 2, whose destination is daily_login/id=2.
  std::optional<LoginCalendar> opened;
  m_Screen->OnOpenCalendar = [&](LoginCalendar calendar) { opened = calendar; };
  m_Ann.Tap("LeftBanner");
  EXPECT_EQ(opened, LoginCalendar::Weekly);
}

TEST_F(HallEventsTest, ACalendarOpensInFrontOfThem) {
  Lobby().Get<peer::Calendars>().IsOpen = true;
  Lobby().ProfileOf(1).Calendars = {{.Id = 1, .Day = 2}};
  m_Ann.LoseConnection();  // the game gets the calendars when it joins again
  m_Ann.Wait(1);
  Announce(1);
  Open();
  m_Ann.Tap("LeftBanner");
  m_Ann.Tap("NewUserPanel/CloseButton");
  EXPECT_FALSE(m_Ann.Shows("VornLayerDailyLogin"));
  EXPECT_TRUE(m_Ann.Shows("VornLayerEvent"));
  m_Ann.Tap("WeeklyGoButton");
  m_Ann.Reach("WeeklyPanel/CloseButton");
}

TEST_F(HallEventsTest, OnlyTheThreeCalendarsAreDestinations) {
  // Letter case doesn't matter, and id=3 counts even after an unusable id=x. An unknown number, a
  // missing "id" or another first part opens nothing.
  const std::pair<const char*, std::optional<LoginCalendar>> cases[] = {
      {"daily_login/id=1", LoginCalendar::NewUser},
      {"DAILY_LOGIN/ID=2", LoginCalendar::Weekly},
      {"daily_login/page/id=x/id=3", LoginCalendar::Monthly},
      {"daily_login/id=7", {}},
      {"daily_login/=1", {}},
      {"shop/id=1", {}},
      {"/id=1", {}},
      {"", {}}};
  for (const auto& [destination, expected] : cases) {
    // Starts empty for each case, so an earlier calendar can't pass for this one's result.
    std::optional<LoginCalendar> opened;
    m_Screen->OnOpenCalendar = [&](LoginCalendar calendar) { opened = calendar; };
    m_Screen->SetBannerDestination(destination);
    EXPECT_EQ(opened, expected) << destination;
  }
}

TEST_F(HallEventsTest, TheGamesOwnEventsHaveTheirPictures) {
  framework::ZarnFramework::GetSystem<data::DatabaseSystem>()->ForEachRow<data::Event>(
      [&](const engine::Shared<data::Event>& event) {
        // Keeps the path from "/Picture" on and puts the test server before it. A path without
        // that part would make substr throw.
        event->AssetPath1 =
            m_Web.Address() + event->AssetPath1.substr(event->AssetPath1.find("/Picture"));
      });
  Open();
  Picture("hall-events");
  // Each tap brings the next event to the left place, so checking that one place covers successive
  // events.
  for (int turn = 0; turn < 4; ++turn) {
    EXPECT_TRUE(HasPicture("LeftBanner")) << Titles();
    m_Ann.Tap("EventLayer/RightButton");
  }
}

}  // namespace
}  // namespace hall

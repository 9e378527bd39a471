/*
 * Tests how players report others, from the search by name up to a whole match whose result leads
 * to reports and a friend request. Lobby().Make sets how the lobby answers, be it late, with a
 * refusal or not at all, so it comes before the tap or call that it concerns. The checks read what
 * the phone shows and, for a report or request that succeeds, what the lobby has stored in the
 * profiles. The last test is one continuous story, in which each step needs the page and the rows
 * that the earlier ones have left.
 */
#include "../hall/HallTest.h"
#include "BattleTest.h"
#include "data/localize/ErrorMessageSystem.h"
#include "engine/content/Assets.h"
#include "engine/ui/Button.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "social/report/ReportManager.h"
#include "ui/social/report/ReportPlayerUI.h"
#include "ui/social/report/VornLayerReport.h"
#include "ui/social/report/VornLayerReportPopup.h"

namespace battleground {
namespace {

using ui::ReportPlayerUI;

const std::string Page = "LayerReport/";

class ReportTest : public BattleTest {
 protected:
  static bool Reads(Phone& phone, const std::string& key, double seconds = 2) {
    return hall::HallTest::Reads(phone, key, seconds);
  }
  // Returns whether the expected error is shown: a time-out if the lobby is silent, or else its
  // refusal.
  static bool ReadsFailure(Phone& phone, bool isSilent) {
    // The 503 is the status with which the tests below let the lobby refuse, so the two have to
    // change together.
    const std::string text =
        isSilent ? data::LocalizeSystem::Get("TIME_OUT") : data::ErrorMessageSystem::I().Get(503);
    // The wait has to outlast the time-out of the request, or the silent case would fail before
    // its message can appear.
    return phone.WaitFor([&] { return phone.Shows(text); }, 11);
  }
  static auto RowsIn(Phone& phone, const std::string& group) {
    return phone.Find(Page + group)->GetComponentsInChildren<ReportPlayerUI>();
  }
  // The row is a button itself. It stays interactable after a failed report and is disabled after
  // a successful one.
  static bool CanReport(const engine::Ref<ReportPlayerUI>& row) {
    return row->GetObject().GetComponent<engine::Button>()->IsInteractable;
  }
};

TEST(ReportSearch, NeedsAllCharactersInTheirOrder) {
  // The characters may have gaps between them and differ in case: "sCh" finds S, c and h in
  // Somchai. "hc" fails because no c follows the h, and "annn" because Ann has just two n.
  const struct {
    const char* Name;
    const char* Text;
    bool Matches;
  } cases[] = {{"Somchai", "sCh", true}, {"Somchai", "ai", true}, {"Somchai", "ax", false},
               {"Somchai", "hc", false}, {"Ann", "annn", false},  {"Élise", "és", true},
               {"สมชาย", "มย", true},    {"สมชาย", "ยม", false},  {"", "an", false}};
  for (const auto& each : cases) {
    EXPECT_EQ(ui::VornLayerReport::Matches(each.Name, each.Text), each.Matches)
        << each.Text << " in " << each.Name;
  }
}

TEST_F(ReportTest, ThePageLeavesOutTheOwnPlayerWithoutChangingTheResult) {
  Enter();
  const auto page =
      engine::Object::Copy(engine::Assets::Current().LoadTemplate("Prefab/Ui/Social/ReportPage"))
          ->GetComponent<ui::VornLayerReport>();
  // The page gets this very list, so it has to skip the own player, who is number 1, while it
  // makes the rows. The count at the end would be 1 if it removed the entry instead.
  const auto users = engine::List<engine::Shared<net::UserDetail>>::New();
  for (const int32_t userId : {1, 2}) {
    users.Add(engine::New<net::UserDetail>());
    users.Items().back()->UserId = userId;
  }
  page->CreatePlayerTemplate(users, {}, nullptr);
  page->Open();
  const auto rows = page->GetObject().GetComponentsInChildren<ReportPlayerUI>();
  ASSERT_EQ(rows.size(), 1U);
  EXPECT_EQ(rows.front()->PlayerID, 2);
  EXPECT_EQ(users.Count(), 2);
}

TEST_F(ReportTest, TheAnswerToOneReportLeavesTheNextItsTimeOut) {
  for (const int32_t userId : {101, 102}) AddExtra(userId);
  Phone& ann = Enter();
  social::ReportManager& reports = social::ReportManager::I();
  std::vector<int32_t> outcomes;
  reports.OnAnswered = [&](const std::string&, int32_t userId) { outcomes.push_back(userId); };
  for (const int32_t userId : {101, 102}) {
    Lobby().Make({.Delay = 2, .IsSilent = userId == 102});
    ann.Use();
    reports.OnSendReportRequest({.UserId = userId}, 1, "");
    ann.Wait(0.5);
  }
  // Report 101 leaves at 0 seconds and 102 at 0.5. The answer to 101 comes at about 2, while 102
  // is still waiting. If it ended that wait too, the 0 that stands for the unanswered report would
  // be missing from the outcomes.
  ann.Wait(10);
  EXPECT_THAT(outcomes, testing::ElementsAre(101, 0));
}

TEST_F(ReportTest, TheAnswerToOneReportLeavesThePopupOfTheNextOpen) {
  Enter();
  const auto popup = engine::Object::Copy(engine::Assets::Current().LoadTemplate(
                                              "Prefab/Layer/Report/VornLayerReportPopup"))
                         ->GetComponent<ui::VornLayerReportPopup>();
  popup->Init();
  for (const int32_t userId : {1, 2}) {
    // In the first round nothing has been sent yet, and in the second the answer belongs to the
    // report on player 1, while the popup already shows player 2. Both times it has to stay open.
    // The answer after the loop belongs to the report on player 2 and closes it.
    popup->OnSetReportData({.UserId = userId});
    popup->OnAnswered();
    EXPECT_TRUE(popup->IsVisible());
    popup->OnSendReportData();
  }
  popup->OnAnswered();
  EXPECT_FALSE(popup->IsVisible());
}

TEST_F(ReportTest, FromTheResultAPlayerReportsAStrangerAndAsksAMateToBeFriends) {
  // The display is needed, because an animation reveals the statistics.
  Phone& ann = AddPhone(true);
  ann.SignIn();
  ann.AwaitHall();
  Phone& bob = Enter();
  Phone& cat = Enter();
  Lobby().ProfileOf(2).Name = std::string(24, 'W');
  Lobby().ProfileOf(3).Name = "Quixote";
  // Bob has already asked Ann, so her own request near the end makes them friends at once instead
  // of waiting for his consent.
  Lobby().ProfileOf(1).FriendRequests = {2};
  Play({.Parties = {{&ann, &bob}, {&cat}}, .Bots = 20, .Configure = EmptyMap});
  for (Phone* victim : {&ann, &ann, &bob}) Strike(*victim);

  ann.Tap("Btn_OpenReport", 90);
  Picture("report-page");
  ASSERT_EQ(RowsIn(ann, "PartyContain").size(), 1U);
  EXPECT_EQ(RowsIn(ann, "PartyContain").front()->PlayerID, 2);
  // Cat and the 20 bots make 21 players outside the party. The first page holds 16 of them and the
  // second the other 5, while Bob's row stays on both.
  EXPECT_EQ(RowsIn(ann, "PlayerContain").size(), 16U);
  ann.Tap(Page + "NextPageButton");
  EXPECT_EQ(ann.TextOf(Page + "PageText"), "2/2");
  EXPECT_EQ(RowsIn(ann, "PartyContain").size(), 1U);

  // Players can also thank a bot, even if the lobby refuses every request.
  Lobby().Make({.Status = 503});
  // The test does not know which bot comes last, so it rules out Cat, who is player 3, and taps
  // the row by its place instead of its name.
  const auto bot = RowsIn(ann, "PlayerContain").back();
  ASSERT_NE(bot->PlayerID, 3);
  ann.TapAt(MiddleOf(bot->GetObject()));
  ann.Type("VornLayerReportPopup/Comment", "Never answers");
  ann.Tap("ReportButton");
  EXPECT_TRUE(Reads(ann, "THE_REPORT_WAS_SENT_SUCCESSFULLY"));
  EXPECT_FALSE(ann.Shows("VornLayerReportPopup")) << "A bot must not be told from a player.";
  EXPECT_FALSE(CanReport(bot));

  // The letters q, x and t occur in this order in Quixote, which leaves one row and a single page.
  ann.Type(Page + "PlayerSearchName", "qxt");
  ann.Tap(Page + "SearchButton");
  EXPECT_EQ(ann.TextOf(Page + "PageText"), "1/1");
  ASSERT_EQ(RowsIn(ann, "PlayerContain").size(), 1U);
  const auto stranger = RowsIn(ann, "PlayerContain").front();
  // Neither a refusal nor a time-out may use up the report, so the row has to stay enabled for the
  // next attempt.
  for (const bool isSilent : {false, true}) {
    Lobby().Make({.IsSilent = isSilent, .Status = 503});
    ann.Tap(Page + "Quixote");
    ann.Tap("ReportButton");
    EXPECT_TRUE(ReadsFailure(ann, isSilent));
    EXPECT_TRUE(CanReport(stranger));
  }

  Lobby().Make({.Delay = 2});
  ann.Tap(Page + "Quixote");
  ann.Type("VornLayerReportPopup/Comment", "Walks through walls");
  ann.Tap("VornLayerReportPopup/Reason");
  Picture("report-reasons");
  const auto reasons = ann.Find("Dropdown List/Content")->Children();
  // Index 1 is the second entry of the list, which the lobby stores as reason 2.
  ann.TapAt(MiddleOf(*reasons[1]));
  Picture("report-popup");
  // A second report would replace the first one with an empty comment.
  for (int press = 0; press < 2; ++press) ann.Tap("ReportButton");
  // The wait of 3 seconds leaves room for the lobby's delay of 2, which the default of 2 would
  // not.
  EXPECT_TRUE(Reads(ann, "THE_REPORT_WAS_SENT_SUCCESSFULLY", 3));
  EXPECT_FALSE(ann.Shows("VornLayerReportPopup"));
  EXPECT_FALSE(CanReport(stranger));
  Picture("report-sent");
  const std::vector<peer::Profile::Report> filed = Lobby().ProfileOf(3).Reports;
  ASSERT_EQ(filed.size(), 1U);
  EXPECT_EQ(std::tie(filed[0].ReporterId, filed[0].Reason, filed[0].Comment),
            std::tuple(1, 2, "Walks through walls"));

  Lobby().Make({});
  ann.Type(Page + "PlayerSearchName", "###");
  ann.Tap(Page + "SearchButton");
  EXPECT_TRUE(Reads(ann, "NOT_FOUND_PLAYER_PLEASE_TRY_AGAIN"));
  Picture("report-nobody");
  ann.Tap(Page + "CloseButton");
  ann.Tap("VornLayerResult/StepButton");
  for (const bool isSilent : {false, true}) {
    Lobby().Make({.IsSilent = isSilent, .Status = 503});
    ann.Tap("AddFriendRequest");
    EXPECT_TRUE(ReadsFailure(ann, isSilent));
  }
  Lobby().Make({});
  ann.Tap("AddFriendRequest");
  EXPECT_TRUE(Reads(ann, "ACCEPTED_FRIEND", 5));
  EXPECT_THAT(Lobby().ProfileOf(1).Friends, testing::ElementsAre(2)) << "He had asked, too.";

  ann.Tap("VornLayerResult/ExitButton");
  ann.AwaitHall();
  ann.Tap("ProfileButton");
  ann.Reach("VornLayerPlayerProfile/CloseButton");
  // The profile counts the match just played on top of FirstMatches.
  EXPECT_EQ(ann.TextOf("VornLayerPlayerProfile/Matches"),
            std::to_string(peer::Matches::FirstMatches + 1));
}

}  // namespace
}  // namespace battleground

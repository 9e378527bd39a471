/*
 * Drives the hall through simulated phones and checks what a player sees when screens cover it,
 * nest, close or get deleted, when the display is hidden, and when the side menu and the game mode
 * screen are used. A test signs phones in with Enter, acts by tapping named controls, and then
 * compares visible controls, texts or the local cache with what it expects. Some tests go past the
 * taps and call the hall's features directly, to reach states that taps would not produce. The
 * lobby behind the phones is shared, so settings such as the time of matchmaking have to be made
 * before a search starts.
 */
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Matchmaking.h"
#include "HallTest.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "data/cache/VornGameModeLocalCache.h"
#include "data/tables/ProgressionTables.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/animation/Animator.h"
#include "engine/core/Layers.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/PageScroller.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "hall/features/GameModeFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "net/protocol/social/LeaderboardRecords.h"
#include "ui/social/modes/CustomRoomForm.h"
#include "ui/social/modes/VornGameModeRank.h"
#include "ui/social/modes/VornLayerGameMode.h"

namespace hall {
namespace {

using HallScreensTest = HallTest;

// Reads the cache without choosing a phone first, so it answers for the phone in use. The tests
// that call it have a single phone. Since it returns a reference, it should be called anew after a
// tap rather than kept.
const auto& StoredMode() {
  return framework::ZarnCacheSystem::GetCacheLocal<data::VornGameModeLocalCache>()->Data;
}

TEST_F(HallScreensTest, AFullScreenTakesTheDisplayAwayAndGivesItBack) {
  // The extras get ids from 101 on, far from those of the phones, which are numbered from 1.
  for (int32_t userId = 101; userId <= 108; ++userId) AddExtra(userId);
  Phone& ann = Enter();
  Picture("hall-standing");
  // Counts how many of six controls are visible. Zero proves that the whole display has gone and
  // six that all of it is back; a display that is half restored, say at 5, fails both checks.
  const auto display = [&] {
    return std::ranges::count_if(std::array{"OpenBtn", "ModeButton", "CoinBtn", "SubMenuButton",
                                            "InviteBtn", "VornLayerNavigationControl"},
                                 [&](const char* each) { return ann.Shows(each); });
  };
  ASSERT_EQ(display(), 6);

  for (const char* button : {"PracticeRoomButton", "ModeButton", "ChannelButton"}) {
    SCOPED_TRACE(button);
    ann.Tap(button);
    // Opening a screen may take a moment, so the count is polled. After the close button, all six
    // must be back by the time Tap returns.
    EXPECT_TRUE(ann.WaitFor([&] { return display() == 0; }, 1));
    Picture(std::string("hall-") + button);
    ann.Tap("CloseButton");
    EXPECT_EQ(display(), 6);
  }

  ann.Tap("SubMenuButton");
  Picture("hall-menu");
}

TEST_F(HallScreensTest, WhoStandsUnderTheControlsHasNoName) {
  Phone& ann = Enter();
  Enter();
  // The third pass repeats the first, to prove that a name that was hidden comes back.
  for (const float south : {0.0f, 3.6f, 0.0f}) {
    // Characters are looked up in the game of the phone in use, and the second Enter has put
    // another phone there.
    ann.Use();
    // Student 2 stands 1.6 to the side of Ann's character. With south at 3.6, z is lower by 3.6,
    // where the controls cover the name; with 0 both stand at the same z and the name is expected.
    battle::FindCharacter(2)->WarpTo(battle::FindCharacter(1)->Position() +
                                     engine::Vector3(1.6f, 0, -south));
    ann.Wait(0.5);
    EXPECT_EQ(ann.Shows("Student 2"), south == 0);
  }
}

// Opens two full screens on top of each other and closes them in both orders, then lets a search,
// a found match and a started match interrupt them.
TEST_F(HallScreensTest, FullScreensNestAndGoInAnyOrderAlsoDuringASearch) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  FormParty(bob, ann);
  Hall& hall = ann.GetHall();
  engine::Ref<framework::ZarnBaseDialog> below, above;
  constexpr unsigned Options = framework::Hidden | framework::Blocking | framework::Separate;
  hall.Screens.Add("CommunityHall/VornLayerEvent", Options, below);
  hall.Screens.Add("CommunityHall/VornLayerTrainingMode", Options, above);
  // The references are filled in once the screens have loaded, and the next lines dereference
  // them. The assertion ends the test if that does not happen.
  ASSERT_TRUE(ann.WaitFor([&] { return hall.Screens.IsReady(); }));
  std::string story;
  // Keeps a diary of the lower screen. Its text is compared later, so that a missing or a doubled
  // notice shows up as well as a wrong order.
  hall.Screens.Follow(*below, [&](bool isOpen) { story += isOpen ? "below " : "gone "; });
  hall.Portrait.ShowWith(*below);
  hall.Portrait.ShowWith(*above);
  // Money is tied to the lower screen alone. That makes CoinBtn a sign of which screen is on top:
  // visible over the lower one, hidden under the upper one.
  hall.Hud.ShowMoneyWith(*below);
  const auto crowd = engine::LayerMask({"Actor"});
  // Returns whether the side menu button is visible, and checks on the way that the camera's actor
  // layer and the navigation control agree with it. The display and the 3D scene must come and go
  // together, or the crowd would be drawn under a full screen or be missing from an open hall.
  const auto isHallBack = [&] {
    ann.Wait(0.1);
    const bool isBack = ann.Shows("SubMenuButton");
    EXPECT_EQ((hall.Scene.Camera->CullingMask & crowd) != 0, isBack);
    EXPECT_EQ(ann.Shows("VornLayerNavigationControl"), isBack);
    return isBack;
  };
  const auto open = [&] {
    below->DialogShow();
    EXPECT_FALSE(isHallBack());
    EXPECT_TRUE(ann.Shows("CoinBtn"));
    above->DialogShow();
    EXPECT_FALSE(isHallBack());
    EXPECT_FALSE(ann.Shows("CoinBtn"));
  };

  // In order, the upper screen goes first and the lower one remains, so the money is visible. In
  // the other order the upper one remains and the money stays hidden. Either way the hall may come
  // back only after the second has closed.
  for (const bool isInOrder : {true, false}) {
    open();
    (isInOrder ? above : below)->DialogHide();
    EXPECT_FALSE(isHallBack());
    EXPECT_EQ(ann.Shows("CoinBtn"), isInOrder);
    (isInOrder ? below : above)->DialogHide();
    EXPECT_TRUE(isHallBack());
  }

  // The short time lets the match be found while this test runs. It is set before Bob starts the
  // search.
  Lobby().Get<peer::Matchmaking>().SecondsAlone = 2;
  open();
  bob.Tap("OpenBtn");
  bob.Tap("StartBtn");
  ann.Reach("CancelFindMatch");
  // Nobody on Ann's phone has closed the screens: the search that Bob started must do it, and must
  // turn the actor layer on again too.
  EXPECT_FALSE(below->IsVisible() || above->IsVisible());
  EXPECT_TRUE(hall.Scene.Camera->CullingMask & crowd);
  // The lower screen was opened three times, twice in the loop and once before the search. The
  // last "gone" comes from the search, so followers are told of that way of closing too.
  EXPECT_EQ(story, "below gone below gone below gone ");
  ann.Tap("BackButton");
  EXPECT_TRUE(isHallBack());

  // A screen that opens and closes during the countdown must restore what was there before it, not
  // the full display of the hall.
  below->DialogShow();
  ASSERT_TRUE(Reads(ann, "MATCH_FOUND"));
  above->DialogShow();
  ann.Wait(0.1);
  above->DialogHide();
  ann.Wait(0.1);
  EXPECT_TRUE(Reads(ann, "MATCH_FOUND", 0)) << "the countdown comes back";
  EXPECT_FALSE(ann.Shows("VornLayerChatLobby")) << "the rest of the display does not";

  // Once the match has started, showing a screen must have no effect, since it would cover the
  // match.
  hall.Hud.HideForStartedMatch();
  above->DialogShow();
  ann.Wait(0.1);
  EXPECT_FALSE(above->IsVisible()) << "an answer has come too late";
}

TEST_F(HallScreensTest, AScreenThatIsDeletedWhileItIsOpenGivesTheDisplayBack) {
  Phone& ann = Enter();
  ann.Tap("ModeButton");
  ann.Reach("VornLayerGameMode/CloseButton");
  // Deletes the screen without hiding it first, a path that the close button does not take. If the
  // hall waited for a hide, its display would stay away for good.
  ann.GetHall().Get<GameModeFeature>().Screen().DialogDelete();
  ann.Wait(0.1);
  EXPECT_TRUE(ann.CanTap("SubMenuButton"));
}

TEST_F(HallScreensTest, HowToPlayHasAPictureOnEachPageAndOpensOnTheFirst) {
  Phone& ann = AddPhone(true);  // pictures are only loaded if there is a display
  ann.SignIn();
  ann.AwaitHall();
  ann.Tap("HowToPlayButton");
  ann.Reach("VornLayerHowToPlay/RightArrow");
  const auto pager = ann.Find("VornLayerHowToPlay")->GetComponentInChildren<engine::PageScroller>();
  Picture("hall-how-to-play");
  ASSERT_GT(pager->PageCount(), 1);
  // With three pages the loop runs three times but needs two steps. The check for the arrow lets
  // the last pass go by without a tap, and the pager must then stand on index 2.
  for (engine::Object* page : ann.Find("VornLayerHowToPlay/Content")->Children()) {
    EXPECT_TRUE(page->Find("Image")->GetComponent<engine::Image>()->Sprite);
    if (ann.Shows("VornLayerHowToPlay/RightArrow")) ann.Tap("VornLayerHowToPlay/RightArrow");
  }
  EXPECT_EQ(pager->Page(), pager->PageCount() - 1);
  // The screen is closed on its last page. The same pager, found before the closing, must be back
  // at page 0 after the reopening.
  ann.Tap("VornLayerHowToPlay/CloseButton");
  ann.Tap("HowToPlayButton");
  EXPECT_EQ(pager->Page(), 0);
}

TEST_F(HallScreensTest, TheHiddenDisplayComesBackAtADoubleTapOrWithASearch) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  FormParty(bob, ann);
  // The position is taken while the joystick can still be seen, because the drag below has to
  // start there after the display has been hidden.
  const engine::Vector2 joystick = ann.Reach("ControllerBackground");
  ann.Tap("HideInHall");
  Picture("hall-hidden");
  EXPECT_FALSE(ann.Shows("SubMenuButton") || ann.Shows("HideInHall"));
  const engine::Vector3 start = battle::LocalCharacter()->Position();
  ann.DragFrom(joystick, {80, 0}, 0.6);
  EXPECT_GT(battle::LocalCharacter()->Position().x, start.x + 1) << "the unseen joystick works";

  ann.Wait(4);
  // The first two taps are 0.5 apart, too slow for a double tap, so the display stays hidden. The
  // tap after the loop follows the second by 0.1 and brings it back. A single tap must not be
  // enough, as the hidden display is meant for looking around.
  for (const double pause : {0.5, 0.1}) {
    ann.TapAt({900, 300});
    ann.Wait(pause);
    EXPECT_FALSE(ann.Shows("SubMenuButton"));
  }
  ann.TapAt({900, 300});
  EXPECT_TRUE(ann.CanTap("SubMenuButton") && ann.CanTap("HideInHall"));

  ann.Tap("HideInHall");
  // Such a long time keeps the search running while its display is examined. Bob starts it, so
  // Ann's hidden display has to return without a touch of her own.
  Lobby().Get<peer::Matchmaking>().SecondsAlone = 1000;
  bob.Tap("OpenBtn");
  bob.Tap("StartBtn");
  ann.Reach("HideInPartyLobby");
  Picture("hall-searching");
  EXPECT_TRUE(ann.Shows("VornLayerPartyCommunityHall"));
  EXPECT_FALSE(ann.Shows("TutorialPanel"));
}

TEST_F(HallScreensTest, TheSideMenuShowsWhatIsUnlockedAndSumsUpItsNews) {
  Phone& ann = Enter();
  auto& menu = ann.GetHall().Get<SideMenuFeature>().Menu();
  const auto height = [&] { return engine::RectOf(*ann.Find("SubMenuRect")).Height(); };
  ann.Tap("SubMenuButton");
  EXPECT_EQ(height(), 570);
  // Quest and MailBox are the two features passed in, yet the buttons for friends and settings
  // must show as well: they do not depend on unlocking. The menu shrinks from 570 to 210, so the
  // locked entries leave no gaps.
  menu.UnlockFeature({int32_t(ui::FeatureType::Quest), int32_t(ui::FeatureType::MailBox)});
  EXPECT_EQ(height(), 210);
  for (const char* open : {"AssignmentButton", "MailboxButton", "FriendsButton", "SettingButton"}) {
    EXPECT_TRUE(ann.Shows(open)) << open;
  }
  for (const char* locked :
       {"ShopButton", "EmoteButton", "RankingButton", "OpenBtn", "ModeButton"}) {
    EXPECT_FALSE(ann.Shows(locked)) << locked;
  }
  // Opening a further feature adds to what is unlocked and does not replace it, which is why the
  // mailbox is checked again.
  menu.OpenFeatureUI({int32_t(ui::FeatureType::Play)});
  EXPECT_TRUE(ann.Shows("OpenBtn") && ann.Shows("MailboxButton"));

  // News that arrives for a locked button is remembered but not summed up. After the unlocking the
  // badge appears without being set a second time.
  menu.SetActiveStudentBookBadge(true);
  EXPECT_FALSE(ann.Shows("MoreBadge")) << "the button is locked";
  menu.OpenFeatureUI({int32_t(ui::FeatureType::StudentBook)});
  EXPECT_TRUE(ann.Shows("MoreBadge"));
  menu.SetActiveStudentBookBadge(false);

  // Two sources feed the one badge on the menu button. Opening the mailbox clears its own news,
  // and the sum stays until the friends' news has gone too.
  menu.SetActiveMailBadge(true);
  menu.SetActiveFriendBadge(true);
  ann.Tap("MailboxButton");
  EXPECT_FALSE(ann.Shows("MailboxButton/Badge"));
  EXPECT_TRUE(ann.Shows("MoreBadge"));
  menu.SetActiveFriendBadge(false);
  EXPECT_FALSE(ann.Shows("MoreBadge"));
}

TEST_F(HallScreensTest, TheSideMenuWarnsOfAFullBackpackAndKeepsQuestsBackUntilTheyAreEnabled) {
  Phone& ann = Enter();
  auto& menu = ann.GetHall().Get<SideMenuFeature>().Menu();
  EXPECT_FALSE(ann.Shows("WarningInventory") || ann.Shows("HallInventoryButton/LockObject"));
  // With room for a single material, the one item added next fills the backpack. The warning
  // belongs to the inventory button and must not reach the fitting room.
  battle::InventoryHelper::Current().BackpackMaxMaterialCapacity = 1;
  economy::VornInventoryManager::I().AddItem(peer::DescribeGoods(peer::Goods("Item", 1101)));
  EXPECT_TRUE(ann.Shows("WarningInventory") && !ann.Shows("WarningFittingRoom"));
  EXPECT_TRUE(ann.Shows("NotiMessage"));
  Picture("hall-backpack-full");

  int openings = 0;
  // Puts a counter in place of what the button normally opens. While quests are disabled the press
  // must not get through, so the count is 0 after the first pass and 1 after the second.
  menu.Claim(ui::MenuButton::Assignment, [&] { ++openings; });
  for (const bool isEnabled : {false, true}) {
    data::GameConfigModel::I().IsQuestEnabled = isEnabled;
    menu.SetActiveAssignmentBadge(true);
    EXPECT_EQ(ann.Shows("MoreBadge"), isEnabled);
    menu.Press(ui::MenuButton::Assignment);
    EXPECT_EQ(openings, int(isEnabled));
    EXPECT_TRUE(Reads(ann, "UPDATED_SOON"));
  }
  const auto quests = menu.GetObject().Find("QuestPanel");
  // The panel is activated by hand, so that the toggles below have an animator to drive. The first
  // toggle brings it in, the second sends it away.
  quests->SetActive(true);
  for (const char* state : {"Shown", "Away"}) {
    menu.ToggleLeftPanel();
    ann.Wait(0.5);
    EXPECT_EQ(quests->GetComponent<engine::Animator>()->CurrentState(), state);
  }
}

TEST_F(HallScreensTest, OnlyAConfirmedGameModeIsKept) {
  Phone& ann = Enter();
  ann.Tap("ModeButton");
  // Choosing a map changes the details on the screen at once, but closing without the select
  // button must leave the hall at its former mode.
  ann.Tap("School Grounds");
  EXPECT_EQ(ann.TextOf("CasualPlayerMinMax"), "8-24");
  ann.Tap("CloseButton");
  EXPECT_EQ(ann.TextOf("ModeButton/MapNameText"), "RANDOM");

  ann.Tap("ModeButton");
  ann.Tap("Map1");
  ann.Tap("CasualSelectButton");
  EXPECT_EQ(ann.TextOf("ModeButton/MapNameText"), "School Grounds");
  EXPECT_EQ(StoredMode().MapId, 1);

  ann.Tap("ModeButton");
  ann.Tap("RankedToggle");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.TextOf("RankingNametext") == "Newcomer"; }, 1));
  Picture("hall-ranked");
  ann.Tap("RankSelectButton");
  // Confirming the ranked mode also replaces the map that was stored as 1 before. With MapId back
  // at 0, the hall has no map name to show.
  EXPECT_EQ(StoredMode().ModeId, 2);
  EXPECT_EQ(StoredMode().MapId, 0);
  EXPECT_FALSE(ann.Shows("ModeButton/MapNameText"));
}

TEST_F(HallScreensTest, TheRankedSummaryShowsPlacementsAndThenTheWayThroughTheTier) {
  Phone& ann = Enter();
  ann.Tap("ModeButton");
  ann.Tap("RankedToggle");
  ann.Wait(1);
  // Each row gives a standing and the bar it should draw. The rating is 1040 and the tier starts
  // at 1000, so with a maximum of 1100 the player is 0.4 through it.
  const struct {
    int32_t Matches, Tier, ParentTier, MaxPoint;
    const char* Rating;
    float BarWidth;
  } cases[] = {
      {2, 12, 10, 1100, "-", 250},     {5, 10, 0, 1100, "1,040", 50},
      {5, 12, 10, 1100, "1,040", 300}, {5, 14, 10, 1100, "1,040", 500},
      {5, 11, 10, 1000, "1,040", 125},
  };
  // The widths fit steps of 125 from the parent tier, plus the share within the tier: 0.4 * 125 =
  // 50 for tier 10, 2 * 125 + 50 = 300 for tier 12. Tier 14 would reach 550 and stops at 500.
  // Equal limits add no share, which leaves 125 for tier 11 without a division by zero. With two
  // matches played, the rating is a dash and the bar shows 250, whatever the tier.
  for (const auto& each : cases) {
    SCOPED_TRACE(&each - cases);
    net::GameModeRankDataResponse standing;
    standing.RankData = engine::New<net::RankSeasonData>();
    standing.UserLeaderboardData = engine::New<net::UserLeaderboardDetail>();
    standing.UserLeaderboardData->MMR = 1040;
    standing.UserLeaderboardData->RankMatchCount = each.Matches;
    const auto tier = engine::New<data::RankTier>();
    tier->Tier = each.Tier;
    tier->ParentTier = each.ParentTier;
    tier->MinPoint = 1000;
    tier->MaxPoint = each.MaxPoint;
    // Hands the standing straight to the component, so no season has to be set up in the lobby.
    engine::FindFirst<ui::VornGameModeRank>()->Init(standing, tier, nullptr, nullptr);
    EXPECT_EQ(ann.TextOf("RankingPoint"), each.Rating);
    EXPECT_NEAR(engine::RectOf(*ann.Find("VornLayerGameMode/ExpBar")).Width(), each.BarWidth, 0.01);
  }
}

TEST_F(HallScreensTest, ACustomRoomIsPlannedOnAMapOfItsOwnModeAndNeedsAPassword) {
  Phone& ann = Enter();
  ui::VornLayerGameMode& screen = ann.GetHall().Get<GameModeFeature>().Screen();
  std::optional<ui::CustomRoomPlan> plan;
  int32_t roomId = 0;
  // Both callbacks are replaced by recorders, so the test sees what the screen asks for without a
  // room being made or joined.
  screen.OnShowPopUpCustomGame = [&](const ui::CustomRoomPlan& made) { plan = made; };
  screen.Rooms().OnJoinCustomRoomRequested = [&](int32_t id, const auto&...) { roomId = id; };
  const auto type = [&](const char* field, const char* text) {
    ann.Find(field)->GetComponent<engine::InputField>()->SetText(text);
  };

  ann.Tap("ModeButton");
  // A casual map is picked first on purpose: the custom room must not take it over, and the stored
  // mode must still be the casual one at the end.
  ann.Tap("Map1");
  ann.Tap("CustomToggle");
  Picture("hall-custom");
  // The number is larger than an int32_t can hold, whose maximum is 2147483647. The screen must
  // pass on -1; as roomId starts at 0, this also proves that the request was made.
  type("CustomRoomIdText", "9999999999");
  ann.Tap("WatchBtn");
  EXPECT_EQ(roomId, -1);

  ann.Tap("CreateRoomBtn");
  ann.Tap("DuoSize");
  ann.Tap("CreateCustomRoomBtn");
  EXPECT_TRUE(Reads(ann, "REQUIRED_PASSWORD"));
  // Without a password the plan must not leave the screen, so the recorder is still empty. The
  // second attempt differs only in the password.
  EXPECT_FALSE(plan);
  Picture("hall-custom-host");
  type("CreateCustomPasswordText", "secret");
  ann.Tap("CreateCustomRoomBtn");
  ASSERT_TRUE(plan);
  EXPECT_EQ(plan->Mode.ModeMapId, 3);
  EXPECT_EQ(plan->Mode.TeamSize, 2);
  EXPECT_EQ(StoredMode().ModeId, 1);
}

}  // namespace
}  // namespace hall

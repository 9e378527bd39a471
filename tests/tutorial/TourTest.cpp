/*
 * Plays the hall tour for a new player with step lists that each test writes itself, and checks
 * what is pointed at, what can be tapped and how far the lobby thinks the player has come. Author
 * writes the state and flow files, then EnterTour prepares the lobby and the client's settings and
 * signs in, so the files are there before the client starts. From then on the tests tap the copies
 * under ButtonParent, not the hall's own buttons. Progress is read from the lobby's profile
 * through Index, which outlives lost connections and restarts of the client.
 */
#include "../../peers/lobby/Calendars.h"
#include "../../peers/lobby/Onboarding.h"
#include "../hall/HallTest.h"
#include "data/cache/VornUserCache.h"
#include "hall/features/SideMenuFeature.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace tutorial {
namespace {

constexpr const char* Menu = "CommunityHall/VornLayerCommunityHallActivityPanel";

// A new player in the hall, with a tour that the test defines.
class TourTest : public hall::HallTest {
 protected:
  // Creates one state for each list of steps. The first checkpoint includes the first state.
  void Author(const std::vector<std::string>& states) {
    // Gathers one entry per state in the order of the argument, which becomes the order of the
    // tour: two states give Test0 and then Test1.
    std::string paths;
    for (std::size_t i = 0; i < states.size(); ++i) {
      const std::string path = "ScriptableObject/Onboarding/Test" + std::to_string(i);
      Write("content/" + path + ".xml",
            "<VornOnboardingState><Steps>" + states[i] + "</Steps></VornOnboardingState>");
      paths += "<item>" + path + "</item>";
    }
    // The checkpoints and unlock lists are the same however many states there are. Shop hangs on
    // the second sequence, so the tests use ShopButton to tell a running tour from a finished one.
    Write("content/ScriptableObject/Onboarding/VornOnboardingStateFlow.xml",
          "<VornOnboardingStateFlow StepQuestAccept='2,2'><States>" + paths +
              "</States><CheckPoints>"
              "<item Index='1' Start='SQ_0_0_DialogNpcWelcome' End='SQ_0_0_DialogNpcWelcome'/>"
              "<item Index='2' Start='SQ_1_0_DialogNpc' End='SQ_1_0_DialogNpc'/>"
              "</CheckPoints><UnlockFeature>"
              "<item Sequence='SQ_0_0_DialogNpcWelcome' Features='Training,Quest'/>"
              "<item Sequence='SQ_1_0_DialogNpc' Features='Shop'/></UnlockFeature>"
              "</VornOnboardingStateFlow>");
  }
  // Signs in with the given checkpoint and returns when the hall stands. It takes the first phone
  // if there is one, so a test can call it again after Start to see where a returning player goes
  // on.
  hall::Phone& EnterTour(int32_t index = 1) {
    Lobby().Get<peer::Onboarding>().TeachesNewcomers = true;
    Lobby().ProfileOf(1).OnboardingIndex = index;
    hall::Phone& phone = m_Phones.empty() ? AddPhone() : m_Phones.front();
    phone.Reach("Touch2StartButton", 600);
    data::GameConfigModel& config = data::GameConfigModel::I();
    config.IsEnableOnboarding = true;
    config.OnboardingCompleteStep = 3;
    phone.SignIn();
    phone.AwaitHall();
    return phone;
  }
  int32_t Index() { return Lobby().ProfileOf(1).OnboardingIndex; }

  // Here the extra attributes go to the whole step, such as IsSkip; those passed to At go to a
  // single pointer, such as OpenerPath.
  static std::string Pointing(const std::string& pointers, const std::string& more = "") {
    return "<VornStepPointer " + more + "><DataPointers>" + pointers +
           "</DataPointers></VornStepPointer>";
  }
  static std::string At(const std::string& layer, const std::string& button,
                        const std::string& more = "") {
    return "<item LayerPath='" + layer + "' ButtonPath='" + button + "' ArrowPoint='Top' " + more +
           "/>";
  }
  // As the second state it serves as a marker: when its text can be read, the tour has got past
  // the first state.
  static inline const std::string Farewell =
      "<VornStepNPCFullDialog HeaderLocalKey='TUTORIAL_TEACHER' "
      "DialogLocalKeys='TUTORIAL_FAREWELL_1'/>";

  // Checks that the arrow touches the edge of the control and that the copy is exactly above it.
  static void ExpectPointerAt(hall::Phone& phone, const std::string& name) {
    phone.Wait(1);
    const auto copy = phone.Find("ButtonParent/" + name);
    ASSERT_TRUE(copy) << name;
    const engine::Vector2 middle = phone.Reach("ButtonParent/" + name);
    for (const auto& element : phone.GetHall()
                                   .Get<hall::SideMenuFeature>()
                                   .Menu()
                                   .GetObject()
                                   .GetComponentsInChildren<engine::RectTransform>()) {
      if (element->GetObject().Name() != name) continue;
      // Corners 0 and 2 lie opposite each other, so their mean is the middle of the original. With
      // corners at x 100 and 180, the copy's middle must be within 1 of 140.
      const auto corners = element->WorldCorners();
      EXPECT_NEAR(middle.x, (corners[0].x + corners[2].x) / 2, 1) << name;
      EXPECT_NEAR(middle.y, (corners[0].y + corners[2].y) / 2, 1) << name;
    }
    EXPECT_TRUE(phone.Shows("ArrowFocus/ArrowRect"));
  }
};

// The parameter is the display's width and height, since the copies have to match the menu on wide
// and narrow displays alike.
class TourMenuTest : public TourTest, public testing::WithParamInterface<std::pair<int, int>> {};

TEST_P(TourMenuTest, LeadsThroughAClosedMenuAndOpensFeaturesOnTheWay) {
  // Set before EnterTour, which adds the phone.
  m_WindowSize = GetParam();
  Author({Pointing(At(Menu, "SubMenuPanel/SubMenuRect/SubMenuContent/AssignmentButton",
                      "OpenerPath='TopRow/SubMenuButton'")),
          Farewell});
  hall::Phone& ann = EnterTour();
  ExpectPointerAt(ann, "SubMenuButton");
  EXPECT_FALSE(ann.Shows("ShopButton"));
  EXPECT_FALSE(ann.CanTap("PracticeRoomButton")) << "Nothing else can be pressed.";
  Picture("tour-opener");
  ann.Tap("ButtonParent/SubMenuButton");
  ExpectPointerAt(ann, "AssignmentButton");
  Picture("tour-menu");
  // Opening the submenu is only half of the step, so the checkpoint stays at 1 until the button
  // inside has been tapped.
  EXPECT_EQ(Index(), 1);
  ann.Tap("ButtonParent/AssignmentButton");
  ann.Wait(0.5);
  EXPECT_TRUE(ann.Shows("VornLayerQuest"));
  EXPECT_EQ(Index(), 2);

  EXPECT_TRUE(Reads(ann, "TUTORIAL_FAREWELL_1"));
  EXPECT_TRUE(ann.Shows("VornLayerDummyButton")) << "Only the teacher is not dark.";
  ann.Tap("NPCFullDialogBox/ButtonArea");
  // Closes the quest screen that the first step opened, which lies over the hall's buttons.
  ann.Tap("HeadPanel/CloseButton");
  ann.Wait(1);
  EXPECT_TRUE(ann.CanTap("ShopButton"));
  EXPECT_TRUE(ann.CanTap("FittingRoomButton")) << "All is open after the tour.";
  // One past the flow's last checkpoint, and equal to the OnboardingCompleteStep that EnterTour
  // sets.
  EXPECT_EQ(Index(), 3);
}

INSTANTIATE_TEST_SUITE_P(Displays, TourMenuTest,
                         testing::Values(std::pair(1280, 720), std::pair(2400, 1080),
                                         std::pair(1024, 768)));

// This tip has no PointX and PointY, unlike the one in the next test, so the client has to find a
// place for it.
TEST_F(TourTest, ATipHasItsPlaceWhereverTheTourGoesOn) {
  Author({"<VornStepPointer><DataPointers><item LayerPath='" + std::string(Menu) +
          "' ButtonPath='TopRow/PracticeRoomButton' ArrowPoint='Top' IsNPCTip='true'>"
          "<DataNpcTip DialogKey='TUTORIAL_FAREWELL_1'/></item></DataPointers></VornStepPointer>"});
  hall::Phone& ann = EnterTour();
  ASSERT_TRUE(Reads(ann, "TUTORIAL_FAREWELL_1"));
  const auto tip = ann.Find("NPCTipsDialogBox");
  EXPECT_LT(engine::RectOf(*tip).AnchoredPosition().y, 0) << "It keeps off the display's edge.";
}

TEST_F(TourTest, ATipOutlivesTheCopyThatItHangsBelow) {
  Author({"<VornStepPointer><DataPointers><item LayerPath='" + std::string(Menu) +
              "' ButtonPath='TopRow/PracticeRoomButton' IsNPCTip='true'><DataNpcTip PointX='-300' "
              "PointY='-90' DialogKey='TUTORIAL_WALK'/></item></DataPointers></VornStepPointer>",
          Farewell});
  hall::Phone& ann = EnterTour();
  ASSERT_TRUE(Reads(ann, "TUTORIAL_WALK"));
  // Its pictures change, so it is copied anew.
  ann.Find("TopRow/PracticeRoomButton/Icon")->GetComponent<engine::Image>()->SetEnabled(false);
  ann.Wait(0.2);
  // The path looks for the tip below the copy of the button, so it must hang on the new copy after
  // the old one has gone.
  EXPECT_TRUE(ann.Shows("PracticeRoomButton/NPCTipsDialogBox"));
  ann.Tap("ButtonParent/PracticeRoomButton");
  EXPECT_TRUE(Reads(ann, "TUTORIAL_FAREWELL_1"));
}

TEST_F(TourTest, AGuideMakesWayForTheChoiceOfAClass) {
  Author(
      {"<VornStepScreenGuideBattleLobby><Assets><AssetPopupBanner><DataBanners>"
       "<item CaptionLocalKey='GUIDE_BATTLE_LOBBY_TEXT'/></DataBanners></AssetPopupBanner></Assets>"
       "</VornStepScreenGuideBattleLobby>",
       Farewell});
  hall::Phone& ann = EnterTour();
  // Makes sure that the banner has been open; otherwise its absence below would prove nothing.
  ann.Reach("VornLayerScreenGuideBanner/CloseButton");
  // The countdown is written straight into the cache. It has to close the guide and also count as
  // the end of its step, so that the second state speaks.
  data::UserCache()->TimeState = net::MatchTimeState::MatchCountdown;
  ann.Wait(0.2);
  EXPECT_FALSE(ann.Shows("VornLayerScreenGuideBanner"));
  EXPECT_TRUE(Reads(ann, "TUTORIAL_FAREWELL_1"));
}

// Breaks the connection once in each state. The state that was running begins again, and neither
// an earlier nor a later one.
TEST_F(TourTest, GoesOnAtTheLastCheckpointWhateverHappens) {
  Author({Pointing(At(Menu, "TopRow/PracticeRoomButton")), Farewell});
  hall::Phone& ann = EnterTour();
  ann.Reach("ButtonParent/PracticeRoomButton");
  ann.LoseConnection();
  ann.Reach("ButtonParent/PracticeRoomButton");
  EXPECT_FALSE(ann.Shows("ShopButton")) << "A new connection opens nothing.";
  ann.Tap("ButtonParent/PracticeRoomButton");
  EXPECT_TRUE(Reads(ann, "TUTORIAL_FAREWELL_1"));

  ann.LoseConnection();
  EXPECT_TRUE(Reads(ann, "TUTORIAL_FAREWELL_1", 20));
  EXPECT_FALSE(ann.Shows("VornLayerTrainingMode")) << "It begins in the hall.";
  ann.Start();
  // Passes the lobby's own value back in, because the default of 1 would put the player back to
  // the start.
  EnterTour(Index());
  EXPECT_TRUE(Reads(ann, "TUTORIAL_FAREWELL_1"));
  EXPECT_EQ(Index(), 2);
}

TEST_F(TourTest, AStepThatCannotGoOnIsSkippedOrEndsTheTour) {
  // With open calendars, the missing daily login at the end means something.
  Lobby().Get<peer::Calendars>().IsOpen = true;
  const std::string missing = At(Menu, "TopRow/NoSuchButton");
  // The same missing button twice: with IsSkip the tour passes over the state by itself and stores
  // 2, without it a warning ends the tour.
  Author({Pointing(missing, "IsSkip='true'"), Pointing(missing)});
  hall::Phone& ann = EnterTour();
  EXPECT_TRUE(ann.WaitFor([&] { return Index() == 2; }, 10));
  ann.Use();
  EXPECT_TRUE(Reads(ann, "WARNING_ONBOARDING", 10));
  EXPECT_TRUE(ann.Shows(data::LocalizeSystem::Get("WARNING") + "(020100)"));
  Picture("tour-warning");

  Lobby().Make({.IsSilent = true});
  // No answer comes to the first tap, so the warning returns. The second tap lets the player into
  // the hall all the same.
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  EXPECT_TRUE(Reads(ann, "WARNING_ONBOARDING", 15))
      << "It is not known whether the lobby has heard.";
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  ann.Wait(0.5);
  EXPECT_TRUE(ann.CanTap("ShopButton"));

  Lobby().Make({});
  ann.Start();
  EnterTour(3);
  ann.Wait(1);
  EXPECT_FALSE(ann.Shows("VornLayerDailyLogin")) << "The calendars count as seen for today.";
}

TEST_F(TourTest, IsOverOnceTheLobbyKnowsThoughItsAnswerIsLost) {
  Author({Pointing(At(Menu, "TopRow/NoSuchButton"))});
  hall::Phone& ann = EnterTour();
  ASSERT_TRUE(Reads(ann, "WARNING_ONBOARDING", 10));
  Lobby().Make({.IsSilent = true});
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  ann.Wait(0.5);
  // The lobby answers again before the connection is broken, so that the new connection can learn
  // how far the tour has come.
  Lobby().Make({});
  ann.LoseConnection();
  ann.Wait(1);
  EXPECT_TRUE(ann.CanTap("ShopButton"));
}

TEST_F(TourTest, GivenUpWithoutAConnectionItGoesOnWithTheNext) {
  Author({Pointing(At(Menu, "TopRow/PracticeRoomButton")), Farewell});
  hall::Phone& ann = EnterTour();
  ann.Reach("ButtonParent/PracticeRoomButton");
  // Takes away the button while the tour points at it, which brings up the warning.
  ann.Find("TopRow/PracticeRoomButton")->SetActive(false);
  ASSERT_TRUE(Reads(ann, "WARNING_ONBOARDING", 10));
  ann.SetPlugged(false);
  // The phone must have noticed the loss before the player gives up, or the tap would still count
  // on a working connection.
  ASSERT_TRUE(ann.WaitFor([&] { return ann.Shows("VornLayerReconnect"); }));
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  ann.SetPlugged(true);
  // Giving up did not reach the lobby, so the first step is offered again after the reconnection.
  ann.Tap("ButtonParent/PracticeRoomButton");
  EXPECT_TRUE(Reads(ann, "TUTORIAL_FAREWELL_1"));
}

TEST_F(TourTest, BeginsWithoutTheLobbysAnswerAndEndsWithoutACheckpoint) {
  Author({Farewell, Farewell});
  // The flow has no checkpoint 7, so no tour begins and the hall is open at once.
  hall::Phone& ann = EnterTour(7);
  EXPECT_TRUE(ann.CanTap("ShopButton"));

  Lobby().ProfileOf(1).OnboardingIndex = 1;
  ann.Start();
  // Repeats the steps of EnterTour by hand, because that returns only when the hall stands, and
  // the lobby has to fall silent before then.
  ann.Reach("Touch2StartButton", 600);
  data::GameConfigModel::I().IsEnableOnboarding = true;
  data::GameConfigModel::I().OnboardingCompleteStep = 3;
  ann.SignIn();
  ASSERT_TRUE(ann.WaitFor([&] {
    // The order matters: the controller and its hall are tested before the lobby's response is
    // read through them.
    return bool(ann.Controller()) && ann.Controller()->GetHall() && ann.GetHall().Lobby.Response();
  }));
  Lobby().Make({.IsSilent = true});
  ann.AwaitHall();
  EXPECT_TRUE(Reads(ann, "TUTORIAL_FAREWELL_1"));
}

}  // namespace
}  // namespace tutorial

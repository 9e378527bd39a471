/*
 * Plays the newcomer tour on a phone against a lobby that the test controls, and checks what the
 * player's profile holds afterwards. Follow drives it: until its condition holds, it compares the
 * tour's state and step with the previous ones, calls InspectStep on a change, then lets Act make
 * one move in the hall or PlayMatch finish the match. Derived fixtures override these hooks to
 * photograph, disturb or slow down the same walk. Progress has two sources: OnboardingIndex in the
 * lobby's profile and the finer step in the client's cache. EnterTour comes first, because the
 * index must be set before the phone signs in.
 */
#include "../../peers/lobby/Achievements.h"
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Matchmaking.h"
#include "../../peers/lobby/Onboarding.h"
#include "../../peers/lobby/Progress.h"
#include "../battleground/BattleTest.h"
#include "../hall/HallTest.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/tables/ShopTables.h"
#include "engine/device/Window.h"

namespace tutorial {
namespace {

using hall::Phone;

constexpr int32_t SchoolBag = 2206, Armband = 2103, FirstLunchbox = 3106, FirstCard = 3107;
// The tour does not need these. Tests hand them out beforehand, so that the tour has a wrong box
// and wrong cards to choose from.
constexpr int32_t OtherBox = 3101, OtherCard = 2102;
constexpr int32_t LastQuest = 304;

// A new player who follows the tour, from the first capsule to the end.
class WholeTourTest : public battleground::BattleTest {
 protected:
  // The player is user 1 throughout. A phone that already exists is used again, so a test that
  // calls this repeatedly must restart that phone itself before it signs in anew.
  Phone& EnterTour(int32_t index = 1) {
    Lobby().Get<peer::Onboarding>().TeachesNewcomers = true;
    Lobby().ProfileOf(1).OnboardingIndex = index;
    Phone& phone = m_Phones.empty() ? AddPhone() : m_Phones.front();
    phone.SignIn();
    phone.AwaitHall();
    return phone;
  }
  int32_t Index() { return Lobby().Read(1).OnboardingIndex; }
  bool IsOver() { return Index() >= Last; }

  // The cache lookup takes no phone, so Use() has to select the client first; ClumsyTourTest runs
  // two of them.
  static data::VornOnboardingCache& Place(Phone& phone) {
    phone.Use();
    return *framework::ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>();
  }

  // Corners 0 and 2 are opposite, so their mean is the centre: (100, 40) and (300, 80) give (200,
  // 60). Only taps made here count in m_Taps.
  void TapNow(Phone& phone, engine::Object& element) {
    ++m_Taps;
    const auto corners = engine::RectOf(element).WorldCorners();
    phone.TapAt({(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2});
  }

  // Presses what the tour points at, or closes a screen that is in the way.
  virtual void Act(Phone& phone) {
    // The order of the checks decides what is pressed: the hint, then pop-ups, then the tour's
    // pointer, then the quest screen. One call taps at most once, so that Follow can test its
    // condition between two taps. This tap bypasses TapNow and is not counted.
    if (phone.Shows("TapHint")) return phone.TapAt(Middle(phone));
    for (const char* popUp :
         {"VornLayerLevelUp/CollectBtn", "VornLayerGetItem/CloseButton",
          "VornLayerGachapon/CollectButton", "VornLayerOpenPack/OpenAllButton",
          "VornLayerOpenPack/CloseButton", "VornLayerFashionPreview/OkButton",
          "NPCFullDialogBox/ButtonArea", "VornLayerScreenGuideBanner/CloseButton"}) {
      // The first entry that can be tapped wins, which is why OpenAllButton stands before the
      // CloseButton of the same layer.
      if (phone.CanTap(popUp)) return TapNow(phone, *phone.Find(popUp));
    }
    // The tour points at a control by putting a copy of it under ButtonParent. The copy has the
    // name of the original, so the parent's name is needed to address the copy.
    const auto copies = phone.Find("VornLayerDummyButton/ButtonParent");
    if (copies && !copies->Children().empty()) {
      const std::string name = "ButtonParent/" + copies->Child(0)->Name();
      phone.Wait(0.1);
      // The copy may not accept taps yet. Returning leaves the next attempt to Follow's next
      // round.
      if (!phone.CanTap(name)) return;
      InspectPointer(phone, *copies->Child(0));
      return TapNow(phone, *copies->Child(0));
    }
    // If ButtonParent exists but is empty, copies is still set. The quest screen then stays open
    // and only time passes.
    const bool isReading = phone.CanTap("VornLayerQuest/HeadPanel/CloseButton") && !copies;
    if (isReading) return TapNow(phone, *phone.Find("VornLayerQuest/HeadPanel/CloseButton"));
    phone.Wait(0.1);
  }
  // Called right before the tap, while the copy is still on the display.
  virtual void InspectPointer(Phone&, engine::Object&) {}
  // Called when the tour asks for something new.
  virtual void InspectStep(Phone&, int, int) {}

  void PlayMatch(Phone& phone) {
    Await(phone, "the match does not load",
          [&] { return Session(phone) != nullptr && Session(phone)->State.m_IsLoggedIn; });
    AwaitLanding(phone);
    // Called for its effect alone: the lookups below do not say which side they mean.
    Server();
    // The second round strikes whoever still has a character after the first.
    for (int blow = 0; blow < 2; ++blow) {
      for (const auto& [userId, actor] : engine::OrderedMap(data::UserCache()->ActorDict)) {
        // Spares the side that is to win. With m_Wins, user 1 gives true == true and is skipped,
        // while user 7 gives false == true and is struck; without m_Wins it is the other way
        // round.
        if ((userId == 1) == m_Wins || !battle::FindCharacter(userId)) continue;
        battle::CombatSystem::I().PerformApplyDamage(battle::FindCharacter(userId),
                                                     {.Net = 1'000'000, .IsIgnoreImmune = true});
      }
    }
    phone.Tap("VornLayerResult/StepButton");
    // Presses StepButton until NextButton appears, so the number of steps on the result screen
    // does not matter.
    phone.TapUntil("VornLayerResult/StepButton", "VornLayerResult/NextButton");
    phone.Tap("VornLayerResult/NextButton");
    phone.Tap("VornLayerResult/DoneButton");
    phone.AwaitHall();
  }

  // Follows the tour until the condition is true.
  void Follow(Phone& phone, const std::function<bool()>& isDone) {
    // The limit is for one call of Follow, not for the whole test, and is measured on the test's
    // own clock.
    const double giveUpAt = m_Time + 900;
    // No real place equals this, so the first step is inspected as well.
    std::pair<int, int> before{-1, -1};
    while (!isDone()) {
      const auto& place = Place(phone);
      const std::pair now(place.StateIndex, place.StepIndex);
      // The exchange stores the new place and yields the old one. InspectStep therefore runs once
      // for each change, also when the tour falls back to an earlier step.
      if (std::exchange(before, now) != now) InspectStep(phone, now.first, now.second);
      if (m_Time > giveUpAt) {
        // The picture has to be taken before the exception ends the test.
        Picture("tour-stuck");
        throw std::runtime_error(
            engine::Format("stuck at step {0} of state {1}\n", now.second, now.first) + phone.Log);
      }
      // A match is played to its end within one round. As the condition is tested first, a test
      // that waits for !IsInHall() gets control before PlayMatch does.
      phone.IsInHall() ? Act(phone) : PlayMatch(phone);
    }
  }

  std::ptrdiff_t CountOf(int32_t itemId) {
    return std::ranges::count(Lobby().Read(1).Items, itemId, &peer::Profile::Item::ItemId);
  }
  // Checks that the player has done everything that the tour teaches.
  void ExpectEachDoneOnce() {
    const peer::Profile& profile = Lobby().Read(1);
    EXPECT_EQ(profile.MatchCount, 1);
    EXPECT_EQ(CountOf(SchoolBag), 1);
    EXPECT_EQ(CountOf(Armband), 1);
    EXPECT_EQ(CountOf(FirstLunchbox) + CountOf(FirstCard), 0) << "Both have been opened.";
    // Must be an ASSERT, since the next line reads the first element.
    ASSERT_EQ(profile.Skills.size(), 1U);
    EXPECT_EQ(profile.Skills[0].Level, 2);
    // Loadouts are kept by class, so card and clothes are looked up for the class the profile has
    // now.
    const auto& worn =
        *std::ranges::find(profile.Loadouts, profile.ClassId, &peer::Profile::Loadout::ClassId);
    EXPECT_EQ(worn.CardUids.size(), 1U);
    // Other clothes may be worn besides those of the tour, hence no exact number.
    EXPECT_GE(worn.FashionUids.size(), 1U);
    const auto& tasks = Lobby().GetBooks().Edit<peer::Tasks>(1).All;
    EXPECT_EQ(std::ranges::count(tasks, LastQuest, &peer::Tasks::Task::AchievementId), 1);
  }

  static engine::Vector2 Middle(Phone& phone) {
    phone.Use();
    const engine::Window& window = engine::Window::Current();
    return {float(window.Width()) / 2, float(window.Height()) / 2};
  }

  // The first index at which the tour counts as finished.
  const int32_t Last = 15;
  // Tells PlayMatch whom to spare: user 1 if true, everybody else if false.
  bool m_Wins = true;
  int m_Taps = 0;  // that the tour needed
};

// Runs on displays of several sizes, checks every pointer, and saves a picture of every step.
class TourOnDisplayTest : public WholeTourTest,
                          public testing::WithParamInterface<std::pair<int, int>> {
 protected:
  void InspectStep(Phone& phone, int state, int step) override {
    phone.Wait(0.5);
    // Step 3 of state 0 on the display 1280 wide becomes "tour-1280-0-03". The width keeps the
    // pictures of the different displays apart.
    Picture(engine::Format("tour-{0}-{1}-{2:00}", GetParam().first, state, step));
  }
  // Checks that the copy covers a control of the same name and size, and that it is on the display.
  static std::vector<engine::Shared<engine::Sprite>> Pictures(const engine::Object& object) {
    std::vector<engine::Shared<engine::Sprite>> pictures;
    for (const auto& image : object.GetComponentsInChildren<engine::Image>()) {
      // A disabled image cannot be seen, so it must not make copy and original differ.
      if (image->IsEnabled()) pictures.push_back(image->Sprite);
    }
    return pictures;
  }

  void InspectPointer(Phone& phone, engine::Object& copy) override {
    const auto corners = engine::RectOf(copy).WorldCorners();
    // Corner 0 holds the smallest coordinates and corner 2 the largest, so these two suffice to
    // show that the whole copy is on the display.
    EXPECT_TRUE(corners[0].x >= 0 && corners[0].y >= 0 && corners[2].x <= float(GetParam().first) &&
                corners[2].y <= float(GetParam().second))
        << copy.Name();
    bool isOverControl = false;
    for (engine::Object* root : engine::AllRoots()) {
      for (const auto& rect : root->GetComponentsInChildren<engine::RectTransform>()) {
        engine::Object& object = rect->GetObject();
        // The copy itself has the right name, place and pictures. Without the second condition it
        // would always match itself.
        if (object.Name() != copy.Name() || &object == &copy) continue;
        const auto own = rect->WorldCorners();
        // Both corners must be less than 2 apart: an offset of (1, 1) is about 1.4 and passes, one
        // of (2, 0) fails. One match among all controls of that name is enough.
        isOverControl |= (own[0] - corners[0]).Length() < 2 && (own[2] - corners[2]).Length() < 2 &&
                         Pictures(object) == Pictures(copy);
      }
    }
    EXPECT_TRUE(isOverControl) << copy.Name() << " at step " << Place(phone).StepIndex
                               << " of state " << Place(phone).StateIndex;
  }
};

TEST_P(TourOnDisplayTest, ShowsANewcomerAround) {
  // Must precede EnterTour, which creates the phone.
  m_WindowSize = GetParam();
  Phone& ann = EnterTour();
  Follow(ann, [&] { return IsOver(); });
  ann.Wait(1);
  EXPECT_TRUE(ann.CanTap("FriendsButton"));
}

TEST_F(WholeTourTest, GoesOnAfterAGameThatEndsAtEachCheckpoint) {
  Phone& ann = EnterTour();
  // Runs from 1 to 13, restarting the client whenever the index has grown. If one stretch advances
  // it by two, the next Follow returns at once and the client merely restarts again. The way from
  // the last checkpoint to 15 follows after the loop.
  for (int32_t index = 1; index + 1 < Last; ++index) {
    Follow(ann, [&] { return Index() > index; });
    ann.Start();
    ann.SignIn();
    ann.AwaitHall();
  }
  Follow(ann, [&] { return IsOver(); });
  ExpectEachDoneOnce();
}

// A player who taps next to the controls, presses the back key, loses the match and sometimes loses
// the connection.
class ClumsyTourTest : public WholeTourTest {
 protected:
  void InspectStep(Phone& phone, int state, int step) override {
    if (!phone.IsInHall()) return;
    const engine::Vector2 middle = Middle(phone);
    // On a display of 1280 by 720 these are (640, 360), (64, 36) and (1216, 684): the middle and
    // places near two opposite corners.
    for (const engine::Vector2 place : {middle, middle * 0.1F, middle * 1.9F}) phone.TapAt(place);
    for (const bool isDown : {true, false}) {
      engine::Input::Current().FeedKey(engine::Key::Escape, isDown);
      phone.Wait(0.1);
    }
    EXPECT_FALSE(phone.Shows("VornLayerInviteCard"));
    // Reconnecting can lead to step 3 of the same state again. The set limits the loss to one for
    // each state; otherwise the tour might never get past it.
    if (step == 3 && m_Lost.insert(state).second) phone.LoseConnection();
  }
  void Act(Phone& phone) override {
    const bool isPackOpen = phone.Shows("VornLayerOpenPack/LayerCard");
    // The exchange is evaluated only while a pack is open. The first time it yields false and the
    // connection is lost below; after that the pack is handled normally.
    if (!isPackOpen || std::exchange(m_HasLostPack, true)) return WholeTourTest::Act(phone);
    phone.LoseConnection();
  }

  std::set<int> m_Lost;  // states in which the connection was lost
  bool m_HasLostPack = false;
};

TEST_F(ClumsyTourTest, IsCompletedDespiteInterruptions) {
  m_Wins = false;
  // Bob has the tour behind him, so he can use the hall freely.
  Lobby().ProfileOf(2).OnboardingIndex = Last;
  Phone& ann = EnterTour();
  Phone& bob = AddPhone();
  bob.SignIn();
  bob.AwaitHall();
  bob.Tap("InviteBtn");
  bob.Wait(1);
  EXPECT_FALSE(bob.Shows("InviteButton"));  // nobody can disturb the tour
  Follow(ann, [&] { return IsOver(); });
  ExpectEachDoneOnce();
  EXPECT_TRUE(m_HasLostPack);
}

// A player who takes long over every step after the first match.
class PatientTourTest : public WholeTourTest {
 protected:
  void Act(Phone& phone) override {
    const auto place = [&] { return std::pair(Place(phone).StateIndex, Place(phone).StepIndex); };
    if (Index() > BeforeTheMatch) {
      // Gives the effects of the previous tap time to finish. Only the 9 seconds after that must
      // pass without a change. Each move thus takes at least 12 of Follow's 900 seconds, which
      // leaves room for at most 75.
      phone.Wait(3);
      const std::pair before = place();
      phone.Wait(9);
      EXPECT_EQ(place(), before) << "Nobody has tapped.";
    }
    WholeTourTest::Act(phone);
  }

  const int32_t BeforeTheMatch = 3;
};

TEST_F(PatientTourTest, OnlyThePlayersTapsLeadOnAndTheyAreFew) {
  Phone& ann = EnterTour(BeforeTheMatch);
  Follow(ann, [&] { return Index() > BeforeTheMatch && ann.IsInHall(); });
  // The taps up to and including the match are not part of the limit below.
  m_Taps = 0;
  Follow(ann, [&] { return IsOver(); });
  EXPECT_LE(m_Taps, 48);
  ExpectEachDoneOnce();
}

// Whoever owns it already could not craft it.
TEST_F(WholeTourTest, NoCapsuleContainsTheBagThatItCrafts) {
  EnterTour();
  data::Tables().ForEachRow<data::GachaponPoolData>(
      [](const auto& thing) { EXPECT_NE(thing->ObjectId, SchoolBag); });
}

// Good grades pay boxes, too, and those may contain cards.
TEST_F(WholeTourTest, OpensAndInsertsTheRightThingsWhateverElseThePlayerOwns) {
  peer::Profile& profile = Lobby().ProfileOf(1);
  peer::Give(profile, "Reward", OtherBox);
  // The tour has to find its own card among fifty others.
  for (int card = 0; card < 50; ++card) peer::Give(profile, "Equipment", OtherCard);
  Phone& ann = EnterTour(3);
  Follow(ann, [&] { return IsOver(); });
  ExpectEachDoneOnce();
  EXPECT_EQ(CountOf(OtherBox), 1);
}

// If the connection was lost, the items of the earlier stages may be missing.
TEST_F(WholeTourTest, ComesToItsEndWithoutWhatItsStagesNeed) {
  constexpr int32_t AfterTheMatch = 4;
  peer::Give(Lobby().ProfileOf(1), "Reward", OtherBox);
  Phone& ann = EnterTour(AfterTheMatch);
  Follow(ann, [&] { return IsOver(); });
  // The tour must not open this box in place of the missing one. ExpectEachDoneOnce would fail
  // here, as the stages before the entry were skipped.
  EXPECT_EQ(CountOf(OtherBox), 1);
}

TEST_F(WholeTourTest, OnlyTheLastFirstCapsuleIsKeptAndThoughTheAnswerIsLost) {
  Phone& ann = EnterTour();
  const std::size_t owned = Lobby().Read(1).Items.size();
  const std::string get = data::LocalizeSystem::Get("TOAST_GET");
  const auto awaitPrize = [&] {
    // Follow tests the condition before it acts, so it stops with the prize on offer and does not
    // collect it.
    Follow(ann, [&] { return ann.CanTap("VornLayerGachapon/CollectButton"); });
    ann.Wait(0.5);
    EXPECT_FALSE(ann.Shows(get)) << "it is only offered";
    EXPECT_TRUE(ann.Shows(data::LocalizeSystem::Get("GACHA_EXCHANGE")));
  };
  // Two prizes are rolled away and the third is collected, so the player may own just one item
  // more at the end.
  for (int roll = 0; roll < 2; ++roll) {
    awaitPrize();
    ann.Tap("RollAgainTicketUI");
    ann.Wait(0.5);
  }
  awaitPrize();
  Lobby().Make({.IsSilent = true});
  ann.Tap("VornLayerGachapon/CollectButton");
  ann.Wait(0.5);
  // The lobby has to answer again before the connection is lost, or the client could not return.
  Lobby().Make({});
  ann.LoseConnection();
  Follow(ann, [&] { return Index() == 3; });
  // The prize must be neither missing nor granted twice after the lost answer.
  EXPECT_EQ(Lobby().Read(1).Items.size(), owned + 1);
}

TEST_F(WholeTourTest, AFingerThatGoesOnTappingPutsNoPrizeBack) {
  Phone& ann = EnterTour();
  Follow(ann, [&] { return ann.Shows("TapHint"); });
  for (int tap = 0; tap < 15; ++tap) {
    ann.TapAt({Middle(ann).x - 70, 75});
    ann.Wait(0.1);
  }
  EXPECT_TRUE(ann.CanTap("RollAgainTicketUI"));
}

TEST_F(WholeTourTest, GoesOnThoughEachAnswerTakesElevenSeconds) {
  Phone& ann = EnterTour();
  const std::size_t owned = Lobby().Read(1).Items.size();
  Lobby().Make({.Delay = 11});
  Follow(ann, [&] { return ann.Shows(data::LocalizeSystem::Get("TOAST_GET")); });
  Follow(ann, [&] { return !ann.IsInHall(); });
  // Long waiting must not lead to a second prize.
  EXPECT_EQ(Lobby().Read(1).Items.size(), owned + 1);
  EXPECT_EQ(Index(), 3);
}

TEST_F(WholeTourTest, AMatchThatIsLeftIsPlayedAnewAndOneThatIsCutOffGoesOn) {
  constexpr int32_t BeforeTheMatch = 3, AfterTheBox = 5;
  Phone& ann = EnterTour(BeforeTheMatch);
  const auto land = [&] {
    Await(ann, "the match does not load", [&] { return Session(ann) != nullptr; });
    AwaitLanding(ann);
    // The bots must not end the match while the player is away.
    battle::VornActorCharacter& character = OnServer(ann);
    character.Dynamic().HitPoint = character.Static().HitPoint = 1'000'000;
  };
  Follow(ann, [&] { return !ann.IsInHall(); });
  land();
  ann.Tap("MenuButton");
  ann.Tap("QuitGameButton");
  ann.Tap("ConfirmButton");
  ann.AwaitHall();
  // Leaving through the menu does not advance the tour, so it leads to a match again.
  EXPECT_EQ(Index(), BeforeTheMatch);

  Follow(ann, [&] { return !ann.IsInHall(); });
  land();
  ann.Start();
  // No AwaitHall here: the client is expected back in the running match, which PlayMatch waits
  // for.
  ann.SignIn();
  PlayMatch(ann);
  Follow(ann, [&] { return Index() == AfterTheBox; });
  // The abandoned match does not count, and the resumed one counts once.
  EXPECT_EQ(Lobby().Read(1).MatchCount, 1);
}

// A match that was left may end, and earn something, while the player searches for the next one.
TEST_F(WholeTourTest, NewsOfTheAccountDoNotDisturbTheSearchForAMatch) {
  constexpr int32_t BeforeTheMatch = 3;
  // Keeps the search going long enough for the news to arrive during it.
  Lobby().Get<peer::Matchmaking>().SecondsAlone = 10;
  Phone& ann = EnterTour(BeforeTheMatch);
  Follow(ann, [&] { return ann.Shows("FindingMatchRoot"); });
  Lobby().Get<peer::Progress>().TellOfChange(1);
  EXPECT_FALSE(hall::HallTest::Reads(ann, "WARNING_ONBOARDING", 8));
  Follow(ann, [&] { return Index() > BeforeTheMatch; });
  EXPECT_EQ(Lobby().Read(1).MatchCount, 1);
}

TEST_F(WholeTourTest, TeachesOneLevelThoughTheConnectionIsLostBeforeItIsBought) {
  constexpr int32_t BeforeTheLesson = 9;
  Phone& ann = EnterTour(BeforeTheLesson);
  // Stops when the tour points at the purchase but has not pressed it.
  Follow(ann, [&] { return ann.Shows("ButtonParent/ConfirmUpgradeButton"); });
  ann.LoseConnection();
  Follow(ann, [&] { return Index() > BeforeTheLesson; });
  ann.Wait(1);
  const auto& skills = Lobby().Read(1).Skills;
  ASSERT_EQ(skills.size(), 1U);
  EXPECT_EQ(skills.front().Level, 2);
}

// From this step on, the lobby no longer answers.
TEST_F(WholeTourTest, ContinuesIfTheLobbyNoLongerAnswers) {
  // Each case gives the index to enter with, then the state and step at which the lobby falls
  // silent.
  for (const auto& [index, state, step] : {std::tuple(1, 0, 1), std::tuple(3, 1, 3)}) {
    SCOPED_TRACE(index);
    // EnterTour takes the phone of the previous case, which must begin from a fresh start.
    if (!m_Phones.empty()) m_Phones.front().Start();
    Phone& ann = EnterTour(index);
    Follow(ann, [&] {
      const auto& place = Place(ann);
      return place.StateIndex == state && place.StepIndex == step;
    });
    Lobby().Make({.IsSilent = true});
    for (int second = 0; second < 60; ++second) {
      ann.Wait(1);
      if (ann.CanTap("VornLayerErrorPanel/AcceptButton")) {
        ann.Tap("VornLayerErrorPanel/AcceptButton");
      }
    }
    // Either button shows that the player has something to press and is not locked in the tour.
    EXPECT_TRUE(ann.CanTap("SettingButton") || ann.CanTap("StartBtn"));
    Lobby().Make({});
    Lobby().ProfileOf(1).OnboardingIndex = 1;
  }
}

// Three shapes, 16:9, 20:9 and 4:3, since the pointers have to fit whatever the layout does.
INSTANTIATE_TEST_SUITE_P(Displays, TourOnDisplayTest,
                         testing::Values(std::pair(1280, 720), std::pair(2400, 1080),
                                         std::pair(1024, 768)));

}  // namespace
}  // namespace tutorial

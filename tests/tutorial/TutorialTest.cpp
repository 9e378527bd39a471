/*
 * Plays the offline lessons on a phone as a player would, and checks the display, the characters
 * and the checkpoint that the lobby stores. SetUp signs in and waits for the teacher's dialog.
 * From there the tests advance with Until, which repeats an action until a certain line is spoken
 * and then hands the line to Inspect, where derived classes add checks or mischief. The actions
 * are callbacks that make one attempt per call, so an unfinished walk or a missed tap is simply
 * tried again. Plays instead runs steps written in the test itself on the controller of the
 * running tutorial.
 */
#include "../../peers/lobby/Onboarding.h"
#include "OfflineTest.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battleground/MatchView.h"
#include "engine/animation/Director.h"
#include "engine/content/DataAsset.h"
#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/navigation/Navigation.h"
#include "hall/features/TrainingFeature.h"
#include "tutorial/match/VornControllerTutorial.h"
#include "tutorial/offline/OfflineSession.h"
#include "ui/common/guides/VornLayerNPCDialog.h"
#include "ui/hud/map/VornLayerMinimap.h"

namespace tutorial {
namespace {

using engine::Vector3;

// Ids of two characters in the lessons: Mate is the friend who has to be rescued, and Rival is the
// foe whom Fighting looks for when there are no monsters.
constexpr int32_t Mate = 900000001;
constexpr int32_t Rival = 900000011;
// A tap here moves the teacher's speech on.
constexpr const char* Talk = "NPCFullDialogBox/ButtonArea";

// Derived classes change the way in through SignIn, and what happens at each line through Inspect.
class TutorialTest : public OfflineTest {
 protected:
  void SetUp() override {
    // Set before the sign-in, so that the new player is led into the lessons and not into the
    // hall.
    Lobby().Get<peer::Onboarding>().TeachesNewcomers = true;
    SignIn();
    m_Phone->Reach(Talk, 120);
  }
  // An override has to leave m_Phone set, because SetUp uses it right afterwards.
  virtual void SignIn() {
    m_Phone = &AddPhone();
    m_Phone->SignIn();
  }

  // Call it only while the tutorial runs, since the result of the search is dereferenced. Use
  // comes first because FindFirst is not told which phone is meant.
  VornControllerTutorial& Controller() {
    m_Phone->Use();
    return *engine::FindFirst<VornControllerTutorial>();
  }
  // Reads what the lobby has stored, not what the client believes. It is 1 once the tutorial has
  // been finished or skipped.
  int32_t Checkpoint() { return Lobby().ProfileOf(1).OnboardingIndex; }

  // Repeats an action until the teacher says this line.
  void Until(const std::string& line, const std::function<void()>& act = nullptr) {
    // Looks for the line before acting, so nothing is done if it is already there. Turns 0 to 300
    // may act; turn 301 keeps a picture and throws, because the rest of a test makes no sense
    // without the line. Without an action it just waits.
    for (int turn = 0; !Reads(*m_Phone, "TUTORIAL_" + line, 0.1); ++turn) {
      if (turn > 300) Picture("stuck");
      if (turn > 300) throw std::runtime_error("nobody says " + line + "\n" + m_Phone->Log);
      if (act) act();
    }
    Inspect(line);
  }
  // Called for each line of the teacher, and before a slow player taps something.
  virtual void Inspect(const std::string&) {}
  // Walks towards the place, and taps the button while still walking, in the first frame in which
  // it can be tapped. A slow player walks up to the place and thinks first.
  std::function<void()> Using(const char* button, float x, float z) {
    // The callback is called after Using has returned, so it copies the coordinates and the
    // pointer. The button's name must therefore live as long as the callback, as a string literal
    // does.
    return [=, this] {
      if (m_IsSlow) {
        // StepTo tells whether the place is reached. If not, the turn ends here and the next one
        // walks on.
        if (!StepTo({x, 0, z})) return;
        m_Phone->Wait(2);
        if (!m_Phone->CanTap(button)) return;
        Inspect(button);
        return TapIfThere(button);
      }
      const engine::Vector2 stick = m_Phone->Reach("ControllerBackground");
      // The way on the ground becomes the direction of the stick, always 90 from its middle
      // however far the place is. From (20, 25) to (22, 53.8) the way is (2, 28.8), and the finger
      // moves about 6 to the right and 90 up.
      const engine::Vector2 way = (Vector3(x, 0, z) - Self().Position()).XZ();
      Touch(0, engine::TouchPhase::Began, stick);
      Touch(0, engine::TouchPhase::Moved, stick + way.Normalized() * 90);
      // Finger 0 holds the stick while finger 1 taps, so the player is still moving. If the button
      // does not come within 0.3, the turn was only a piece of the walk.
      if (m_Phone->WaitFor([&] { return m_Phone->CanTap(button); }, 0.3)) {
        const engine::Vector2 middle = MiddleOf(*m_Phone->Find(button));
        Touch(1, engine::TouchPhase::Began, middle);
        Touch(1, engine::TouchPhase::Ended, middle);
      }
      // Lifted in both cases, so that the next turn can begin with a new touch of the same finger.
      Touch(0, engine::TouchPhase::Ended, stick);
    };
  }
  // The short wait lets the phone take in each event before the next one, so that Began and Ended
  // do not arrive together.
  void Touch(int finger, engine::TouchPhase phase, engine::Vector2 point) {
    engine::Input::Current().FeedTouch(finger, phase, point);
    m_Phone->Wait(0.001);
  }
  std::function<void()> Looting(float x, float z) { return Using("DropListPanel/NameText", x, z); }
  // Whoever walks on ends the rescue.
  std::function<void()> Rescuing(float x, float z) {
    return [=, this] {
      Using("RescueButton", x, z)();
      // Stands still a little longer than the rescue takes. The wait follows even when the button
      // was not reached, and the next turn then tries again.
      m_Phone->Wait(data::GameConfigModel::I().RescueTime + 0.5);
    };
  }
  std::function<void()> Walking(float x, float z) {
    // The result of StepTo is dropped, because Until goes by the teacher's line and not by the
    // arrival.
    return [=, this] { StepTo({x, 0, z}); };
  }
  std::function<void()> Fighting(const char* button) {
    return [=, this] {
      const auto monsters = Monsters();
      // Monsters come first, then the rival; with neither, the turn does nothing. The conversion
      // to ActorRef gives both branches a common type.
      const battle::ActorRef foe =
          monsters.empty() ? battle::ActorRef(battle::FindCharacter(Rival)) : monsters[0];
      if (!foe || !StepTo(foe->Position(), 2.5f)) return;
      // The wanted skill is tried before the plain attack, and a button that is not there is
      // passed over, so the fight goes on while a skill cannot be used.
      TapIfThere(button);
      TapIfThere("SkillButtons/Attack");
    };
  }

  // Set by WholeTutorialTest from its parameter. It makes Using stop and think before a tap, and
  // lets a monster wait before the first blow.
  bool m_IsSlow = false;

  void DismissTeacher() {
    // Taps through however many pages there are and returns as soon as the warp is seen. After 300
    // turns it returns without a word, and the next check of the caller has to notice.
    for (int turn = 0; turn < 300 && !m_Phone->Shows("Warp"); ++turn) {
      TapIfThere(Talk);
      m_Phone->Wait(0.1);
    }
  }

  // Leaves the knocked-down friend waiting for this time.
  void PlayUpToTheZone(double dawdling = 0) {
    // Each action is the one that brings the line named beside it, and the order is that of the
    // lessons. The coordinates are places on the lessons' map, so they have to change together
    // with it.
    Until("WELCOME_1");
    DismissTeacher();
    // No line is spoken here, so Until cannot report the warp and it is inspected by hand.
    Inspect("warp");
    Until("AHEAD");
    Until("WALK");
    Until("BLOB", Walking(20, 18.5f));
    Until("ATTACK", Walking(20, 25));
    Until("SKILL", Fighting("SkillButtons/Attack"));
    Until("AIM", Walking(20, 29));
    Until("LOCKER", Fighting("SkillButtons/Skill1"));
    Until("JACKET", Using("OpenBoxButton", 22, 53.8f));
    Until("BACKPACK", Looting(22, 52));
    Until("WORN", [this] { TapIfThere("BackpackButton"); });
    Until("PLASTERS", [this] { TapIfThere("VornLayerInventory/CloseButton"); });
    Until("HEAL", Looting(26, 53));
    Until("BOW", [this] { TapIfThere("QuickSlot1"); });
    Until("ARCHER", Looting(31, 54.5f));
    Until("FRIEND", Fighting("SkillButtons/Skill1"));
    Until("RESCUE", Walking(55, 54));
    m_Phone->Wait(dawdling);
    Until("ZONE", Rescuing(56, 54));
  }
  // Returns right after the confirmation, without waiting for the hall, so that a test can look at
  // what happens in between.
  void Skip() {
    m_Phone->Tap("SkipButton");
    m_Phone->Tap("ConfirmSkipPanel/ConfirmButton");
  }

  // Runs a state with these steps in place of the lessons; returns whether it ends.
  bool Plays(const std::string& steps) {
    std::string problem;
    m_Phone->Use();
    const auto state = engine::ReadDataAsset(
        "Lesson.xml", "<VornTutorialState><Steps>" + steps + "</Steps></VornTutorialState>",
        typeid(VornTutorialState), problem, [](auto) {});
    // The path appears in logged messages, such as "Lesson, step 2", which a test below looks for.
    state->SetPath("Lesson");
    // Shared with the callback, because a state that is still running after 15 outlives this call.
    // If it ended later, a reference to a local flag would point to nothing.
    const auto isOver = std::make_shared<bool>();
    Controller().Manager().LoadState(
        VornTutorialManager::State(std::dynamic_pointer_cast<VornTutorialState>(state)), {},
        [isOver] { *isOver = true; });
    // False means that the steps were still waiting after 15, which some tests expect.
    return m_Phone->WaitFor([&] { return *isOver; }, 15);
  }
};

// One run of the whole tutorial: the shape of the display and the pace of the player.
struct Player {
  int Width, Height;  // of the display
  bool IsSlow = false;
};

// Looks at every line, and keeps a picture of it.
class WholeTutorialTest : public TutorialTest, public testing::WithParamInterface<Player> {
 protected:
  void SignIn() override {
    m_IsSlow = GetParam().IsSlow;
    m_Phone = &AddPhone();
    // The size is set when the phone exists, but before the sign-in, so that the lessons are laid
    // out for it from the beginning.
    engine::Window::Current().SetSize(GetParam().Width, GetParam().Height);
    m_Phone->SignIn();
    // Without a list of weapons, the lessons bring their own.
    if (m_IsSlow) data::GameConfigModel::I().TutorialWeaponIdList = nullptr;
  }

  // The argument is not always a line: the tests also pass "warp", "fight" and "banner", and a
  // slow player's Using passes the path of the button.
  void Inspect(const std::string& line) override {
    // The same checks run at many lines, so a failure has to say at which one it happened.
    SCOPED_TRACE(line);
    m_Phone->Wait(0.1);
    // With the backpack open its own close button is asked for in place of SkipButton, so that the
    // player has a way out at each of these moments.
    const bool isBackpackOpen = m_Phone->Shows("VornLayerInventory");
    EXPECT_TRUE(m_Phone->CanTap(isBackpackOpen ? "CloseButton" : "SkipButton"));
    for (const char* box :
         {"NPCTipsDialogBox", "NPCFullDialogBox/Box", "ToolTipsDialogBox/BoxRect"}) {
      if (m_Phone->Shows(box)) ExpectOnDisplay(*m_Phone->Find(box));
    }
    ExpectWholeTimetable();
    ExpectTargetInView(line);
    if (line == "ARCHER") {
      // The bow has just been picked up when this line comes. The skill with sequence 2 must have
      // ammunition within 1, or the fight that follows could not be fought with it.
      EXPECT_TRUE(m_Phone->WaitFor(
          [this] {
            battle::VornActorSkill& skills = Self().ActorSkill();
            const auto first = skills.GetSkillDataFullEnhanceBySequence(2);
            return first && skills.CalculateSkillAmmo(first.Skill->Id) > 0;
          },
          1));
    }
    // Most keys are lines. OpenBoxButton and RescueButton are button names, which arrive here only
    // for a slow player, because a fast one taps without a call to Inspect.
    const std::map<std::string, const char*> pointedAt = {{"WALK", "ControllerBackground"},
                                                          {"ATTACK", "SkillButtons/Attack"},
                                                          {"AIM", "SkillButtons/Skill1"},
                                                          {"OpenBoxButton", "OpenBoxButton"},
                                                          {"RescueButton", "RescueButton"},
                                                          {"BACKPACK", "BackpackButton"},
                                                          {"HEAL", "QuickSlot1"}};
    if (pointedAt.contains(line)) ExpectPointerAt(pointedAt.at(line));
    // This is the place where the player has to walk next to hear BOAST.
    if (line == "ZONE") ExpectArrowTowards({56, 0, 28});
    if (line == "ATTACK") ExpectTapToHit(*Monsters()[0]);
    std::string name = line;
    // A slow player's "DropListPanel/NameText" would otherwise name a folder in the picture's
    // path.
    std::ranges::replace(name, '/', '-');
    // The two-digit count keeps the pictures in the order of play; the first one at a width of
    // 1280 is 1280-01-WELCOME_1.
    Picture(engine::Format("{0}-{1:00}-{2}", GetParam().Width, ++m_PictureCount, name));
  }

 private:
  void ExpectOnDisplay(engine::Object& element) {
    // Two opposite corners are enough for an upright box. Edges count as inside, so one from (0,
    // 20) to (1280, 300) passes on 1280x720.
    const auto corners = engine::RectOf(element).WorldCorners();
    EXPECT_TRUE(corners[0].x >= 0 && corners[0].y >= 0 && corners[2].x <= float(GetParam().Width) &&
                corners[2].y <= float(GetParam().Height))
        << element.Name();
  }
  void ExpectWholeTimetable() {
    const auto text = m_Phone->Find("VornLayerLessons/Text");
    // The list of lessons is not there at every line, and then there is nothing to measure.
    if (!text) return;
    const auto label = text->GetComponent<engine::Label>();
    const float unit = label->PixelsPerUnit();
    for (const auto& letter : label->Arrange(unit).Letters()) {
      if (letter.IsBlank) continue;
      // Letters are placed downwards from 0 at the top, in pixels, so the height of the box is
      // scaled by the same unit. With a height of 100 and a unit of 2, a pen at -200 or lower has
      // left the box.
      EXPECT_GT(letter.Pen.y, -engine::RectOf(*text).Height() * unit) << label->Text;
    }
  }
  // The place or monster that a line speaks of is on the display, and the line beside it.
  void ExpectTargetInView(const std::string& line) {
    if (line != "WALK" && line != "BLOB" && line != "SKILL") return;
    // WALK speaks of the place where the player goes next. The other two speak of a monster, and
    // the point is raised by 1 from its position on the ground.
    const Vector3 place =
        line == "WALK" ? Vector3(20, 0, 18.5f) : Monsters().back()->Position() + Vector3(0, 1, 0);
    const Vector3 spot = engine::Camera::Main()->WorldToScreen(place);
    const auto tip = engine::RectOf(*m_Phone->Find("NPCTipsDialogBox")).WorldCorners();
    EXPECT_GT(spot.y, 0);
    // Screen y grows upwards, so the spot has to lie above the lower edge of the display and below
    // the lower edge of the tip.
    EXPECT_LT(spot.y, tip[0].y);
  }
  // The tip of the arrow touches the edge of a control that can be tapped, and the arrow covers no
  // other one.
  void ExpectPointerAt(const char* control) {
    ASSERT_TRUE(m_Phone->CanTap(control));
    const auto arrow = m_Phone->Find("ArrowFocus/ArrowRect");
    ASSERT_TRUE(arrow);
    // A control found under the middle of the arrow would be covered by it, or the arrow itself
    // would catch the player's tap.
    EXPECT_FALSE(engine::Pointers::Current().FindHit(MiddleOf(*arrow)));
    const Vector3 tip = arrow->Position();
    const auto corners = engine::RectOf(*m_Phone->Find(control)).WorldCorners();
    const Vector3 middle = (corners[0] + corners[2]) / 2;
    // Half the control's width serves as its radius, whichever side the arrow comes from. For a
    // button 120 wide the tip must be 60 from the middle, give or take 8.
    EXPECT_NEAR((tip - middle).Length(), corners[2].x - middle.x, 8);
  }
  // The monster waits for a player who takes some time.
  void ExpectTapToHit(battle::VornActorMonster& monster) {
    if (m_IsSlow) m_Phone->Wait(30);
    m_Phone->Tap("SkillButtons/Attack");
    // A blow that kills counts as well, so death is asked for before the share of hit points left.
    EXPECT_TRUE(m_Phone->WaitFor(
        [&] { return monster.GetIsDead() || monster.ActorStatistics().HitPointRatio() < 1; }, 2));
  }
  void ExpectArrowTowards(Vector3 place) {
    const auto arrow = m_Phone->Find("P_ArrowTutorial");
    ASSERT_TRUE(arrow);
    const Vector3 way = arrow->Children().back()->Position() - Self().Position();
    // Compares directions on the ground and not distances. Two unit vectors that differ by 0.1 in
    // length are about 6 degrees apart.
    EXPECT_LT((way.XZ().Normalized() - (place - Self().Position()).XZ().Normalized()).Length(),
              0.1);
  }

  int m_PictureCount = 0;
};

INSTANTIATE_TEST_SUITE_P(, WholeTutorialTest,
                         testing::Values(Player{1280, 720}, Player{2400, 1080},
                                         Player{1024, 768, true}),
                         [](const auto& each) {
                           // GoogleTest allows just letters, digits and underscores in these
                           // names, so the size is written as 1280x720.
                           return engine::Format("{0}x{1}", each.param.Width, each.param.Height);
                         });

TEST_P(WholeTutorialTest, IsPlayedToItsEndOnce) {
  const double start = engine::Time::Now();
  // Counts the whole party, the player included, before the first lesson begins.
  EXPECT_EQ(Controller().Session()->Actors.Party().size(), 4U);
  PlayUpToTheZone();
  // Weapon 120 is the bow, and 101 is the one that the player held before. Taking the bow must put
  // the old weapon into the backpack and not lose it.
  EXPECT_EQ(Self().UserDetail->WeaponId, 120);
  EXPECT_EQ(Controller().Session()->Inventory.EquippedId(net::EquipmentSubType::UpperBody), 2002);
  EXPECT_THAT(
      Controller().Session()->Inventory.BackpackItemList.Items(),
      testing::Contains(testing::Truly([](const auto& slot) { return slot->ItemId == 101; })))
      << "The ruler has made way for the bow.";
  // The rescue has to have worked, not just the line that follows it.
  EXPECT_FALSE(battle::FindCharacter(Mate)->GetIsIncapacitated());
  Until("BOAST", Walking(56, 28));
  Until("DUEL");
  // Lets the duel get under way, so that the checks and the picture catch the fight itself.
  m_Phone->Wait(3);
  Inspect("fight");
  Until("VICTORY", Fighting("SkillButtons/Skill1"));
  // The farewell may have several pages. They are tapped away until the dialog is gone, and then
  // the banner stands alone.
  Until("FAREWELL_1");
  while (m_Phone->Shows(Talk)) TapIfThere(Talk);
  Inspect("banner");
  m_Phone->Tap("ScrollButton");
  Until("FAREWELL_3");
  m_Phone->Tap(Talk);
  EXPECT_TRUE(m_Phone->WaitFor([this] { return m_Phone->Shows("LoadingScreen"); }));
  // Once the way to the hall has begun there is nothing left to skip.
  EXPECT_FALSE(m_Phone->Shows("SkipButton"));
  // Goes into the test report. It is measured on the engine's clock, so it tells how long the
  // lessons last for a player and not how long the test runs.
  RecordProperty("Seconds", int(engine::Time::Now() - start));
  m_Phone->AwaitHall();
  EXPECT_EQ(Checkpoint(), 1);
}

TEST_F(TutorialTest, CannotBeLostByStandingInTheZoneOrLeavingAFriendLying) {
  // The friend lies there for 120 before the rescue begins, and must still be alive to be rescued.
  PlayUpToTheZone(120);
  // Waits until the zone has really hurt the player; without that, surviving the next 20 would
  // prove nothing.
  ASSERT_TRUE(m_Phone->WaitFor([&] { return Self().Dynamic().HitPoint < 100; }, 300));
  m_Phone->Wait(20);
  Picture("outside");
  EXPECT_FALSE(Self().GetIsIncapacitated());
  Until("DUEL", Walking(56, 28));
}

TEST_F(TutorialTest, GoesOnForAPlayerWhoRunsAheadWalksAwayAndThrowsThingsAway) {
  const auto visit = [this](float x, float z) {
    // StepTo in the condition does all the work, so the body is empty. After 200 turns the player
    // just goes on from where he is.
    for (int turn = 0; turn < 200 && !StepTo({x, 0, z}); ++turn) {
    }
  };
  Until("WALK", [this] { TapIfThere(Talk); });
  // Visits the places of the jacket and the friend long before their lessons. Being there early
  // must neither use these lessons up nor stop the teacher.
  for (const Vector3 place : {Vector3(20, 0, 18.5f), {22, 0, 52}, {55, 0, 54}, {22, 0, 52}}) {
    visit(place.x, place.z);
  }
  Until("ATTACK", Walking(20, 25));
  Until("SKILL", Fighting("SkillButtons/Attack"));
  // The walk to (20, 29) that brings AIM is left out. The player strikes at once, and LOCKER has
  // to come all the same.
  Until("LOCKER", Fighting("SkillButtons/Skill1"));
  Until("JACKET", Using("OpenBoxButton", 22, 53.8f));
  // Opens and closes the backpack before the lesson about it, which has to be given in full
  // afterwards.
  m_Phone->Tap("BackpackButton");
  m_Phone->Tap("VornLayerInventory/CloseButton");
  Until("BACKPACK", Looting(22, 52));
  Until("WORN", [this] { TapIfThere("BackpackButton"); });
  Until("PLASTERS", [this] { TapIfThere("VornLayerInventory/CloseButton"); });
  Until("HEAL", Looting(26, 53));
  m_Phone->Tap("BackpackButton");
  EXPECT_TRUE(m_Phone->Shows("PlayerStat")) << "The plasters leave room for the player's numbers.";
  m_Phone->Tap("VornLayerInventory/CloseButton");

  // The commands are called directly, past the screens, to throw away what the next lesson needs.
  LocalCommands& commands = Controller().Session()->Commands;
  net::DropItemRequest plasters;
  plasters.InventorySource = net::InventorySource::Backpack;
  // Puts the plasters on the ground, where the player can pick them up again below.
  plasters.IsSpawn = true;
  commands.DropItem(plasters);
  m_Phone->Wait(5);
  // Losing the plasters must not pass for using them, so the lesson about healing stays open.
  EXPECT_FALSE(Reads(*m_Phone, "TUTORIAL_BOW", 0)) << "They lie at the player's feet.";
  // One turn both picks up and uses. Whichever is not possible yet is passed over until a later
  // turn.
  Until("BOW", [this] {
    Looting(26, 53)();
    TapIfThere("QuickSlot1");
  });
  Until("ARCHER", [this] {
    // Takes the bow with the key this time, where the full run taps its name in the list.
    if (StepTo({31, 0, 54.5f})) m_Phone->Press(engine::Key::F);
  });
  net::UnequipItemRequest bareHands;
  bareHands.SubType = net::EquipmentSubType::Weapon;
  bareHands.DropOnly = true;
  commands.UnequipItem(bareHands);
  // With the bow thrown away the player holds the first weapon again, and the archer must still be
  // beatable with it.
  EXPECT_EQ(Self().UserDetail->WeaponId, 101);
  Until("FRIEND", Fighting("SkillButtons/Skill1"));
  Until("RESCUE", Walking(55, 54));
  // Leaves the friend 17 behind after the call for help, so the lesson must survive the way back.
  visit(38, 54);
  Until("ZONE", Rescuing(56, 54));
}

// After each line the finger comes down all over the display, and then closes what it has opened.
class WildTutorialTest : public TutorialTest {
  void Inspect(const std::string& line) override {
    // DismissTeacher has to see the warp while it lasts, so the wild taps hold off until the
    // opening is over.
    if (line == "WELCOME_1" || line == "warp" || line == "AHEAD") return;
    // The count runs on from line to line, so the next line gets 12 other points.
    for (int i = 0; i < 12; ++i, ++m_Taps) {
      // The factors scatter the points but give the same ones in each run: taps 0 to 4 fall on (0,
      // 0), (397, 151), (794, 302), (1191, 453) and (308, 604).
      m_Phone->TapAt({float(m_Taps * 397 % 1280), float(m_Taps * 151 % 720)});
      // A wild tap can hit SkipButton. Cancelling keeps the lessons running and frees the display
      // for the next tap.
      TapIfThere("ConfirmSkipPanel/CancelButton");
    }
    // The zoom button works both ways, so it is tapped only when the map is open; otherwise it
    // would open it.
    if (engine::FindFirst<ui::VornLayerMinimap>()->IsFullMapOpen())
      m_Phone->Tap("VornLayerMinimap/ZoomButton");
    // At these two lines the lesson is about the open backpack, and the test opens and closes it
    // itself.
    if (line != "BACKPACK" && line != "WORN") TapIfThere("VornLayerInventory/CloseButton");
  }

  int m_Taps = 0;
};

TEST_F(WildTutorialTest, GetsThroughAndIsSkippedInTheMiddleOfTheLastFight) {
  PlayUpToTheZone();
  Until("DUEL", Walking(56, 28));
  m_Phone->Wait(3);
  Skip();
  m_Phone->AwaitHall();
  m_Phone->Wait(3);
  // One character means the player's own in the hall. More would be friends or foes left behind by
  // the lessons.
  EXPECT_EQ(engine::FindAll<battle::VornActorCharacter>().size(), 1U);
  EXPECT_EQ(Checkpoint(), 1);
}

TEST_F(TutorialTest, IsLeftAfterWildTapsTwoSkipsAndNoAnswer) {
  for (int i = 0; i < 300; ++i) {
    // The same scattering as in the wild test, but y stays below 620, so a strip of 100 along one
    // edge is spared.
    m_Phone->TapAt({float(i * 397 % 1280), float(i * 151 % 620)});
  }
  // Without a connection the lobby cannot confirm the skip. The second confirmation must not upset
  // the one already waiting.
  m_Phone->SetPlugged(false);
  Skip();
  m_Phone->Tap("ConfirmSkipPanel/ConfirmButton");
  m_Phone->Wait(3);
  EXPECT_TRUE(engine::FindFirst<VornControllerTutorial>()) << "It waits for the lobby.";
  // The wait has an end: within 12 more the tutorial is left even without an answer.
  EXPECT_TRUE(m_Phone->WaitFor([] { return !engine::FindFirst<VornControllerTutorial>(); }, 12));
  m_Phone->SetPlugged(true);
  m_Phone->AwaitHall();
  // The skip made without a connection still reaches the lobby after the phone is plugged in
  // again.
  EXPECT_EQ(Checkpoint(), 1);
}

TEST_F(TutorialTest, GoesOnWithoutALineAndIsNotRepeatedAfterTheNextLogin) {
  m_Frame = 0.1;
  m_Phone->SetPlugged(false);
  m_Phone->Wait(150);
  // The lessons run on the phone alone, so a lost connection must not interrupt them.
  EXPECT_FALSE(m_Phone->Shows("VornLayerReconnect"));
  Skip();
  // The skip cannot be delivered, so the player gets an error and has to sign in again. That
  // sign-in has to lead to the hall, not back to the teacher.
  m_Phone->Reach("VornLayerErrorPanel/AcceptButton", 150);
  m_Phone->SetPlugged(true);
  m_Phone->Tap("VornLayerErrorPanel/AcceptButton");
  m_Phone->SignIn();
  m_Phone->AwaitHall();
  EXPECT_EQ(Checkpoint(), 1);
}

TEST_F(TutorialTest, IsSkippedForGoodAndCanBeTakenAgainFromTheHall) {
  Skip();
  m_Phone->AwaitHall();
  EXPECT_EQ(Checkpoint(), 1);
  m_Phone->Start();
  // A second sign-in after a restart. AwaitHall would not be satisfied if the lessons began again.
  m_Phone->SignIn();
  m_Phone->AwaitHall();

  m_Phone->GetHall().Get<hall::TrainingFeature>().GotoTrainingMode(ui::TrainingChoice::Tutorial);
  m_Phone->Reach(Talk, 120);
  Until("WALK", [this] { TapIfThere(Talk); });
  Until("BLOB", Walking(20, 18.5f));
  // Takes the title from the localization, so the check does not depend on the language of the
  // display.
  const auto lesson = [](const char* number) {
    return data::LocalizeSystem::Get(std::string("TUTORIAL_LESSON_") + number);
  };
  m_Phone->Wait(2.5);
  EXPECT_THAT(m_Phone->TextOf("VornLayerLessons"), testing::HasSubstr(lesson("2")));
  // The title of the finished lesson has to be gone, not merely followed by the next.
  EXPECT_THAT(m_Phone->TextOf("VornLayerLessons"), testing::Not(testing::HasSubstr(lesson("1"))));
  Picture("tutorial-lessons");
  m_Phone->Press(engine::Key::Escape);
  m_Phone->Tap("QuitGameButton");
  m_Phone->Tap("ConfirmSkipPanel/CancelButton");
  // A drag without a distance is a long press. Held for 2.5, SkipButton leaves without the
  // confirmation that was cancelled just before.
  m_Phone->Drag("SkipButton", {}, 2.5);
  m_Phone->AwaitHall();
  EXPECT_EQ(Checkpoint(), 1);
}

TEST_F(TutorialTest, ThePrologueWaitsForTheTeacherAndStartsHerSpeechOnce) {
  const auto director = m_Phone->Find("Stage")->GetComponent<engine::Director>();
  m_Phone->Tap(Talk);
  Until("WELCOME_2", [this] { TapIfThere(Talk); });
  m_Phone->Wait(30);
  // A player who does not tap for 30 must find the timeline still playing and the same line on the
  // display.
  EXPECT_TRUE(director->IsPlaying());
  EXPECT_TRUE(Reads(*m_Phone, "TUTORIAL_WELCOME_2", 0));
}

TEST_F(TutorialTest, AStopOfTheTimelineAfterThePrologueStartsNoSecondWarp) {
  Until("WALK", [this] { TapIfThere(Talk); });
  // Raises by hand the event that ends the prologue, at a time when the prologue is long over. The
  // warp must not answer to it again.
  framework::ZarnDomainEventSystem::Raise(FinishPlayingTimelineEvent{});
  EXPECT_FALSE(m_Phone->WaitFor([&] { return m_Phone->Shows("Warp"); }, 3));
}

TEST_F(TutorialTest, LeavesNoSetBehindWhenItIsSkippedDuringTheWarp) {
  // Returns at the first sight of the warp, so the skip falls right into it.
  DismissTeacher();
  Skip();
  m_Phone->AwaitHall();
  EXPECT_FALSE(m_Phone->Shows("Warp"));
  EXPECT_EQ(engine::FindAll<battle::VornActorCharacter>().size(), 1U);
}

// Signs in while a patch is still to be downloaded. SetUp waits for the teacher as usual, so the
// lessons have to begin beside the download.
class PatchedTutorialTest : public TutorialTest {
  void SignIn() override { SignInWithAPatch(); }
};

TEST_F(PatchedTutorialTest, ShowsTheDownloadUntilItIsDoneAndThenLeadsToTheHall) {
  Until("WALK", [this] { TapIfThere(Talk); });
  EXPECT_TRUE(m_Phone->Shows("DownloadPanel"));
  // A progress of 1 is complete, though the download panel is still open.
  EXPECT_EQ(Controller().Session()->View.LoadingProgress(), 1) << "The map does not wait for it.";
  Picture("tutorial-patch");
  // The web answers normally from here on, so the download can come to its end.
  m_Web.Make({});
  EXPECT_TRUE(AwaitWeb([&] { return !m_Phone->Shows("DownloadPanel"); }));
  Skip();
  m_Phone->AwaitHall();
}

TEST_F(PatchedTutorialTest, GoesOnWhenTheDownloadFailsAndThenLeadsToThePatchScreen) {
  // The patch files fail with a server error while the lessons go on.
  m_Web.Make({.Path = PatchFiles, .Status = 503});
  EXPECT_TRUE(AwaitWeb([&] { return !m_Phone->Shows("DownloadPanel"); }));
  EXPECT_THAT(m_Phone->Log, testing::HasSubstr("Error has occurred: "));
  Until("WALK", [this] { TapIfThere(Talk); });
  Skip();
  // The patch is still missing, so leaving the lessons leads to the patch screen and not to the
  // hall.
  EXPECT_TRUE(m_Phone->WaitFor([&] { return m_Phone->Shows("VornLayerSlideShow"); }));
}

// Adds two files that the cases refer to by path: obstacles in the way and a step that serves as a
// pause. They are written before the sign-in, so the client finds them.
class StepsTest : public TutorialTest {
  void SignIn() override {
    // Three obstacles in a row at z 16, with x at 16, 20 and 24. They start inactive, so the way
    // is free until a step switches them on.
    Write("content/Prefab/Hurdles.xml",
          "<object><TutorialNavMesh/>"
          "<object position='16,0,16' active='false'><TutorialObstacle "
          "Id='1'/><NavObstacle/></object>"
          "<object position='20,0,16' active='false'><TutorialObstacle "
          "Id='2'/><NavObstacle/></object>"
          "<object position='24,0,16' active='false'><TutorialObstacle "
          "Id='3'/><NavObstacle/></object>"
          "</object>");
    // The skill case names this as its WaitStep, which gives its endless loop an end.
    Write("content/ScriptableObject/Pause.xml", "<VornTutorialWaitForSecondsStep Delay='6'/>");
    TutorialTest::SignIn();
  }
};

TEST_F(StepsTest, RunsTheStepsThatTheLessonsDoNotUse) {
  Until("WALK", [this] { TapIfThere(Talk); });
  // The attributes that name the backpack's button, shared by the highlight cases and the button
  // case.
  const std::string backpack =
      R"(LayerType="BattleGround/VornLayerActionButton" ObjectName="BackpackButton")";
  engine::Object::Copy(engine::Assets::Current().LoadTemplate("Prefab/Hurdles"), nullptr);
  const auto obstacles = [](const std::string& ids) {
    // Each such step replaces the set before it: after "3,1" the list "2,7" leaves 2 alone, and an
    // empty one clears the way. No obstacle has the id 7, which must do no harm.
    return "<VornTutorialEnableObstacleStep><EnableObstacleEvent ObstacleIdArray='" + ids +
           "'/></VornTutorialEnableObstacleStep>";
  };
  const auto blocked = [] {
    std::string ids;
    for (const int id : {1, 2, 3}) {
      // Follows the places in the prefab: id 1 gives 12 + 4 * 1 = 16, and ids 2 and 3 give 20 and
      // 24. The ray runs from z 14 to 18, straight through the obstacle, and the digits come out
      // in the order of the ids.
      const auto x = float(12 + 4 * id);
      if (engine::Navigation::CastRay({x, 0, 14}, {x, 0, 18})) ids += std::to_string(id);
    }
    return ids;
  };
  // The order of the cases matters, because they share one match. A highlight is set and then
  // removed, the search for items is turned off and on again, and monster 8 of the skill case is
  // killed in a later one.
  const struct {
    std::string Steps;
    std::function<bool()> Holds;
  } cases[] = {
      {"<VornTutorialHighlightLayerStep HighlightState='Highlight' " + backpack + "/>",
       [&] { return m_Phone->Shows("FocusPointParent/Frame"); }},
      {"<VornTutorialHighlightLayerStep " + backpack + "/>",
       [&] { return !m_Phone->Shows("FocusPointParent/Frame"); }},
      {"<VornTutorialEnableButtonStep " + backpack + "/>",
       [&] {
         // Without IsEnabled the step turns the button off, so the tap must not open the backpack.
         m_Phone->Tap("BackpackButton");
         return !m_Phone->Shows("VornLayerInventory");
       }},
      {"<VornTutorialChangeClassStep><ChangeClassEvent UserId='1' GameConfigValueIndex='2'/>"
       "</VornTutorialChangeClassStep>",
       [&] { return Self().UserDetail->WeaponId == 108; }},
      {"<VornTutorialMoveActorStep IsWaiting='true'><MoveActorDataArray>"
       "<item TargetPosition='20,0,22'/></MoveActorDataArray></VornTutorialMoveActorStep>",
       [&] { return (Self().Position() - Vector3(20, 0, 22)).Length() < 0.3f; }},
      {"<VornTutorialEnableSearchItemStep/><VornTutorialSpawnRewardStep SpawnAtCharacter='true'>"
       "<ItemList><item ID='1003'/></ItemList></VornTutorialSpawnRewardStep>",
       [&] { return !m_Phone->Shows("DropListPanel"); }},
      {"<VornTutorialEnableSearchItemStep IsEnabled='true'/>",
       [&] { return m_Phone->Shows("DropListPanel"); }},
      {"<VornTutorialMoveActorStep><MoveActorDataArray><item TargetPosition='20,0,18'/>"
       "</MoveActorDataArray></VornTutorialMoveActorStep>"
       "<VornTutorialWaitForUserMovementStep IsTarget='false' Radius='4'/>",
       [&] { return Self().Position().z < 20; }},
      {"<VornTutorialSpawnMonsterStep><MonsterSpawnDatas><item MonsterUid='8' MonsterId='1' "
       "SpawnPoint='20,0,30' "
       "IsInvincible='true' MonsterBehaviour='ScriptableObject/MonsterAI/Behavior/PracticeTarget'/>"
       "</MonsterSpawnDatas></VornTutorialSpawnMonsterStep>"
       "<VornTutorialUseSkillStep IsWaiting='true' "
       "WaitStep='ScriptableObject/Pause'><UseSkillDataArray><item UserUid='1' "
       "TargetActorType='Monster' TargetUid='8' SkillId='201' EquipmentSubType='Weapon' "
       "IsLoop='true'/>"
       "</UseSkillDataArray></VornTutorialUseSkillStep>",
       [&] {
         // The skill must have been used lately and then stop. If the last use was at 100 and this
         // runs at 101, 100 is later than 98; after the wait, at 104, it is earlier than 101. The
         // player must also have walked towards the monster at z 30.
         const bool hasFought = Self().ActorSkill().TimeLastUseSkill > engine::Time::Now() - 3;
         m_Phone->Wait(3);
         return hasFought && Self().Position().z > 21 &&
                Self().ActorSkill().TimeLastUseSkill < engine::Time::Now() - 3;
       }},
      {"<VornTutorialEnableMovementStep/>",
       [&] {
         // Without IsEnabled the step locks the movement, so even a long pull on the stick leaves
         // the player in place.
         const Vector3 before = Self().Position();
         m_Phone->Drag("ControllerBackground", {0, 90}, 0.5);
         return (Self().Position() - before).Length() < 0.1f;
       }},
      {"<VornTutorialSpawnMonsterStep><MonsterSpawnDatas><item MonsterUid='7' MonsterId='1' "
       "SpawnPoint='20,0,26'/></MonsterSpawnDatas></VornTutorialSpawnMonsterStep>"
       "<VornTutorialKillActorStep><ActorDataArray><item ActorType='Monster' Uid='7'/><item "
       "ActorType='Monster' Uid='8'/>"
       "</ActorDataArray></VornTutorialKillActorStep><VornTutorialWaitForCombatStep/>",
       [&] { return !battle::FindMonster(7); }},
      {"<VornTutorialAirdropNotificationStep><SpawnAirdropEvent ID='3004' TimeLeft='30' "
       "Position='20,0,30'/></VornTutorialAirdropNotificationStep>",
       [&] {
         // The countdown starts at 30 and has run for about 1 when it is read. The text matches
         // anything from 20 to 29, so an exact frame does not matter.
         return m_Phone->TextOf("VornLayerAirdropWarning").find("00 : 2") != std::string::npos;
       }},
      {obstacles("3,1"), [&] { return blocked() == "13"; }},
      {obstacles("2,7"), [&] { return blocked() == "2"; }},
      {"<VornTutorialEnableObstacleStep/>", [&] { return blocked().empty(); }},
      {"<VornTutorialPopupBannerStep><PopupBannerObjectArray><item Language='KR' "
       "AssetPopupBanner='ScriptableObject/PopupBanner/RealMatchThai'/></PopupBannerObjectArray>"
       "</VornTutorialPopupBannerStep>",
       [&] { return !m_Phone->Shows("VornLayerTutorialPopupBanner"); }},
      {"<VornTutorialQuickChatMessageStep QuickChatMessageId='10'/>",
       [&] { return Reads(*m_Phone, "QM_SORRY", 0); }},
  };
  for (const auto& [steps, holds] : cases) {
    EXPECT_TRUE(Plays(steps)) << steps;
    // Gives the screens and characters time to follow, since a state can be over before its effect
    // is seen.
    m_Phone->Wait(1);
    EXPECT_TRUE(holds()) << steps;
  }
}

TEST_F(TutorialTest, ANearMonsterDoesNotCoverTheArrowThatPointsToIt) {
  Until("WALK", [this] { TapIfThere(Talk); });
  Until("BLOB", Walking(20, 18.5f));
  const Vector3 monster = Monsters()[0]->Position();
  for (const float distance : {3.2f, 4.0f}) {
    // The player stands due south of the monster, so the arrow runs along z and one coordinate is
    // enough for the check.
    Self().WarpTo(monster - Vector3(0, 0, distance));
    m_Phone->Wait(0.2);
    const auto arrow = m_Phone->Find("P_ArrowTutorial");
    ASSERT_TRUE(arrow);
    const engine::Object& picture = *arrow->Children().back();
    // Half the picture's length, with the scale of its parent included: scales of 3 and 0.5 give
    // 0.75.
    const float halfLength = picture.LocalScale().y / 2 * arrow->LocalScale().y;
    // The far end of the arrow has to stop more than 0.5 before the monster's middle, at both
    // distances.
    EXPECT_LT(picture.Position().z + halfLength, monster.z - 0.5f) << distance;
  }
}

TEST_F(TutorialTest, WaitsForTheMapAndForTheMaterialsUntilTheyAreOpened) {
  Until("WALK", [this] { TapIfThere(Talk); });
  const char* materials = "<VornTutorialWaitForUserOpenMaterialInventoryStep Open='true'/>";
  // The step must still be waiting after the time that Plays allows. An open backpack is not
  // enough either; it takes the tab with the materials.
  EXPECT_FALSE(Plays(materials));
  m_Phone->Tap("BackpackButton");
  EXPECT_FALSE(Plays(materials));
  m_Phone->Tap("MaterialToggle");
  EXPECT_TRUE(Plays(materials));
  m_Phone->Tap("VornLayerInventory/CloseButton");

  const char* map = "<VornTutorialWaitForOpenMapStep Open='true'/>";
  EXPECT_FALSE(Plays(map));
  // Opens the map by its method, as the step asks whether the map is open and not which button was
  // tapped.
  engine::FindFirst<ui::VornLayerMinimap>()->OpenFullMap();
  EXPECT_TRUE(Plays(map));
}

TEST_F(TutorialTest, ShowsThePlayersOwnPing) {
  Until("WALK", [this] { TapIfThere(Talk); });
  const engine::Vector2 button = m_Phone->Reach("PingButton");
  engine::Input::Current().FeedTouch(0, engine::TouchPhase::Began, button);
  // The finger rests on the button until the panel is open. Only then does the panel have a Help
  // entry whose place can be measured.
  m_Phone->Wait(0.8);
  const engine::Vector2 help = MiddleOf(*m_Phone->Find("PingPanel/Help"));
  // The finger slides to the entry and is lifted there, in one touch with the press above.
  for (const auto phase : {engine::TouchPhase::Moved, engine::TouchPhase::Ended}) {
    engine::Input::Current().FeedTouch(0, phase, help);
    m_Phone->Wait(0.1);
  }
  EXPECT_TRUE(Reads(*m_Phone, "QM_HELP", 1));
  Picture("tutorial-ping");
}

TEST_F(TutorialTest, TheZoneHurtsOnceAnIntervalHoweverOftenItIsSetUp) {
  Until("WALK", [this] { TapIfThere(Talk); });
  const std::string harm =
      "<VornTutorialSetupPlayZoneStep><SetupPlayZoneEvent Damage='7' "
      "IntervalTime='0.5'/></VornTutorialSetupPlayZoneStep>";
  std::vector<int32_t> hits;
  // Declared after the list, so the owner of the handler is destroyed before the list that the
  // handler writes to.
  engine::Tracked watcher;
  Self().OnTakeDamage.Add(&watcher, [&](const battle::Hit& hit) {
    // Healing comes through the same event and must not be counted as harm.
    if (!hit.IsHeal) hits.push_back(hit.Net);
  });
  // Sets the zone up twice in one state, which would start two timers if the second did not
  // replace the first.
  ASSERT_TRUE(Plays(harm + harm));
  m_Phone->Wait(2);
  EXPECT_THAT(hits, testing::IsEmpty()) << "The player is inside.";
  ASSERT_TRUE(
      Plays("<VornTutorialSetPlayZoneCircleStep><SpawnNextPlayZoneEvent StartSize='4' "
            "StartPosition='60,60'/></VornTutorialSetPlayZoneCircleStep>"));
  m_Phone->Wait(20);
  // One hit each 0.5 makes 40 in 20, while two timers would make about 80. The tolerance of 1
  // allows for an interval cut off at either end.
  EXPECT_NEAR(double(hits.size()), 40, 1);
  EXPECT_THAT(hits, testing::Each(7));
}

TEST_F(TutorialTest, ADialogOrTooltipMayOpenTheNextFromItsCallback) {
  const auto overlay = engine::FindFirst<ui::VornLayerNPCDialog>();
  const engine::Vector2 place(0.5f, 0.5f);
  bool isOver = false;
  // Both tooltips share all arguments but the text and the callback, so closing the first must not
  // take the second with it.
  const auto tooltip = [&](const char* text, engine::Callback<> then) {
    overlay->CallToolTipsDialog("", text, ui::TypeArrowPoint::Top, place, 1, then, "same", false);
  };
  const auto tooltips = [&] { tooltip("One", [&] { tooltip("Two", [&] { isOver = true; }); }); };
  // The first dialog has no lines, so its callback runs within the call and opens the second at
  // once. That is why the next check needs no wait.
  overlay->CallNPCFullDialog("", {}, {}, 0,
                             [&] { overlay->CallNPCFullDialog("", {"กขค"}, {}, 1, tooltips); });
  // The text appears letter by letter, so just the first of the three letters is there at the
  // start.
  EXPECT_EQ(m_Phone->TextOf("NPCFullDialogBox/DialogText"), "ก");
  EXPECT_TRUE(m_Phone->WaitFor([&] { return m_Phone->Shows("Two"); }, 5));
  EXPECT_TRUE(m_Phone->WaitFor([&] { return isOver; }, 5));
}

TEST_F(TutorialTest, LogsOneLineAndGoesOnAfterAStepThatNamesNothing) {
  Until("WALK", [this] { TapIfThere(Talk); });
  // Pairs a step that names something absent with the words by which the log has to name it.
  const std::pair<std::string, std::string> cases[] = {
      {"<VornTutorialLevelUpStep UserId='5'/>", "character 5"},
      {"<VornTutorialHighlightLayerStep LayerType='Nowhere'/>", "screen Nowhere"},
      {"<VornTutorialToolTipsDialogStep Keys='BACK' IsWaiting='true' "
       "LayerType='Tutorial/VornLayerTutorial' ObjectName='Gone'/>",
       "element Gone"},
      {"<VornTutorialQuickChatMessageStep QuickChatMessageId='999'/>", "phrase 999"},
      {"<VornTutorialChangeClassStep><ChangeClassEvent UserId='1' "
       "WeaponId='999'/></VornTutorialChangeClassStep>",
       "weapon 999"},
      {"<VornTutorialSpawnCharacterStep><SpawnDataArray><item UserId='5' "
       "WeaponId='999'/></SpawnDataArray></VornTutorialSpawnCharacterStep>",
       "weapon 999"},
      {"<VornTutorialSpawnMonsterStep><MonsterSpawnDatas><item MonsterUid='6' MonsterId='999'/>"
       "<item MonsterUid='7' MonsterId='1' "
       "SpawnPoint='20,0,36'/></MonsterSpawnDatas></VornTutorialSpawnMonsterStep>",
       "monster 999"},
      {"<VornTutorialSpawnRewardStep><ItemList><item "
       "ID='999'/></ItemList></VornTutorialSpawnRewardStep>",
       "box or item 999"},
      {"<VornTutorialMoveActorStep><MoveActorDataArray><item "
       "Uid='5'/></MoveActorDataArray></VornTutorialMoveActorStep>",
       "character 5"},
      {"<VornTutorialUseSkillStep IsWaiting='true'><UseSkillDataArray><item UserUid='900000001' "
       "SkillId='99999'/></UseSkillDataArray></VornTutorialUseSkillStep>",
       "skill 99999"},
      {"<VornTutorialWaitForUserSearchItemStep Id='3001'/>", "box 3001"},
      {"<VornTutorialWaitForUserLootItemStep><LootItemDataList><item "
       "ItemId='1003'/></LootItemDataList></VornTutorialWaitForUserLootItemStep>",
       "item 1003"},
  };
  for (const auto& [step, what] : cases) {
    // The pause in front makes the faulty step the second one, so the number in the message is
    // checked too. Plays has to return true, as the lessons must not hang on such a step.
    EXPECT_TRUE(Plays("<VornTutorialWaitForSecondsStep/>" + step)) << step;
    // The exchange empties the list for the next case. ElementsAre with one matcher demands
    // exactly one message, so repeated errors fail as well.
    EXPECT_THAT(std::exchange(m_Phone->Errors, {}),
                testing::ElementsAre(testing::HasSubstr("Lesson, step 2: there is no " + what)));
  }
  // Monster 7 stood behind the unknown monster 999 in the same step.
  EXPECT_TRUE(battle::FindMonster(7)) << "The other entries of a step still count.";

  EXPECT_TRUE(
      Plays("\n<VornTutorialPopupBannerStep><PopupBannerObjectArray><item Language='EN' "
            "AssetPopupBanner='ScriptableObject/Nothing'/></PopupBannerObjectArray></"
            "VornTutorialPopupBannerStep>"));
  // The line break at the front moves the banner step to the second line of the text, and the
  // message has to name that line.
  EXPECT_THAT(std::exchange(m_Phone->Errors, {}),
              testing::ElementsAre(testing::HasSubstr("Lesson.xml:2")));
}

}  // namespace
}  // namespace tutorial

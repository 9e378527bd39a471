#include "../battleground/BattleTest.h"
#include "OfflineTest.h"
#include "engine/content/Assets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/PageScroller.h"
#include "engine/ui/Toggle.h"
#include "hall/features/GuideFeature.h"
#include "ui/common/guides/AssetPopupBanner.h"
#include "ui/common/guides/InputOverlays.h"
#include "ui/common/guides/TutorialQuest.h"
#include "ui/common/guides/VornLayerNPCDialog.h"
#include "ui/common/guides/VornLayerScreenGuideBanner.h"

namespace tutorial {
namespace {

using ui::GuideCategory;
using ui::GuideSubCategory;

class GuidesTest : public OfflineTest {
 protected:
  void SetUp() override {
    Write("content/Prefab/Controls.xml", R"(<object name="Controls">
      <object name="Tick" anchor="center" size="60,60" at="-100,0"><Toggle/></object>
      <object name="Hold" anchor="center" size="80,80"><Image Mode="Filled"/><HoldButton FillImage="." HoldTime="2"/></object>
      <object name="Quests"><Label TakesTouches="false"/><TutorialQuest Text="." Header="Goals" HighlightColor="#ff0000"/></object>
    </object>)");
    // Extends an existing layer with a see-through button inside the scrolling area, so that taps
    // and swipes can begin on the same spot.
    Write("content/Prefab/Layer/TapBanner.xml",
          R"(<object from="Prefab/Layer/Tutorial/VornLayerTutorialPopupBanner">
      <object name="Window"><object name="ScrollSnap">
        <object name="TapButton"><Image Color="#00000000"/><Button/><InteractivePureButton/></object>
      </object></object>
    </object>)");
    m_Phone = &AddPhone(true);  // pictures are only loaded if there is a display
    m_Phone->SignIn();
    m_Phone->AwaitHall();
  }

  // The screen is not there as soon as Add returns, so this waits until the reference is filled.
  // The template at the path must carry a Screen component.
  template <class Screen>
  Screen& Create(const char* path) {
    engine::Ref<Screen> screen;
    m_Phone->GetHall().Screens.Add(path, framework::Shown, screen);
    m_Phone->WaitFor([&] { return bool(screen); });
    return *screen;
  }
  // Shows controls of the guide that no screen uses yet, and returns one of them.
  engine::Object& Control(const char* name) {
    // Each call copies the whole set of controls, not just the one asked for, and needs the hall
    // layer to be open as their parent.
    const auto controls = engine::Assets::Current().LoadTemplate("Prefab/Controls");
    return *engine::Object::Copy(controls, m_Phone->Find("VornLayerPartyCommunityHall"))
                ->Find(name);
  }
  // Swipes to the next page. Works for every size of the display.
  void SwipeOn(const char* what) {
    // The swipe covers 70 percent of the width: with corners at x 100 and 500 it is (100 - 500) *
    // 0.7 = -280, which is to the left.
    const auto corners = engine::RectOf(*m_Phone->Find(what)).WorldCorners();
    Swipe(what, {(corners[0].x - corners[2].x) * 0.7f, 0});
  }
  // Returns the page number, with "<" and ">" for the visible arrows, such as "<1>".
  std::string Place() {
    // Gives a page that is still sliding time to come to rest before anything is read.
    m_Phone->Wait(0.6);
    const auto pages = m_Phone->Find("ScrollSnap")->GetComponent<engine::PageScroller>();
    const auto& dots = m_Phone->Find("ParentPoint")->Children();
    EXPECT_EQ(int(dots.size()), pages->PageCount());
    // The dot of the current page is the widest. If all were equally wide, the first would be
    // taken, and the check below would fail on any page but 0.
    const auto widest = std::ranges::max_element(
        dots, {}, [](engine::Object* dot) { return engine::RectOf(*dot).Width(); });
    EXPECT_EQ(widest - dots.begin(), pages->Page());
    return (m_Phone->Shows("LeftArrow") ? "<" : "") + std::to_string(pages->Page()) +
           (m_Phone->Shows("RightArrow") ? ">" : "");
  }
};

// Pages count from 0. The marksman's guide opens on page 1, one tap on the arrow leads back to
// page 0, and six swipes then reach page 6, where the right arrow is missing.
TEST_F(GuidesTest, TheHandbookListsACategoryAndOpensItsPages) {
  m_Phone->Tap("PracticeRoomButton");
  m_Phone->Tap("HandbookChoice");
  EXPECT_TRUE(Reads(*m_Phone, "GUIDE_HALL_GUIDE"));
  Picture("handbook");
  // The pages of the first tab appear too late, so they must not be added to the list.
  for (const char* tab : {"FacilitiesTab", "DepartmentTab"}) {
    m_Phone->Find(tab)->GetComponent<engine::Button>()->Click();
  }
  m_Phone->Wait(1);
  Picture("handbook-classes");
  // A higher number would mean that entries of the first tab were added after all.
  EXPECT_EQ(m_Phone->Find("ItemTemplatePool")->GetComponentsInChildren<engine::Button>().size(),
            7U);

  m_Phone->Tap(data::LocalizeSystem::Get("GUIDE_MARKSMAN"));
  EXPECT_EQ(Place(), "<1>");
  Picture("guide");
  m_Phone->Tap("LeftArrow");
  EXPECT_EQ(Place(), "0>");
  // Place is called for its wait and its check of the dots. Without the wait the next swipe would
  // start on a moving page.
  for (int page = 1; page < 7; ++page) SwipeOn("ScrollSnap"), Place();
  EXPECT_EQ(Place(), "<6");
  // The new name gives the close button of this page a path of its own.
  m_Phone->Find("ScrollSnap/Content")->Children().back()->SetName("Last");
  m_Phone->Tap("Last/CloseButton");
  m_Phone->Tap("VornLayerHandbook/CloseButton");
  // The hall's button can be reached again only when both the guide and the handbook are out of
  // the way.
  m_Phone->Reach("PracticeRoomButton");
}

TEST_F(GuidesTest, QuestionMarksOpenTheirOwnPages) {
  // The page is given twice: as the text that Place returns and as the index of the child whose
  // close button is used. Closing it clears the way for the next button.
  const auto expect = [&](const char* button, const char* place, std::size_t page) {
    m_Phone->Tap(button);
    EXPECT_EQ(Place(), place) << button;
    m_Phone->Find("ScrollSnap/Content")->Children().at(page)->SetName("Shown");
    m_Phone->Tap("Shown/CloseButton");
  };
  m_Phone->Tap("ModeButton");
  expect("VornLayerGameMode/GuideButton", "<4>", 4);
  m_Phone->Tap("VornLayerGameMode/CloseButton");
  m_Phone->Tap("OpenBtn");
  expect("LobbyRoot/GuideButton", "<3>", 3);
}

TEST_F(GuidesTest, EveryNamedPageHasItsPictureAndTextsInBothLanguages) {
  for (const char* list : {"ScreenGuideEnglish", "ScreenGuideThai"}) {
    engine::Assets& assets = engine::Assets::Current();
    const auto paths = assets.Load<ui::AssetPopupBannerLanguage>(
        std::string("ScriptableObject/PopupBanner/") + list);
    // The loop casts numbers to pages, so the values must have no gaps and Assignment must stay
    // the last one. A page added after it would go unchecked.
    for (int each = 0; each <= int(GuideSubCategory::Assignment); ++each) {
      const auto page = GuideSubCategory(each);
      const GuideCategory category = ui::CategoryOf(page);
      const auto banner = assets.Load<ui::AssetPopupBanner>(
          paths->AssetPopupBannerList.at(std::size_t(category)).BannerSpritePath);
      // The index counts within the category, so it fits only the banner loaded for that category.
      // A missing row makes at() throw instead of reading past the end.
      const ui::DataBanner& data = banner->DataBanners.at(std::size_t(ui::PageOf(category, page)));
      // Has to stop the test, because the next line dereferences the sprite.
      ASSERT_TRUE(data.BannerSprite) << data.HeaderLocalKey;
      // Ties each picture to its page by name, so two swapped rows are noticed.
      EXPECT_EQ(data.BannerSprite->Name(), engine::EnumText(page));
      EXPECT_NE(data::LocalizeSystem::Get(data.CaptionLocalKey, ""), "");
    }
  }
}

TEST_F(GuidesTest, AGameThatIsSetToThaiShowsTheThaiPictures) {
  // The language is saved before the phone starts again, so the new start already finds Thai in
  // the settings.
  framework::Settings()->Data.Language = framework::Culture::TH;
  framework::Settings()->Save();
  m_Phone->Start();
  m_Phone->SignIn();
  m_Phone->AwaitHall();
  m_Phone->GetHall().Get<hall::GuideFeature>().Show(GuideSubCategory::AcademyShop);
  EXPECT_EQ(Place(), "<3>");
  EXPECT_THAT(m_Phone->Find("BannerBox/Image")->GetComponent<engine::Image>()->Sprite->Path(),
              testing::HasSubstr("Guide/th/"));
}

TEST_F(GuidesTest, ABannerTellsOnlyOfThePlayersTapAndMayBeOpenedAgainFromThere) {
  auto& banner = Create<ui::VornLayerPopupBanner>("TapBanner");
  const auto single = engine::New<ui::AssetPopupBanner>();
  // With a single page there is nowhere to swipe to, so Place must report 0 without arrows.
  single->DataBanners.resize(1);
  int closings = 0;
  // The callback replaces itself and shows the banner again while it is being called. The first
  // close adds 1 and the second adds 10, so a total of 11 means that each ran once.
  banner.CallbackClosePopup = [&] {
    ++closings;
    banner.CallbackClosePopup = [&] { closings += 10; };
    banner.DialogShow("BattlegroundEnglish");
  };
  banner.DialogShow("BattlegroundEnglish");
  // Hiding by code must not count as a close by the player; closings is still 0 afterwards.
  banner.DialogHide();
  banner.DialogShow(single);
  SwipeOn("ScrollSnap");
  EXPECT_EQ(Place(), "0");
  EXPECT_EQ(closings, 0);
  m_Phone->Tap("TapButton");
  // The swipe begins on the button itself, and it has to turn the page without counting as a tap.
  SwipeOn("TapButton");
  EXPECT_FALSE(m_Phone->Shows("TapButton")) << "A page that is still moving cannot be tapped.";
  EXPECT_EQ(Place(), "<1>");
  m_Phone->Tap("ScrollButton");
  EXPECT_EQ(closings, 11);
  EXPECT_FALSE(banner.IsVisible());
}

TEST_F(GuidesTest, EverySpeakerHasAPortraitAndAnIcon) {
  const auto table = engine::Assets::Current().Load<ui::AssetNPCDialog>(
      "ScriptableObject/NPCDialog/AssetNPCDialog");
  // Rival has to stay the last name, or the speakers after it are skipped.
  for (int name = 0; name <= int(ui::NPCName::Rival); ++name) {
    const ui::DataNPCDialog row = table->GetDataNPCDialog(ui::NPCName(name));
    EXPECT_TRUE(row.NPCSprite && row.NPCIcon) << name;
  }
}

TEST_F(GuidesTest, ATapCompletesALineAndTheNextTapMovesOn) {
  auto& overlay = Create<ui::VornLayerNPCDialog>("NPCDialog/VornLayerNPCDialog");
  overlay.Init();
  // Long enough that the line is still being written out when the first tap comes.
  const std::string first(100, 'a');
  std::string calls;
  overlay.CallNPCFullDialog(
      "", {first, "b"}, {}, 0, [&] { calls += "."; },
      [&](int line) { calls += std::to_string(line); });
  engine::Input& input = engine::Input::Current();
  const engine::Vector2 words = m_Phone->Reach("NPCFullDialogBox/Box") - engine::Vector2(440, 0);
  // Presses, checks and releases in separate steps, since the touch is only handled while time
  // passes. The result is the visible text, with ">" added if the arrow shows.
  const auto tap = [&] {
    input.FeedTouch(0, engine::TouchPhase::Began, words);
    m_Phone->Wait(0.1);
    EXPECT_FALSE(input.Touches().front().IsTaken) << "It would move the stick below the words.";
    input.FeedTouch(0, engine::TouchPhase::Ended, words);
    m_Phone->Wait(0.2);
    return m_Phone->TextOf("NPCFullDialogBox/DialogText") +
           (m_Phone->Shows("AnimArrow") ? ">" : "");
  };
  EXPECT_EQ(tap(), first + ">");
  EXPECT_EQ(tap(), "b");
  EXPECT_EQ(tap(), "");
  // Each line is reported once by its index, and the end, written as a dot, comes after both.
  EXPECT_EQ(calls, "01.");
}

TEST_F(GuidesTest, PointersStandSideBySideAndAreClosedByTheirIds) {
  auto& overlay = Create<ui::VornLayerNPCDialog>("NPCDialog/VornLayerNPCDialog");
  overlay.Init();
  const auto shown = [&] {
    m_Phone->Wait(0.1);
    return m_Phone->Find("FocusPointParent")->GetComponentsInChildren<ui::BaseFocusPoint>().size();
  };
  const engine::Vector2 place = m_Phone->Reach("PracticeRoomButton");
  overlay.CallHighlightFocus(engine::RectOf(*m_Phone->Find("PracticeRoomButton")), "");
  EXPECT_LT((MiddleOf(*m_Phone->Find("HighlightFocus")) - place).Length(), 1);
  engine::RectTransform& button = engine::RectOf(*m_Phone->Find("PracticeRoomButton"));
  // The second "a" must not add another arrow: the frame, "a" and "b" make 3. Closing "a" leaves
  // 2, and closing the arrows leaves only the frame.
  for (const char* id : {"a", "b", "a"}) {
    overlay.CallArrowFocus(ui::TypeArrowPoint::Top, button, id);
  }
  EXPECT_EQ(shown(), 3U);
  overlay.CloseHighlightFocus("a");
  EXPECT_EQ(shown(), 2U);
  overlay.CloseFocusPoint();
  EXPECT_EQ(shown(), 1U) << "The frame without an id stays.";

  bool isClosed = false;
  overlay.CallToolTipsDialog(
      "", "Tip", ui::TypeArrowPoint::Top, button, 0, [&] { isClosed = true; }, "a", true);
  const engine::Vector2 size = button.Size();
  // The tip hides while its target has no height and returns with it. The full height comes last,
  // so the button has its old size again for the tap below.
  for (const float height : {0.0f, size.y}) {
    button.SetSize({size.x, height});
    m_Phone->Wait(0.1);
    EXPECT_EQ(m_Phone->Shows("Tip"), height > 0);
  }
  m_Phone->Tap("BoxRect/ButtonArea");
  EXPECT_TRUE(isClosed);
  EXPECT_FALSE(m_Phone->Shows("Tip"));
}

TEST_F(GuidesTest, CopiesOfControlsReportTapsInPlaceOfTheRealOnes) {
  m_Phone->Wait(1);
  // Measured once and used for every later tap, so the hall must have come to rest by now.
  const engine::Vector2 place = m_Phone->Reach("PracticeRoomButton");
  engine::Object& real = *m_Phone->Find("PracticeRoomButton");
  auto& overlay = Create<ui::VornLayerDummyButton>("Common/VornLayerDummyButton");
  engine::Object& toggle = Control("Tick");
  std::string reports;
  const auto report = [&](const std::string& id) { reports += id; };
  overlay.DummyButton(real, report, "", "B");
  overlay.DummyButton(toggle, report, "", "T");
  m_Phone->Wait(0.2);
  Picture("dummy-button");
  EXPECT_LT((MiddleOf(overlay.GetDummyRect("B")->GetObject()) - place).Length(), 1);
  // Two rounds give B, T and B. The second tap on the copy of the toggle reports nothing, so the
  // result is BTB and not BTBT.
  for (int i = 0; i < 2; ++i) m_Phone->TapAt(place), m_Phone->TapAt(MiddleOf(toggle));
  EXPECT_EQ(reports, "BTB");
  // The real button lies under its copy and would have opened this layer had the taps come
  // through.
  EXPECT_FALSE(m_Phone->Shows("VornLayerTrainingMode"));

  overlay.DialogHide();
  auto& blocker = Create<ui::VornLayerBlockUI>("Common/VornLayerBlockUI");
  // The blocked case has to come first, because the tap that gets through opens the layer for
  // good.
  for (const bool isBlock : {true, false}) {
    blocker.SetIsBlock(isBlock);
    m_Phone->Wait(0.4);
    m_Phone->TapAt(place);
    EXPECT_NE(m_Phone->Shows("VornLayerTrainingMode"), isBlock);
  }
  // The hidden copies must not report the two taps that were made since.
  EXPECT_EQ(reports, "BTB");
}

TEST_F(GuidesTest, AHoldButtonFiresOnceForEachLongPress) {
  engine::Object& button = Control("Hold");
  int count = 0;
  button.GetComponent<ui::HoldButton>()->OnPointerHold.Add(&button, [&] { ++count; });
  // The hold time is 2 seconds. Two presses of 1.5 do not add up to one, 5 seconds fire once and
  // not twice, and 2.2 seconds bring the total to 2.
  for (const auto& [seconds, expected] : {std::pair(1.5, 0), {1.5, 0}, {5.0, 1}, {2.2, 2}}) {
    m_Phone->Drag("Hold", {}, seconds);
    EXPECT_EQ(count, expected) << seconds;
  }
  // A window hides it under the finger.
  const engine::Vector2 place = MiddleOf(button);
  engine::Input::Current().FeedTouch(0, engine::TouchPhase::Began, place);
  m_Phone->Wait(0.5);
  button.SetActive(false);
  // The finger lifts while the button is inactive. Shown again for 3 seconds, longer than the hold
  // time, the button must not finish the old press by itself.
  engine::Input::Current().FeedTouch(0, engine::TouchPhase::Ended, place);
  m_Phone->Wait(0.1);
  button.SetActive(true);
  m_Phone->Wait(3);
  EXPECT_EQ(count, 2);
}

TEST_F(GuidesTest, ObjectivesShowWhatIsJustDoneAndWhatIsNext) {
  engine::Object& list = Control("Quests");
  const auto quests = list.GetComponent<ui::TutorialQuest>();
  for (const char* key : {"BACK", "NEXT", "FRIENDS"}) quests->AddQuest(key);
  const std::string header = "<#FFFFFF>Goals</color>\n<line-indent=0.5em>";
  // The colour is written as ff0000 in the template but appears in capitals in the text.
  const std::string next = "• <#FF0000>" + data::LocalizeSystem::Get("NEXT") + "</color>\n";
  quests->CompleteQuest("BACK");
  // Only the quest just completed and the next one are listed; FRIENDS has to wait. After about
  // two seconds the completed line goes.
  EXPECT_EQ(m_Phone->TextOf("Quests"),
            header + "• " + data::LocalizeSystem::Get("BACK") + "\n" + next);
  m_Phone->Wait(2.1);
  EXPECT_EQ(m_Phone->TextOf("Quests"), header + next);

  quests->CompleteQuest("NEXT");
  // Switches the list off and on while a completed line is still waiting to go. The line must
  // vanish all the same and FRIENDS must follow.
  for (const bool isShown : {false, true}) list.SetActive(isShown);
  m_Phone->Wait(2.1);
  EXPECT_EQ(m_Phone->TextOf("Quests"),
            header + "• <#FF0000>" + data::LocalizeSystem::Get("FRIENDS") + "</color>\n");
}

using MatchGuidesTest = battleground::BattleTest;

// Ann enters the drop with an open guide and Bob with a hidden HUD, and after landing both must be
// able to reach the attack button.
TEST_F(MatchGuidesTest, NeitherAnOpenGuideNorAHiddenHudOutlastsTheDrop) {
  hall::Phone& ann = Enter();
  hall::Phone& bob = Enter();
  OpenMatch({.Parties = {{&ann}, {&bob}}, .Configure = &EmptyMap});
  ann.Tap("QuestionButton");
  ann.Reach("VornLayerScreenGuideBanner/RightArrow");
  bob.Tap("HideInBattle");
  EXPECT_FALSE(bob.Shows("SkillButtons"));
  for (hall::Phone* phone : {&ann, &bob}) {
    AwaitLanding(*phone);
    phone->Reach("SkillButtons/Attack", 1);
  }

  Place(ann, 120, 112);
  Picture("hide-button");
  // Taken while the HUD is still visible, for use in the slide after it is hidden.
  const engine::Vector2 stick = ann.Reach("ControllerBackground");
  ann.Tap("HideInBattle");
  ann.TapAt({640, 400});
  // A single tap leaves the HUD hidden and two in a row bring it back. The pause keeps this tap
  // from being paired with a later touch.
  ann.Wait(0.5);
  Picture("hidden-hud");
  const engine::Vector3 before = Self(ann).Position();
  Slide(ann, stick, [&] { return stick + engine::Vector2(0, 90); });
  EXPECT_GT((Self(ann).Position() - before).Length(), 0.2) << "The stick works unseen.";
  ann.Wait(0.5);
  // Moving the stick must not bring the HUD back either.
  EXPECT_FALSE(ann.Shows("SkillButtons"));
  for (int i = 0; i < 2; ++i) ann.TapAt({640, 400});
  EXPECT_TRUE(ann.Shows("SkillButtons"));
}

}  // namespace
}  // namespace tutorial

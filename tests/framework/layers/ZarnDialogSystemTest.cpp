/*
 * Checks the screens of the dialog system: how commands are queued and answered, how screens are
 * stacked in bands over two canvases, and how a single dimmer moves between them. Commands are
 * carried out over later frames, so a test issues them, calls Finish and then looks at the result.
 * Order() writes a canvas as text, which makes bands, stacking and dimmer visible in one
 * comparison. Deleted screens take one more step to vanish.
 */
#include "framework/layers/ZarnDialogSystem.h"

#include <gtest/gtest.h>

#include "Program.h"
#include "engine/reflect/Describe.h"

namespace framework {
namespace {

using engine::Object;
using engine::Ref;

// Destroys itself while it is being restored, so the command has no screen left to hand over and
// must answer with none.
class BrokenDialog : public ZarnBaseDialog {
 public:
  engine::Routine Restore() override {
    GetObject().DestroyNow();
    co_return;
  }
  FIELDS(BASE(ZarnBaseDialog))
};
REGISTER_CLASS(BrokenDialog, "Test.BrokenDialog");

class ZarnDialogSystemTest : public testing::Test {
 protected:
  ZarnDialogSystemTest() {
    m_Program.Start({"Zarn.Core.Resource.ZarnResourceSystem", "Zarn.Core.Dialog.ZarnDialogSystem"});
    m_Dialogs = ZarnFramework::GetSystem<ZarnDialogSystem>();
  }
  // Gives up after 100 frames. The assertion leaves this function only, so the calling test goes
  // on with the failure recorded.
  void Finish() {
    for (int i = 0; i < 100 && !m_Dialogs->IsFinishedAllLoading(); ++i) m_Program.Step(1);
    ASSERT_TRUE(m_Dialogs->IsFinishedAllLoading());
  }
  Ref<ZarnBaseDialog> Create(const std::string& name, bool isShown = true) {
    Ref<ZarnBaseDialog> created;
    // The callback writes to a local variable, so Finish has to run before this function returns.
    // If the screen cannot be made, the result is empty.
    m_Dialogs->CommandCreate("Prefab/" + name, false, isShown,
                             [&](auto dialog) { created = dialog; });
    Finish();
    return created;
  }
  // Returns the names of the screens on a canvas, from back to front. The dimmer is in brackets,
  // with the screen above it.
  std::string Order(const std::string& canvas = "CanvasBack") {
    std::string order;
    for (Object* child : engine::FindObject("LayerRoot")->Find(canvas)->Children()) {
      order += child->Name();
      // With "!", a dimmer that is active although it lies under no screen shows up in the
      // comparison.
      if (child->Name() == "BG" && child->IsActive()) order += "!";
      if (const Ref<Object> dimmer = child->Find("BG")) {
        // A dimmer is right only if it is active and the first child, behind everything else in
        // its screen. Otherwise "(?)" makes the comparison fail.
        order += dimmer->IsActive() && dimmer->SiblingIndex() == 0 ? "(BG)" : "(?)";
      }
      order += " ";
    }
    return order;
  }

  Program m_Program;
  Ref<ZarnDialogSystem> m_Dialogs;
};

TEST_F(ZarnDialogSystemTest, RunsCommandsInTurnAndAnswersEachOnce) {
  std::string answers;
  Ref<ZarnBaseDialog> first;
  const auto create = [&](const std::string& name, bool isShown) {
    // Copies name, because the callback runs after create has returned. The other variables live
    // in the test and outlast Finish.
    m_Dialogs->CommandCreate("Prefab/" + name, false, isShown, [&, name](Ref<ZarnBaseDialog> made) {
      answers += name + (made ? made->IsVisible() ? "+ " : "- " : "? ");
      if (name == "Shop" && !first) first = made;
      if (name == "Shop") EXPECT_EQ(made, first);
    });
  };
  create("Shop", true);
  create("Missing", true);
  create("NoDialog", true);
  create("Broken", true);
  create("Shop", false);
  EXPECT_FALSE(m_Dialogs->IsFinishedAllLoading());
  Finish();
  // Each command is answered once and in turn, and a failure does not hold up the next. The second
  // Shop command makes no new screen but hides the first, hence "Shop-".
  EXPECT_EQ(answers, "Shop+ Missing? NoDialog? Broken? Shop- ");
  EXPECT_EQ(m_Dialogs->FindType("Prefab/Shop").size(), 1u);
  EXPECT_EQ(std::to_string(first->ID()).size(), 17u);
  EXPECT_EQ(m_Dialogs->Find(first->ID()), first);
}

TEST_F(ZarnDialogSystemTest, WhoAsksForAScreenDoesNotGetOneThatIsBeingDeleted) {
  const Ref<ZarnBaseDialog> old = Create("Shop");
  Ref<ZarnBaseDialog> created;
  m_Dialogs->CommandCreate("Prefab/Shop", false, true, [&](auto dialog) { created = dialog; });
  // The command is waiting while the old screen still exists. When its turn comes it must make a
  // new one, not return the one about to vanish.
  old->DialogDelete();
  Finish();
  m_Program.Step(1);
  EXPECT_TRUE(created && !old);
}

TEST_F(ZarnDialogSystemTest, LaysScreensInBandsWithOneDimmer) {
  Create("Hud");
  // Low, Medium and High are markers that close their bands at the front. Hud needs no dimmer, so
  // BG rests at the back of the canvas.
  EXPECT_EQ(Order(), "BG Hud Low Medium High ");
  Create("Popup");
  Create("Shop");
  // Shop lies behind Popup in a lower band, so opening it later does not draw the dimmer away from
  // Popup.
  EXPECT_EQ(Order(), "Hud Low Shop Medium Popup(BG) High ");
  const Ref<ZarnBaseDialog> question = Create("Question");
  Create("Alert");
  EXPECT_EQ(Order(), "Hud Low Shop Medium Popup Question(BG) High ");
  // Alert is on the other canvas and leaves the dimmer where it is.
  EXPECT_EQ(Order("CanvasFront"), "Alert ");
  Create("Popup");  // exists already, and comes to the front
  EXPECT_EQ(Order(), "Hud Low Shop Medium Question Popup(BG) High ");
  m_Dialogs->CommandChangeSort("Prefab/Question", ZarnDialogSort::Medium);
  Finish();
  // The moved screen goes to the front of its new band, ahead of Shop.
  EXPECT_EQ(Order(), "Hud Low Shop Question Medium Popup(BG) High ");
  EXPECT_EQ(question->DialogSort(), ZarnDialogSort::Medium);
  m_Dialogs->CommandChangeSort("Prefab/Hud", ZarnDialogSort::Font);
  Finish();
  EXPECT_EQ(Order("CanvasFront"), "Alert Hud ");
}

TEST_F(ZarnDialogSystemTest, TheDimmerOutlivesWhomItLiesUnder) {
  const Ref<ZarnBaseDialog> shop = Create("Shop"), popup = Create("Popup"),
                            question = Create("Question");
  int hidden = 0;
  question->OnHide = [&] { ++hidden; };
  // The dimmer is a child of question now and would be destroyed with it. It must be passed on
  // first, and not to popup, which is being deleted too. The second call must change nothing.
  question->DialogDelete();
  question->DialogDelete();
  popup->DialogDelete();
  // The ID is cleared at once, while the object itself goes later.
  EXPECT_EQ(question->ID(), 0u);
  Finish();
  m_Program.Step(1);
  EXPECT_FALSE(question || popup);
  // Deleting a screen does not count as hiding it.
  EXPECT_EQ(hidden, 0);
  EXPECT_EQ(Order(), "Low Shop(BG) Medium High ");
  shop->DialogDelete();
  Finish();
  m_Program.Step(1);
  EXPECT_EQ(Order(), "BG Low Medium High ");
}

TEST_F(ZarnDialogSystemTest, EmptiesOneBandOrAll) {
  const Ref<ZarnBaseDialog> hud = Create("Hud"), shop = Create("Shop"), alert = Create("Alert");
  m_Dialogs->CommandDeletePriority(ZarnDialogSort::Medium);
  Finish();
  m_Program.Step(1);
  EXPECT_TRUE(hud && !shop && alert);
  EXPECT_EQ(Order(), "BG Hud Low Medium High ");
  m_Dialogs->CommandDeleteAll();
  Finish();
  m_Program.Step(1);
  EXPECT_FALSE(hud || alert);
  // The system can still make screens after everything was deleted.
  EXPECT_TRUE(Create("Hud"));
}

TEST_F(ZarnDialogSystemTest, TheBackKeyClosesTheForemostVisibleScreen) {
  Create("Shop");
  const Ref<ZarnBaseDialog> popup = Create("Popup"), question = Create("Question");
  question->DialogHide();
  // question is in front but hidden, so the key closes popup behind it.
  EXPECT_TRUE(m_Dialogs->EscapeDialog());
  EXPECT_EQ(popup->ID(), 0u);
  EXPECT_NE(question->ID(), 0u);
  Finish();
  // Shop is still open, yet neither it nor the hidden question takes the key, so the answer is
  // false.
  EXPECT_FALSE(m_Dialogs->EscapeDialog());
}

TEST_F(ZarnDialogSystemTest, HidesForAWhileWhatWasVisible) {
  const Ref<ZarnBaseDialog> hud = Create("Hud"), shop = Create("Shop", false),
                            popup = Create("Popup"), alert = Create("Alert");
  m_Dialogs->DialogHideWithoutInputType("Prefab/Popup");
  EXPECT_TRUE(!hud->IsVisible() && popup->IsVisible() && alert->IsVisible());
  // Brings back what the call before has hidden. shop was hidden from the start and stays so.
  m_Dialogs->ShowDialogInVisibleDialogs();
  EXPECT_TRUE(hud->IsVisible() && !shop->IsVisible());
  m_Dialogs->HideSortLayer(ZarnDialogSort::Font);
  EXPECT_FALSE(alert->IsVisible());
}

}  // namespace
}  // namespace framework

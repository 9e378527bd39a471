/*
 * Feeds touches to the pointer system and checks which objects hear which events, and in what
 * order. Listener components append their events to one shared record, so the order across several
 * objects can be compared as a single string. Touch steps the application by 0.02 seconds after
 * feeding, so a Tap takes 0.04 seconds; the tests about timing depend on that. Elements shown
 * later lie in front of earlier ones.
 */
#include "engine/ui/Pointers.h"

#include <gtest/gtest.h>

#include "Screen.h"
#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/SphereCollider.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"

namespace engine {
namespace {

// Records every event with the id of its finger.
struct Heard {
  std::string Events;
  // Empties the record as it returns it, so that the next check sees only what happened since.
  std::string Take() { return std::exchange(Events, ""); }
};

struct TouchListener : Component {
  void Note(const char* what, const PointerEvent& event) {
    // Local gives the listeners and the fixture the same record. An entry looks like "A.down3 ",
    // with the finger's id at the end.
    Local<Heard>().Events += GetObject().Name() + what + std::to_string(event.FingerId) + " ";
  }
  void OnPointerDown(PointerEvent& event) override { Note(".down", event); }
  void OnPointerUp(PointerEvent& event) override { Note(".up", event); }
  void OnPointerClick(PointerEvent& event) override { Note(".click", event); }
};

// Kept apart from TouchListener because some tests need an object that can be pressed but does not
// take drags.
struct DragListener : TouchListener {
  void OnDragBegin(PointerEvent& event) override { Note(".begin", event); }
  void OnDrag(PointerEvent& event) override { Note(".drag", event); }
  void OnDragEnd(PointerEvent& event) override { Note(".end", event); }
  void OnDrop(PointerEvent& event) override { Note(".drop", event); }
  void OnPointerEnter(PointerEvent& event) override { Note(".enter", event); }
  void OnPointerExit(PointerEvent& event) override { Note(".exit", event); }
};

REGISTER_CLASS(TouchListener, "Test.TouchListener");
REGISTER_CLASS(DragListener, "Test.DragListener");

struct PointersTest : testing::Test, Screen {
  std::string Take() { return Local<Heard>().Take(); }
};

TEST_F(PointersTest, EachFingerHasItsOwnGestureInOrder) {
  Show("<object name='A' anchor='bottom-left' size='100,100'><Image/><DragListener/></object>");
  Show("<object name='B' anchor='bottom-right' size='100,100'><Image/><DragListener/></object>");
  Game.Step(0.02);
  // Something that has only just appeared cannot be clicked yet, and this wait gets past that
  // time.
  Game.Step(1);
  Touch(TouchPhase::Began, {50, 50}, 3);
  EXPECT_EQ(Take(), "A.enter3 A.down3 ");
  Touch(TouchPhase::Began, {750, 50}, 4);
  EXPECT_EQ(Take(), "B.enter4 B.down4 ");
  Touch(TouchPhase::Moved, {55, 50}, 3);
  EXPECT_EQ(Take(), "") << "too small to be a drag";
  Touch(TouchPhase::Moved, {750, 90}, 4);
  EXPECT_EQ(Take(), "B.begin4 B.drag4 ");
  Touch(TouchPhase::Moved, {50, 70}, 4);
  EXPECT_EQ(Take(), "B.exit4 A.enter4 B.drag4 ");
  // A drag ends without a click. The drop goes to A, which lies under the finger, and the end of
  // the drag to B, where it began.
  Touch(TouchPhase::Ended, {50, 70}, 4);
  EXPECT_EQ(Take(), "B.up4 A.drop4 B.end4 A.exit4 ");
  // This finger moved by 5 pixels, too little for a drag, so its release still counts as a click.
  Touch(TouchPhase::Ended, {55, 50}, 3);
  EXPECT_EQ(Take(), "A.up3 A.click3 A.exit3 ");
}

TEST_F(PointersTest, AClickEndsThePendingClicksOfOtherFingers) {
  Show("<object name='Buy'><Image/><TouchListener/></object>");
  Game.Step(0.02);
  Game.Step(1);
  for (const int finger : {1, 2}) Touch(TouchPhase::Began, {400, 300}, finger);
  // Finger 2 is lifted first and clicks. Finger 1 was pressed earlier, but its press is spent by
  // then, so it gets only the release. A purchase cannot be made twice this way.
  for (const int finger : {2, 1}) Touch(TouchPhase::Ended, {400, 300}, finger);
  EXPECT_EQ(Take(), "Buy.down1 Buy.down2 Buy.up2 Buy.click2 Buy.up1 ");
}

TEST_F(PointersTest, WhoDragsTakesThePressFromWhatLiesInside) {
  Show(
      "<object name='List'><Image/><DragListener/>"
      "<object name='Row' size='100,100'><Image/><TouchListener/></object></object>");
  Game.Step(0.02);
  Touch(TouchPhase::Began, {400, 300});
  Take();
  // Row has no handler for drags, so the drag goes to List around it. Row gets its release before
  // the first drag event and is not clicked at the end.
  Touch(TouchPhase::Moved, {400, 340});
  EXPECT_EQ(Take(), "List.begin0 Row.up0 List.drag0 ");
  Touch(TouchPhase::Ended, {400, 340});
  EXPECT_EQ(Take(), "List.drop0 List.end0 List.exit0 ");
}

TEST_F(PointersTest, NothingIsClickedThatHasOnlyJustComeUnderTheFinger) {
  Show("<object name='Buy'><Image/><TouchListener/></object>");
  Show("<object name='Question' active='false'><Image/><TouchListener/></object>");
  Game.Step(1);
  const auto clicks = [&](Vector2 point) {
    Tap(point);
    return Take().find("click") != std::string::npos;
  };
  // Distances are in millimetres because what counts is how far apart two places are on the glass,
  // not how many pixels lie between them.
  const float millimetre = Window::Current().PixelsPerMillimetre();
  const Vector2 middle{400, 300}, beside = middle + Vector2(3 * millimetre, 0),
                                  elsewhere = middle + Vector2(6 * millimetre, 0);
  for (int tap = 0; tap < 3; ++tap) EXPECT_TRUE(clicks(middle)) << "quick taps on the same thing";
  // Something else comes under the finger both when the question appears and when it goes away.
  // Counted from that change, the taps begin at 0, at 0.04 + 0.25 = 0.29 and at 0.33 + 0.06 = 0.39
  // seconds, and only the last one clicks.
  for (const bool isAsking : {true, false}) {
    Find("Question").SetActive(isAsking);
    EXPECT_FALSE(clicks(middle));
    Game.Step(0.25);
    EXPECT_FALSE(clicks(beside));
    Game.Step(0.06);
    EXPECT_TRUE(clicks(middle)) << "it has been there for 0.35 seconds";
  }
  // The wait does not hold for the whole screen: 3 millimetres from the last tap a click was
  // refused, but 6 millimetres away it counts at once.
  Find("Question").SetActive(true);
  EXPECT_TRUE(clicks(elsewhere));
}

TEST_F(PointersTest, WhatShowsSomebodyElseHasOnlyJustComeUnderTheFinger) {
  Show("<object name='Cell'><object name='Kick'><Image/><TouchListener/></object></object>");
  Game.Step(1);
  // The object stays the same but now stands for something else, as when a list uses a cell again.
  // Renew makes it count as new under the finger.
  const auto becomesAnother = [&] { Pointers::Current().Renew(Find("Cell")); };
  Touch(TouchPhase::Began, {400, 300});
  becomesAnother();
  Touch(TouchPhase::Ended, {400, 300});
  EXPECT_EQ(Take(), "Kick.down0 Kick.up0 ") << "the press meant who was there before";
  Game.Step(0.4);
  // The first tap comes 0.4 seconds after the last change and clicks. The cell changes right after
  // it, so the second tap follows too soon.
  for (const char* events : {"Kick.down0 Kick.up0 Kick.click0 ", "Kick.down0 Kick.up0 "}) {
    Tap({400, 300});
    becomesAnother();
    EXPECT_EQ(Take(), events);
  }

  Show("<object name='Busy' active='false'><Image/></object>");
  for (const double seconds : {0.01, 1.0}) Game.Step(seconds);
  Tap({400, 300});
  EXPECT_EQ(Take(), "Kick.down0 Kick.up0 Kick.click0 ");
  Find("Busy").SetActive(true);
  for (const double seconds : {0.01, 0.3}) Game.Step(seconds);
  // The change happens while the cell is covered. Uncovering it must not hide that it became
  // another only 0.1 seconds before the tap.
  becomesAnother();
  Find("Busy").SetActive(false);
  Game.Step(0.1);
  Tap({400, 300});
  EXPECT_EQ(Take(), "Kick.down0 Kick.up0 ") << "it has changed behind the busy screen";
}

TEST_F(PointersTest, QuickTapsOnAButtonThatWaitsForAnAnswerClickOnce) {
  Show("<object name='Buy'><Image/><TouchListener/></object>");
  Show("<object name='Busy' active='false'><Image/></object>");
  Game.Step(1);
  const auto clicks = [&](double gap) {
    int count = 0;
    for (int tap = 0; tap < 3; ++tap) {
      Tap({400, 300});
      Find("Busy").SetActive(true);
      Game.Step(0.01);
      Game.Step(0.1);
      Find("Busy").SetActive(false);
      // The tap took 0.04 seconds and the two steps 0.11, so taking off 0.15 makes the taps begin
      // exactly one gap apart.
      Game.Step(gap - 0.15);
      count += Take().find("click") != std::string::npos;
    }
    Game.Step(1);
    return count;
  };
  // The third tap comes 0.6 seconds after the first but 0.3 after the second, and still does not
  // click. A refused tap therefore starts the wait anew.
  EXPECT_EQ(clicks(0.3), 1);
  EXPECT_EQ(clicks(0.4), 3);
}

TEST_F(PointersTest, ADragIsTheSameWayOnEveryDisplay) {
  Show("<object name='Map'><Image/><DragListener/></object>");
  Game.Step(1);
  // The limit lies between these two lengths, whatever number of pixels a millimetre has.
  for (const float millimetres : {2.0F, 3.0F}) {
    Drag({400, 300}, {400 + millimetres * Window::Current().PixelsPerMillimetre(), 300});
    Touch(TouchPhase::Ended, {400, 300});
    EXPECT_EQ(Take().find("begin") != std::string::npos, millimetres > 2.5F);
  }
}

TEST_F(PointersTest, FindsWhatLiesInFrontAndLetsThroughWhatTakesNoTouches) {
  Show("<object name='Back'><Image/></object>");
  Show("<object name='Front'><CanvasGroup/><Image/></object>");
  Show("<object name='Glass'><Image TakesTouches='false'/></object>");
  std::vector<Ref<Object>> hits;
  Pointers::Current().FindHits({400, 300}, hits);
  ASSERT_EQ(hits.size(), 2u);
  // Hits are listed from front to back. Glass was shown last and lies over both, but it is not in
  // the list because its image takes no touches.
  EXPECT_EQ(hits[0], &Find("Front"));
  Get<CanvasGroup>("Front").TakesTouches = false;
  EXPECT_EQ(Pointers::Current().FindHit({400, 300}), &Find("Back"));
  Find("Back").SetActive(false);
  EXPECT_EQ(Pointers::Current().FindHit({400, 300}), nullptr);
}

TEST_F(PointersTest, ReachesBodiesAndBoardsInTheWorldWhereNoScreenLiesOverThem) {
  const Ref<Object> eye = Object::Create("Eye");
  eye->SetPosition({0, 0, -10});
  eye->AddComponent<Camera>();
  const auto addBall = [](const char* name, float z, float radius) {
    const Ref<Object> ball = Object::Create(name);
    ball->SetPosition({0, 0, z});
    ball->AddComponent<SphereCollider>()->SetRadius(radius);
    return ball;
  };
  const Ref<Object> box = addBall("Box", 5, 1);
  box->AddComponent<TouchListener>();
  // The camera is inside neither ball. Area reaches from z = -6 to 6 and so is met before Box,
  // whose front is at z = 4. It must not swallow the touch.
  addBall("Area", 0, 6);  // has no component that listens to pointers

  Touch(TouchPhase::Began, {400, 300});
  Touch(TouchPhase::Moved, {10, 10});
  Touch(TouchPhase::Ended, {10, 10});
  EXPECT_EQ(Take(), "Box.down0 Box.up0 ") << "the release comes wherever the finger is";

  // At a scale of 0.01 the 100 units of the board are 1 unit in the world. It stands at z = 0, in
  // front of Box, and so receives the tap instead.
  Object::Copy(ReadObjects("board.xml",
                           "<object size='100,100' scale='0.01,0.01,0.01'><Canvas Mode='World'/>"
                           "<object name='Plate'><Image/><TouchListener/></object></object>")
                   .at(0));
  Game.Step(0.02);
  Game.Step(1);
  Tap({405, 305});
  EXPECT_EQ(Take(), "Plate.down0 Plate.up0 Plate.click0 ");
  Show("<object name='Screen'><Image/><TouchListener/></object>");
  Game.Step(0.02);
  Game.Step(1);
  Tap({405, 305});
  EXPECT_EQ(Take(), "Screen.down0 Screen.up0 Screen.click0 ");
}

TEST_F(PointersTest, AClickMayEndItsOwnScreen) {
  Show(
      "<object name='Popup'><Image/><DragListener/>"
      "<object name='Close' size='100,100'><Button Caption='x'/></object></object>");
  Game.Step(0.02);
  Button& close = Get<Button>("Popup/Close");
  int clicks = 0;
  // This destroys the button, and with it the event that is being told, before the handler
  // returns. Code that runs after the handler must not use either of them.
  close.OnClick.Add(&close, [&] {
    ++clicks;
    Find("Popup").DestroyNow();
  });
  Tap({400, 300});
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(Root->ChildCount(), 0u);
  Tap({400, 300});
  EXPECT_EQ(clicks, 1);
}

TEST_F(PointersTest, AButtonThatCannotBeUsedIsOnlyClickedByCode) {
  Show(
      "<object name='Panel'><CanvasGroup/>"
      "<object name='Ok' size='100,100'><Button/></object></object>");
  Game.Step(0.02);
  Button& ok = Get<Button>("Panel/Ok");
  int clicks = 0;
  ok.OnClick.Add(&ok, [&] { ++clicks; });
  // Quick taps on the same thing all count, so the two that are missing at the end were refused
  // because of IsInteractable, first the button's own and then that of the group.
  Tap({400, 300});
  ok.IsInteractable = false;
  Tap({400, 300});
  ok.IsInteractable = true;
  Get<CanvasGroup>("Panel").IsInteractable = false;
  Tap({400, 300});
  EXPECT_EQ(clicks, 1);
  // The group is still switched off here, and a call from code gets through all the same.
  ok.Click();
  EXPECT_EQ(clicks, 2);
}

}  // namespace
}  // namespace engine

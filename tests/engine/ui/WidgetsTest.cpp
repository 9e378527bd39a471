/*
 * Works the widgets as a player does, with touches, keys and typed text, and checks their values,
 * places and events. Each test builds its widgets from a short template on the 800 x 600 canvas of
 * Screen. Listen turns the values of events into text in one string, and Take returns that string
 * and empties it, so a check covers what came since the last one. Input takes effect during a
 * Step, and movements that take time need many of them.
 */
#include <gtest/gtest.h>

#include "Screen.h"
#include "engine/content/Assets.h"
#include "engine/device/Device.h"
#include "engine/graphics/Graphics.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LoopingScroller.h"
#include "engine/ui/PageScroller.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

namespace engine {
namespace {

struct WidgetsTest : testing::Test, Screen {
  std::string Events;
  std::string Take() { return std::exchange(Events, ""); }
  // Strings are recorded as they are and other values as whole numbers, so 6.7 would appear as "6
  // ". The branch has to be constexpr because a string cannot be converted to int.
  template <class T>
  void Listen(BoundEvent<T>& event) {
    event.Add(Root.Get(), [this](T value) {
      if constexpr (std::is_same_v<T, std::string>) {
        Events += value + " ";
      } else {
        Events += std::to_string(int(value)) + " ";
      }
    });
  }
};

TEST_F(WidgetsTest, ASliderTellsOnlyRealChanges) {
  Show(
      "<object name='S' size='444,40'><Slider m_Min='4' m_Max='10' IsWhole='true' "
      "m_Value='6'/></object>");
  Game.Step(0.02);
  Slider& slider = Get<Slider>("S");
  Listen(slider.OnChange);
  // 6.2 is rounded to the 6 that is already set and tells nothing. 20 is cut to the maximum, so
  // the event carries 10.
  slider.SetValue(6.2f);
  slider.SetValue(20);
  EXPECT_EQ(Take(), "10 ");
  // The value of 10 no longer fits and is brought down, which counts as a change.
  slider.SetMax(8);
  EXPECT_EQ(Take(), "8 ");
  slider.SetSilently(4);
  EXPECT_EQ(Take(), "");
  // The range is now 4 to 8, so the middle stands for 6.
  Drag({200, 300}, {400, 300});  // the middle of the slider
  EXPECT_EQ(slider.Value(), 6);
}

TEST_F(WidgetsTest, BarsGrowByWholePixels) {
  Show("<object name='S' size='200,20'><Slider/></object>");
  Show("<object name='I' size='200,20'><Image Mode='Filled'/></object>");
  Game.Step(0.02);
  Slider& slider = Get<Slider>("S");
  Image& image = Get<Image>("I");
  // Returns the width of both bars for a share, each in pixels. The slider's comes from the anchor
  // of its fill within 200 units, the image's from two opposite corners of its mesh.
  const auto widths = [&](float share) {
    slider.SetValue(share);
    image.SetFillAmount(share);
    const GraphicMesh& mesh = image.GetMesh(1);
    return Vector2(slider.Fill->AnchorMax().x * 200,
                   mesh.Vertices()[2].Position.x - mesh.Vertices()[0].Position.x);
  };
  // 0.502 of 200 is 100.4 and becomes 100, while 0.503 is 100.6 and becomes 101. Both widgets must
  // round alike, or bars of equal value would differ by a pixel.
  for (const auto& [share, width] :
       {std::pair(0.25f, 50.0f), {0.502f, 100}, {0.503f, 101}, {1, 200}}) {
    EXPECT_EQ(widths(share), Vector2(width, width)) << share;
  }
}

TEST_F(WidgetsTest, AScrollViewFollowsTheFingerAndSpringsBack) {
  Show(
      "<object name='List' size='200,100'><ScrollRect/>"
      "<object name='Content' anchor='stretch-top' height='300'>"
      "<object name='Row' anchor='stretch-top' height='100'><Button/></object></object></object>");
  Game.Step(0.02);
  ScrollRect& list = Get<ScrollRect>("List");
  RectTransform& content = *list.Content;
  int clicks = 0;
  Get<Button>("List/Content/Row").OnClick.Add(&list, [&] { ++clicks; });
  // Position 1 is the top of the content and 0 its end. Content of 300 in a view of 100 leaves 200
  // units to scroll, which is the divisor further down.
  EXPECT_FLOAT_EQ(list.VerticalPosition(), 1);

  Drag({400, 280}, {400, 340});
  // The content follows the finger from the point at which the drag was recognised.
  EXPECT_FLOAT_EQ(content.AnchoredPosition().y, 60 - Slack());
  EXPECT_FLOAT_EQ(list.VerticalPosition(), 1 - (60 - Slack()) / 200);
  // The finger is now far below its start, while the content was already at its top. It still
  // gives way a little instead of stopping dead.
  Touch(TouchPhase::Moved, {400, 100});
  EXPECT_LT(content.AnchoredPosition().y, -20) << "pulled beyond its end";
  Touch(TouchPhase::Ended, {400, 100});
  // The press began on the button, but the drag took it over.
  EXPECT_EQ(clicks, 0);
  // Two seconds, in which the content springs back to its edge.
  for (int i = 0; i < 100; ++i) Game.Step(0.02);
  EXPECT_NEAR(content.AnchoredPosition().y, 0, 0.01f);

  list.SetVerticalPosition(0);
  EXPECT_FLOAT_EQ(content.AnchoredPosition().y, 200);
  // Content lower than the view has nowhere to scroll and must return to the top, even from the
  // far end at which it was just placed.
  content.SetHeight(50);
  for (int i = 0; i < 100; ++i) Game.Step(0.02);
  EXPECT_NEAR(content.AnchoredPosition().y, 0, 0.01f) << "too short to scroll";
}

TEST_F(WidgetsTest, AScrollViewLeavesTheOtherDirectionToTheOneAroundIt) {
  Show(
      "<object name='List' size='200,100'><ScrollRect/>"
      "<object name='Content' anchor='stretch-top' height='300'>"
      "<object name='Row' anchor='stretch-top' height='100'>"
      "<ScrollRect IsHorizontal='true' IsVertical='false'/>"
      "<object name='Content' anchor='stretch-left' width='600'/></object></object></object>");
  Game.Step(0.02);
  const RectTransform& list = *Get<ScrollRect>("List").Content;
  const RectTransform& row = *Get<ScrollRect>("List/Content/Row").Content;
  // A vertical drag that begins on the inner row, which scrolls only sideways, must reach the list
  // around it.
  Drag({400, 280}, {400, 340});
  Touch(TouchPhase::Ended, {400, 340});
  // At least this far, since the list may run on after the release.
  EXPECT_GE(list.AnchoredPosition().y, 60 - Slack());
  EXPECT_EQ(row.AnchoredPosition().x, 0);
  // Puts the list back to its top, so that the next check shows whether the sideways drag moves
  // it.
  Get<ScrollRect>("List").SetVerticalPosition(1);
  Drag({480, 280}, {400, 280});
  EXPECT_NEAR(list.AnchoredPosition().y, 0, 0.01f);
  // The finger went 80 to the left, and the row follows from where the drag was recognised.
  EXPECT_FLOAT_EQ(row.AnchoredPosition().x, Slack() - 80);
}

TEST_F(WidgetsTest, AFlickDoesTheSameAtEveryFrameRate) {
  // A finger is on the screen for 0.1 seconds. The system reports it every 0.01 seconds.
  const auto flick = [&](Vector2 way, double frame, double start) {
    // Counts the reports sent so far: 0 begins the touch, 1 to 9 move it and 10 ends it.
    int sent = 0;
    for (double now = 0; now < 5; now += frame) {
      // Sends all reports that are due by this frame, each with its age. With frames 0.1 seconds
      // apart and a start at 0.03, the frame at 0.1 sends report 0 as 0.07 seconds old and report
      // 1 as 0.06. Without the ages, reports that share a frame would seem to come at the same
      // moment and the speed of the finger would be lost.
      for (double ago; sent <= 10 && (ago = now - start - sent * 0.01) >= 0; ++sent) {
        const TouchPhase phase = sent == 0   ? TouchPhase::Began
                                 : sent < 10 ? TouchPhase::Moved
                                             : TouchPhase::Ended;
        Input::Current().FeedTouch(1, phase, Vector2(400, 300) + way * (float(sent) / 10), ago);
      }
      // The loop goes on for five seconds in all, long enough for the movement to come to rest.
      Game.Step(frame);
    }
  };
  Object& list = Show(
      "<object name='List' size='200,400'><ScrollRect/>"
      "<object name='Content' anchor='stretch-top' height='9000'/></object>");
  Object& book = Show("<object name='P' size='400,200'><PageScroller/></object>");
  PageScroller& pages = Get<PageScroller>("P");
  for (int i = 0; i < 3; ++i) pages.AddPage(Object::Create("Page"));
  for (const int rate : {10, 20, 30, 60, 120}) {
    for (const double start : {0.0, 0.03, 0.07}) {
      SCOPED_TRACE(std::to_string(rate) + " frames a second, from " + std::to_string(start));
      // Both widgets lie in the middle of the screen, so just the one being tested is active.
      list.SetActive(true);
      book.SetActive(false);
      ScrollRect& view = Get<ScrollRect>("List");
      view.SetVerticalPosition(1);
      flick({0, 200}, 1.0 / rate, start);
      // The finger itself covers 200 units, and the rest is the content running on. The tolerance
      // of 20 applies to all the frame rates and starts alike.
      EXPECT_NEAR(view.Content->AnchoredPosition().y, 800, 20);
      list.SetActive(false);
      book.SetActive(true);
      // Goes back without an animation, so that the flick starts from a page at rest.
      pages.GoToPage(0, false);
      // 60 pixels are only 0.15 of a page that is 400 wide, yet this quick move must turn exactly
      // one page.
      flick({-60, 0}, 1.0 / rate, start);
      EXPECT_EQ(pages.Page(), 1);
    }
  }
}

TEST_F(WidgetsTest, AScrollViewStaysWhereItIsWhileItsWindowGrowsFromNothing) {
  Object& window = Show(
      "<object scale='0,0,0'><object name='List' size='200,100'><ScrollRect/>"
      "<object name='Content' anchor='stretch-top' height='300'/></object></object>");
  const ScrollRect& list = *window.GetComponentInChildren<ScrollRect>();
  // At a scale of 0 all corners of the list fall on one point, so nothing about its layout can be
  // worked out from places in the world. The content must not jump then, nor when the scale
  // becomes tiny or normal.
  for (float scale : {0.0f, 0.001f, 0.5f, 1.0f}) {
    window.SetLocalScale(Vector3::One * scale);
    Game.Step(0.02);
    EXPECT_NEAR(list.Content->AnchoredPosition().y, 0, 0.01f) << scale;
  }
}

TEST_F(WidgetsTest, AScrollViewFollowsOneFinger) {
  Show(
      "<object name='List'><ScrollRect/>"
      "<object name='Content' anchor='stretch-top' height='3000'/></object>");
  Game.Step(0.02);
  const RectTransform& content = *Get<ScrollRect>("List").Content;
  Drag({200, 100}, {200, 500}, 1);
  // The second finger takes the list over while the first is still down.
  Drag({600, 100}, {600, 140}, 2);
  const float place = content.AnchoredPosition().y;
  Touch(TouchPhase::Moved, {200, 100}, 1);
  Touch(TouchPhase::Ended, {200, 100}, 1);
  // Neither the long way back of the first finger nor its release may move the content, or the
  // list would jump between two fingers.
  EXPECT_EQ(content.AnchoredPosition().y, place);
  // From 140 to 150, and the content follows by exactly these 10.
  Touch(TouchPhase::Moved, {600, 150}, 2);
  EXPECT_EQ(content.AnchoredPosition().y, place + 10);
}

TEST_F(WidgetsTest, ADropdownOpensAListWithOneItemForEachOption) {
  Show("<object name='D' anchor='top' size='300,60'><Dropdown/></object>");
  Game.Step(0.02);
  Dropdown& dropdown = Get<Dropdown>("D");
  dropdown.AddOptions({"One", "Two", "Three"});
  Listen(dropdown.OnChange);
  std::size_t itemsAtClick = 0;
  dropdown.OnClick.Add(&dropdown, [&] {
    // Counted inside the click handler, to show that the list is already open and filled when the
    // click is told.
    itemsAtClick = dropdown.GetObject().GetComponentsInChildren<Toggle>().size();
  });
  // Opening adds a single child, the list, and closing has to take it away again.
  const std::size_t closed = dropdown.GetObject().ChildCount();
  Tap({400, 570});
  EXPECT_EQ(itemsAtClick, 3u);
  EXPECT_EQ(dropdown.GetObject().ChildCount(), closed + 1);
  Game.Step(0.02);
  // The items are 56 high, so 2.5 of them down is the middle of the third one, at y = 388. Its
  // index is 2.
  Tap({400, 540 - 4 - 8 - 56 * 2.5f});
  EXPECT_EQ(Take(), "2 ");
  EXPECT_EQ(dropdown.Chosen(), "Three");
  EXPECT_EQ(dropdown.GetObject().ChildCount(), closed);
  Tap({400, 570});
  Game.Step(0.02);
  Tap({10, 10});
  EXPECT_FALSE(dropdown.IsOpen()) << "a tap outside closes the list";
  dropdown.Open();
  Input::Current().FeedKey(Key::Back, true);
  Game.Step(0.02);
  EXPECT_FALSE(dropdown.IsOpen()) << "and so does the back key";
}

TEST_F(WidgetsTest, AnInputFieldIsTypedInUntilTheFingerGoesElsewhere) {
  Show("<object name='I' size='300,60'><InputField CharacterLimit='5'/></object>");
  Game.Step(0.02);
  InputField& field = Get<InputField>("I");
  Listen(field.OnChange);
  field.SetText("ab");
  EXPECT_EQ(Take(), "ab ");
  // From here on both events write into the same string. Leaving the field records the whole text
  // once more.
  Listen(field.OnEndEdit);
  Tap({450, 300});
  // These are three characters, a consonant and two marks. Together with "ab" they reach the limit
  // of 5.
  Input::Current().FeedText("กี่");
  Game.Step(0.02);
  EXPECT_EQ(Take(), "abกี่ ");
  // The field is full and refuses the x. Backspace then takes off the upper mark alone, not the
  // whole letter with its marks.
  Input::Current().FeedText("x");
  Input::Current().FeedKey(Key::Backspace, true);
  Game.Step(0.02);
  EXPECT_EQ(Take(), "abกี ") << "full, and then one mark less";
  Input::Current().FeedKey(Key::Backspace, false);
  // Two presses within one step. Each has to count, and before the text that is fed after them,
  // hence three events in this order.
  for (bool isDown : {true, false, true, false}) {
    Input::Current().FeedKey(Key::Backspace, isDown);
  }
  Input::Current().FeedText("cd");
  Game.Step(0.02);
  EXPECT_EQ(Take(), "abก ab abcd ") << "a keyboard corrects a word at once";
  // Leaves the field, which tells the final text. What is typed afterwards no longer reaches it.
  Tap({10, 10});
  EXPECT_EQ(Take(), "abcd ");
  Input::Current().FeedText("y");
  Game.Step(0.02);
  EXPECT_EQ(Take(), "");
}

TEST_F(WidgetsTest, AnInputFieldIsEditedLikeAnyOther) {
  Show("<object name='I' size='300,60'><InputField/></object>");
  Game.Step(0.02);
  InputField& field = Get<InputField>("I");
  Tap({450, 300});
  // Presses the keys together. The text that is typed next shows the position of the caret and what
  // was selected.
  const auto press = [&](const std::vector<Key>& keys) {
    // All keys go down in the order given, so Control and Shift must come first in a list. Then
    // all are released, or they would affect the next press.
    for (bool isDown : {true, false}) {
      for (Key key : keys) Input::Current().FeedKey(key, isDown);
      Game.Step(0.02);
    }
  };
  using Keys = std::vector<std::vector<Key>>;
  // The star replaces a selection or else marks the caret. Home, Right, Delete in "one two" puts
  // the caret behind the o and removes the n, which gives "o*e two". Left with a selection only
  // goes to its left edge. In Thai, Left passes a letter together with its marks, Backspace
  // removes a single mark, and words are found without spaces.
  const struct {
    const char* Text;
    Keys Pressed;
    const char* After;
  } cases[] = {
      {"one two", {{Key::Home}}, "*one two"},
      {"one two", {{Key::Home}, {Key::Right}, {Key::Delete}}, "o*e two"},
      {"one two", {{Key::Control, Key::A}}, "*"},
      {"one two", {{Key::Shift, Key::Home}}, "*"},
      {"one two", {{Key::Control, Key::Left}}, "one *two"},
      {"one two", {{Key::Control, Key::Backspace}}, "one *"},
      {"one two", {{Key::Control, Key::A, Key::Backspace}}, "*"},
      {"one two", {{Key::Shift, Key::Left}, {Key::Shift, Key::Left}}, "one t*"},
      {"one two", {{Key::Shift, Key::Left}, {Key::Left}}, "one tw*o"},
      {"one two", {{Key::Home}, {Key::Control, Key::Shift, Key::Right}, {Key::Backspace}}, "*two"},
      {"น้ำดี", {{Key::Left}}, "น้ำ*ดี"},
      {"กินข้าว", {{Key::Control, Key::Left}}, "กิน*ข้าว"},
      {"น้ำดี", {{Key::Backspace}}, "น้ำด*"},
  };
  for (const auto& row : cases) {
    // Puts the caret at the end, where each case begins.
    field.SetText(row.Text);
    for (const std::vector<Key>& keys : row.Pressed) press(keys);
    Input::Current().FeedText("*");
    Game.Step(0.02);
    EXPECT_EQ(field.Text(), row.After);
  }
  Listen(field.OnSubmit);
  press({Key::Enter});
  // The text is that of the last case above. Enter submits it and also ends the editing.
  EXPECT_EQ(Take(), "น้ำด* ");
  EXPECT_FALSE(field.IsEditing());
}

TEST_F(WidgetsTest, ALongTextScrollsInItsFieldAndStaysVisible) {
  Show("<object name='Line' size='300,60'><InputField/></object>");
  Show(
      "<object name='Letter' size='300,100' at='0,-200'><InputField IsMultiline='true'/></object>");
  Game.Step(0.02);
  for (const char* name : {"Line", "Letter"}) {
    SCOPED_TRACE(name);
    const auto part = [&](const char* path) -> RectTransform& {
      return RectOf(Find(std::string(name) + path));
    };
    InputField& field = Get<InputField>(name);
    // Starts the editing without a tap, so the caret does not depend on a place in the field.
    field.BeginEdit();
    std::string text;
    for (int word = 0; word < 40; ++word) {
      text += "word ";
      Input::Current().FeedText("word ");
      Game.Step(0.02);
      // The label covers the field, or else it would not be drawn.
      const auto area = part("/Area").WorldCorners(), label = part("/Area/Text").WorldCorners();
      // The label moves as the text scrolls. At every side it may fall short of the visible area
      // by less than 5 units.
      EXPECT_TRUE(label[0].x < area[0].x + 5 && label[2].x > area[2].x - 5) << word;
      EXPECT_TRUE(label[0].y < area[0].y + 5 && label[2].y > area[2].y - 5) << word;
    }
    EXPECT_EQ(field.Text(), text);
    // The upper edge of the label grows as the text scrolls up, so it tells how far a letter has
    // been scrolled.
    const auto height = [&] { return part("/Area/Text").OffsetMax().y; };
    const float end = height();
    if (!field.IsMultiline) continue;
    EXPECT_GT(end, 100);
    // Pulling down by 40 brings back earlier lines and leaves the caret out of sight. Typing has
    // to scroll to it again.
    Drag({400, 100}, {400, 60}, 1);
    Touch(TouchPhase::Ended, {400, 60}, 1);
    EXPECT_NEAR(height(), end - 40, 5);
    Input::Current().FeedText("x");
    Game.Step(0.02);
    EXPECT_NEAR(height(), end, 1) << "the caret shows again";
  }
}

TEST_F(WidgetsTest, WhoHearsThatAFieldIsLeftDecidesWhereThePlayerGoes) {
  Show("<object name='A' anchor='top'><InputField/></object>");
  Show("<object name='B' anchor='bottom'><InputField/></object>");
  InputField& a = Get<InputField>("A");
  InputField& b = Get<InputField>("B");
  a.OnEndEdit.Add(&a, [&](const std::string& text) {
    // Runs while B is about to take over. Without text it goes back to A, otherwise it hides B.
    // BeginEdit of B therefore has to look again after this event whether it may still begin.
    if (text.empty()) return a.BeginEdit();
    b.GetObject().SetActive(false);
  });
  a.BeginEdit();
  b.BeginEdit();
  EXPECT_TRUE(a.IsEditing());
  EXPECT_FALSE(b.IsEditing()) << "there is text to come";
  a.SetText("x");
  b.BeginEdit();
  EXPECT_FALSE(a.IsEditing());
  EXPECT_FALSE(b.IsEditing()) << "it is hidden";
}

TEST_F(WidgetsTest, TextGoesThroughTheClipboardButNoPasswordDoes) {
  Show(
      "<object name='Form'><object name='Id' size='300,60'><InputField "
      "CharacterLimit='9'/></object>"
      "<object name='Pin' size='300,60' at='0,-100'><InputField "
      "Kind='Password'/></object></object>");
  Game.Step(0.02);
  InputField& id = Get<InputField>("Form/Id");
  InputField& pin = Get<InputField>("Form/Pin");
  // The field has one line and a limit of 9, so pasting drops the line break and cuts the rest:
  // "mali@scho" has 9 characters.
  Device::SetClipboard("mali\n@school");
  // Control goes down before the key and both are released afterwards, so that text typed later is
  // not taken for a shortcut.
  const auto press = [&](Key key) {
    Input::Current().FeedKey(Key::Control, true);
    Input::Current().FeedKey(key, true);
    Game.Step(0.02);
    Input::Current().FeedKey(Key::Control, false);
    Input::Current().FeedKey(key, false);
    Game.Step(0.02);
  };
  Tap({450, 300});
  press(Key::V);
  EXPECT_EQ(id.Text(), "mali@scho");
  // Sweeps across the whole text and selects it, which the cut then removes from the field.
  Drag({255, 300}, {540, 300});
  Touch(TouchPhase::Ended, {540, 300});
  press(Key::X);
  EXPECT_EQ(id.Text(), "");
  EXPECT_EQ(Device::Clipboard(), "mali@scho");

  Input::Current().FeedKey(Key::Tab, true);
  Game.Step(0.02);
  EXPECT_TRUE(pin.IsEditing() && !id.IsEditing());
  Input::Current().FeedText("ลับ");
  Game.Step(0.02);
  // Selects the whole password and tries to cut it. The text must stay, and the clipboard must
  // still hold what was cut from the other field.
  press(Key::A);
  press(Key::X);
  EXPECT_EQ(pin.Text(), "ลับ");
  EXPECT_EQ(Device::Clipboard(), "mali@scho");
}

TEST_F(WidgetsTest, AFingerThatStaysOnAnInputFieldGetsAMenu) {
  Show("<object name='I' size='300,60'><InputField m_Text='one two'/></object>");
  Game.Step(0.02);
  InputField& field = Get<InputField>("I");
  Touch(TouchPhase::Began, {270, 300}, 1);
  // 30 steps of 0.02 are 0.6 seconds without moving, long enough to select the word under the
  // finger and open the menu.
  for (int i = 0; i < 30; ++i) Game.Step(0.02);
  Touch(TouchPhase::Ended, {270, 300}, 1);
  EXPECT_EQ(field.SelectedText(), "one");
  // Finds an entry by its caption and taps its middle, wherever the menu has been placed.
  const auto choose = [&](const std::string& entry) {
    const auto corners = RectOf(Find("I/Menu/" + entry)).WorldCorners();
    const Vector2 middle{(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
    Touch(TouchPhase::Began, middle, 1);
    Touch(TouchPhase::Ended, middle, 1);
  };
  choose("Copy");
  EXPECT_EQ(Device::Clipboard(), "one");
  EXPECT_TRUE(field.IsEditing());
  field.OpenMenu();
  // The menu stays open after this, so Paste can follow at once. It replaces the selected "one
  // two" by the copied "one" and closes the menu.
  choose("Select all");
  choose("Paste");
  EXPECT_EQ(field.Text(), "one");
  EXPECT_FALSE(field.GetObject().Find("Menu"));
}

TEST_F(WidgetsTest, AFingerThatMovesOnAnInputFieldMovesTheListAroundIt) {
  Show(
      "<object name='List' size='200,100'><ScrollRect/>"
      "<object name='Content' anchor='stretch-top' height='300'>"
      "<object name='Row' anchor='stretch-top' "
      "height='100'><InputField/></object></object></object>");
  Game.Step(0.02);
  Drag({400, 280}, {400, 340}, 1);
  Touch(TouchPhase::Ended, {400, 340}, 1);
  EXPECT_GT(Get<ScrollRect>("List").Content->AnchoredPosition().y, 40);
  // The press became a drag of the list, so its release must not start the editing.
  EXPECT_FALSE(Get<InputField>("List/Content/Row").IsEditing());
}

TEST_F(WidgetsTest, PagesComeOneByOne) {
  Show("<object name='P' size='400,200'><PageScroller/></object>");
  PageScroller& pages = Get<PageScroller>("P");
  for (int i = 0; i < 3; ++i) pages.AddPage(Object::Create("Page"));
  Game.Step(0.02);
  pages.OnSwipeBegin.Add(&pages, [&] { Events += "begin "; });
  Listen(pages.OnPageChange);
  pages.OnSwipeEnd.Add(&pages, [&](int page) { Events += "end" + std::to_string(page) + " "; });
  // Moves by 250 of a page's 400. The page changes before the end of the swipe is told.
  Drag({500, 300}, {250, 300});
  Touch(TouchPhase::Ended, {250, 300});
  for (int i = 0; i < 30; ++i) Game.Step(0.02);
  EXPECT_EQ(Take(), "begin 1 end1 ");
  // Cut to the last page, index 2. Without a swipe only the change of page is told.
  pages.GoToPage(9, false);
  EXPECT_EQ(Take(), "2 ");
  // The view is 400 wide around x = 400, so a page in view starts at 200.
  EXPECT_EQ(RectOf(*pages.GetObject().Find("Content")->Child(2)).WorldCorners()[0].x, 200);

  Drag({300, 300}, {350, 300});
  // The release no longer reaches the hidden widget. A swipe that has begun must still end exactly
  // once, or whoever waits for the end would wait forever.
  pages.GetObject().SetActive(false);
  Touch(TouchPhase::Ended, {350, 300});
  pages.GetObject().SetActive(true);
  for (int i = 0; i < 30; ++i) Game.Step(0.02);
  EXPECT_EQ(Take(), "begin end2 ") << "hidden under the finger";
}

// Keeps the first digit of a number in its content, so that the tests can tell which content a
// cell shows. The cast is unchecked and requires all contents to be sprites.
struct NotingCell : LoopingCell {
  std::string Shown;
  void ScrollCellContent(const Shared<Asset>& content) override {
    Shown = std::to_string(std::static_pointer_cast<Sprite>(content.Pointer())->PixelsPerUnit)[0];
  }
};
REGISTER_CLASS(NotingCell, "Test.NotingCell");

TEST_F(WidgetsTest, ALoopingRowShowsWhatFollowsWithFewCells) {
  Show(
      "<object name='L' size='300,100'><LoopingScroller CellTemplate='Cell'/>"
      "<object name='Cell' size='100,100'><NotingCell/></object></object>");
  LoopingScroller& row = Get<LoopingScroller>("L");
  for (int i = 1; i <= 4; ++i) {
    const Shared<Sprite> sprite = New<Sprite>();
    // Serves as a label: 2 is written as "2.000000", and the cell keeps the "2".
    sprite->PixelsPerUnit = float(i);
    row.Contents.push_back(sprite);
  }
  row.Refill();
  const auto seen = [&] {
    // 1.2 seconds, so that a movement has finished before the cells are read.
    for (int i = 0; i < 60; ++i) Game.Step(0.02);
    std::string text(3, ' ');
    for (const Ref<NotingCell>& cell : row.GetObject().GetComponentsInChildren<NotingCell>()) {
      const float x = cell->GetObject().Position().x;
      for (int i = 0; i < 3; ++i) {
        // The three visible places are centred at x = 300, 400 and 500. A place without a cell
        // within 1 pixel stays blank, so a row that stopped halfway fails the check.
        if (std::abs(x - 300 - float(i) * 100) < 1) text[std::size_t(i)] = cell->Shown[0];
      }
    }
    return text;
  };
  // The chosen content stands in the middle. Index 0 is content 1, and the fourth comes before it
  // because the row is a ring.
  EXPECT_EQ(seen(), "412");
  row.Next();
  EXPECT_EQ(seen(), "123");
  // From index 1 back by 3 is -2, which wraps among four contents to index 2.
  row.MoveBy(-3);
  EXPECT_EQ(seen(), "234");
  EXPECT_EQ(row.Index(), 2);

  Drag({400, 300}, {415, 300});
  // The row does not get the release of this drag. It must neither stay 15 pixels off its place
  // nor go on waiting for the finger.
  row.GetObject().SetActive(false);
  Touch(TouchPhase::Ended, {415, 300});
  row.GetObject().SetActive(true);
  row.Next();
  EXPECT_EQ(seen(), "341") << "it was hidden under the finger";
}

}  // namespace
}  // namespace engine

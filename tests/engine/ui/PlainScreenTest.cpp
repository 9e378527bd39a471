/*
 * Checks that a screen class without a template of its own still gets a usable object, built from
 * the fields and operations it lists. The two components declared here serve as input: they list
 * references, a nested record, a vector and a reference to their own type. The test loads the made
 * template, copies it onto the canvas and then presses its buttons.
 */
#include "engine/ui/PlainScreen.h"

#include <gtest/gtest.h>

#include "Screen.h"
#include "engine/content/Assets.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

namespace engine {
namespace {

struct ItemCell : Component {
  Ref<Image> Icon;
  Ref<Label> Count;
  Ref<ItemCell> Next;  // a circular reference, which must not cause an endless loop
  FIELDS(Icon, Count, Next)
};
REGISTER_CLASS(ItemCell, "Test.ItemCell");

struct DesignlessScreen : Component {
  struct Part {
    Ref<Label> Title;
    int Number = 3;
    FIELDS(Title, Number)
  };
  Ref<Button> m_ConfirmButton;
  Ref<Toggle> m_Sound;
  Ref<Slider> m_Volume;
  Ref<Graphic> m_Anything;
  Ref<Object> m_Panel;
  Part m_Part;
  std::vector<Ref<ItemCell>> m_Cells;
  int Tab = 0;
  // Adds 1 so that a call with 0 can be told from the initial value of Tab.
  void SwitchTab(int tab) { Tab = tab + 1; }
  void Close() { GetObject().Destroy(); }
  FIELDS(m_ConfirmButton, m_Sound, m_Volume, m_Anything, m_Panel, m_Part, m_Cells)
  OPERATIONS(&DesignlessScreen::SwitchTab, &DesignlessScreen::Close)
};
REGISTER_RECORD(DesignlessScreen::Part);
REGISTER_CLASS(DesignlessScreen, "Test.DesignlessScreen");

TEST(PlainScreenTest, AScreenWithoutATemplateHasAllThatItsClassLists) {
  Screen screen;
  const Ref<Object> made = Assets::Current().LoadTemplate("Prefab/Layer/DesignlessScreen");
  ASSERT_TRUE(made);
  // The lookup ignores case and gives the same object again rather than making a second one.
  EXPECT_EQ(made, Assets::Current().LoadTemplate("prefab/layer/designlessscreen"));
  const Ref<Object> shown = Object::Copy(made, screen.Root);
  screen.Game.Step(0.02);
  DesignlessScreen& layer = *shown->GetComponent<DesignlessScreen>();
  EXPECT_TRUE(layer.m_Sound && layer.m_Volume && layer.m_Anything && layer.m_Panel);
  EXPECT_TRUE(layer.m_Part.Title);
  ASSERT_GE(layer.m_Cells.size(), 3u);
  EXPECT_TRUE(layer.m_Cells[2]->Icon && layer.m_Cells[2]->Count);
  // Cells must not share their parts, or filling one would change another.
  EXPECT_FALSE(layer.m_Cells[2]->Icon == layer.m_Cells[1]->Icon);

  int confirmed = 0;
  layer.m_ConfirmButton->OnClick.Add(&layer, [&] { ++confirmed; });
  std::size_t buttons = 0;
  for (const Ref<Button>& button : shown->GetComponentsInChildren<Button>()) {
    // This button would destroy the screen while its buttons are still being pressed. The two that
    // remain are the confirm button and the one for SwitchTab.
    if (button->GetObject().Name() == "Close") continue;
    button->Click();
    ++buttons;
  }
  EXPECT_EQ(confirmed, 1);
  EXPECT_EQ(layer.Tab, 1);
  EXPECT_EQ(buttons, 2u);
  // A name without a matching class gives an empty reference.
  EXPECT_FALSE(Assets::Current().LoadTemplate("Prefab/NoSuchScreen"));
}

}  // namespace
}  // namespace engine

/*
 * Loads small XML files as templates and assets and checks the resulting objects, references and
 * log messages. Knob and Board are components whose listed fields and operations the XML names,
 * and Mind is an asset that can refer to others. Tests that need files write them to the temporary
 * folder and load them through Assets, while the others hand text straight to ReadObjects. The
 * messages gathered in Logged show which mistakes were reported, and an empty Logged shows that a
 * text was accepted as it stands.
 */
#include "engine/content/TemplateReader.h"

#include <gmock/gmock.h>

#include "ContentTest.h"
#include "engine/content/Assets.h"
#include "engine/content/DataAsset.h"
#include "engine/core/Scene.h"
#include "engine/reflect/Describe.h"

namespace engine {
namespace {

ENUM(Tint, uint8_t, Plain, Bright = 200);

// Both defaults are 1, so a value that the XML leaves out can be told from one that was set to
// zero.
struct Rate {
  int Id = 1;
  float Chance = 1;
  FIELDS(Id, Chance)
};

// An asset that refers to others, by path and within the same file.
class Mind : public Asset {
 public:
  // Counts the calls, so that a test can see that assets which refer to each other are each
  // finished only once.
  void OnLoaded() override { ++Loads; }
  int Speed = 1;
  Shared<Mind> Next;
  List<Shared<Mind>> Others;
  int Loads = 0;
  FIELDS(Speed, Next, Others)
};
class SlyMind : public Mind {
 public:
  int Tricks = 0;
  // BASE brings in the fields of Mind, without which a SlyMind element could not set Next, Speed
  // or Others.
  FIELDS(BASE(Mind), Tricks)
};

class Knob : public Component {
 public:
  BoundEvent<> OnClick;
  BoundEvent<bool> OnChange;
  Color Colour;
  FIELDS(OnClick, OnChange, Colour)
};

class Board : public Component {
 public:
  // Each operation appends a word and a space to Done, so one string shows which calls arrived at
  // this Board, in which order and with which argument.
  void Accept() { Done += "accept "; }
  void Switch(int tab) { Done += "tab" + std::to_string(tab) + " "; }
  void Say(const std::string& text) { Done += text + " "; }
  void Show(bool isOn) { Done += isOn ? "on " : "off "; }
  void Pick(Ref<Knob> knob) { Done += knob->GetObject().Name() + " "; }
  OPERATIONS(&Board::Accept, &Board::Switch, &Board::Say, &Board::Show, &Board::Pick)

  std::string m_Title;
  Tint m_Tint = Tint::Plain;
  uint8_t m_Count = 0;
  Vector3 m_Place;
  Color m_Colour;
  List<std::string> m_Texts;
  std::vector<int> m_Steps;
  List<Rate> m_Rates;
  Dict<int, Rate> m_ByLevel;
  Shared<Rate> m_Best;
  Rate m_Own;
  Shared<Mind> m_Mind;
  Ref<Object> m_Panel;
  // No XML here sets this member. The reader fills it with the Knob of the object that bears the
  // same name without the m_, here Panel/ConfirmButton.
  Ref<Knob> m_ConfirmButton;
  Ref<Knob> m_Other;
  // Filled from the children of the object named Tabs. Those without a Knob are passed over: with
  // Knobs on children 0 and 2, they become m_Tabs[0] and m_Tabs[1], and m_Tabs[2] stays empty.
  std::array<Ref<Knob>, 3> m_Tabs;
  Ref<Object> m_Cell;
  std::string Done;
  FIELDS(m_Title, m_Tint, m_Count, m_Place, m_Colour, m_Texts, m_Steps, m_Rates, m_ByLevel, m_Best,
         m_Own, m_Mind, m_Panel, m_ConfirmButton, m_Other, m_Tabs, m_Cell)
};
// Lists only its own operation. Those of Board must still be found through it, which the test of
// operations relies on.
class Billboard : public Board {
 public:
  void Glow() { Done += "glow "; }
  OPERATIONS(&Billboard::Glow)
};

REGISTER_RECORD(Rate);
REGISTER_CLASS(Mind, "Test.Mind");
REGISTER_CLASS(SlyMind, "Test.SlyMind");
REGISTER_CLASS(Knob, "Test.Knob");
REGISTER_CLASS(Board, "Test.Board");
REGISTER_CLASS(Billboard, "Test.Billboard");

// An asset that only exists if there is a display or sound.
class Tone : public Asset {};
// The variable exists for its initializer, which adds the importer before any test runs.
const bool isToneImported = AddImporter(
    {.Type = &typeid(Tone),
     .Endings = {".tone"},
     .Import = [](const std::string&, const std::string&) { return std::make_shared<Tone>(); },
     .NeedsDevice = true});

using TemplateTest = ContentTest;

TEST_F(TemplateTest, ReadsEveryKindOfMember) {
  // The files are written with capitals but asked for as data/quick and prefab/board, so names
  // must match regardless of case.
  Write("Prefab/Cell.xml", "<object><Knob/></object>");
  Write("Data/Quick.xml", "<Mind Speed='9'/>");
  Write("Prefab/Board.xml", R"(
<object name="Board" layer="UI" tag="Actor" position="1,2,3" rotation="0,90,0" scale="2,2,2">
  <Board Title="Panel/Title" m_Tint="bright" m_Count="255" m_Place="1,2.5,-3" m_Colour="#ff000080"
         m_Steps="3, 4" m_Mind="data/quick" m_Panel="#panel" m_Other="Panel/Second" m_Cell="Prefab/Cell">
    <m_Texts><item>One, two</item><item/></m_Texts>
    <m_Rates><item Id="3" Chance="0.5"/><item><Chance>0.25</Chance></item></m_Rates>
    <m_ByLevel><item key="7" Id="70"/><item key="2"/></m_ByLevel>
    <m_Best Id="4"/>
    <m_Own Chance="2"/>
  </Board>
  <object name="Panel" id="panel" active="false">
    <object name="ConfirmButton"><Knob/></object>
    <object name="Second"><Knob/></object>
    <object name="Tabs"><object><Knob/></object><object/><object><Knob/></object></object>
  </object>
</object>)");
  Ref<Object> original = Assets::Current().LoadTemplate("prefab/board");
  EXPECT_THAT(Logged, testing::IsEmpty());
  ASSERT_TRUE(original);
  EXPECT_EQ(original, Assets::Current().LoadTemplate("Prefab/Board"));

  // The checks are made on a copy, so references within the tree, such as m_Panel, must lead to
  // the copied objects and not to those of the template.
  Ref<Object> copy = Object::Copy(original);
  EXPECT_EQ(copy->Tag(), "Actor");
  EXPECT_EQ(copy->Child(0)->Layer(), copy->Layer());
  EXPECT_EQ(copy->Layer(), 5);
  EXPECT_EQ(copy->LocalPosition(), Vector3(1, 2, 3));
  // A turn of 90 degrees about the y axis takes forward to right, but only up to rounding.
  EXPECT_TRUE(ApproximatelyEqual(copy->Forward(), Vector3::Right));
  Board& board = *copy->GetComponent<Board>();
  EXPECT_EQ(board.m_Title, "Panel/Title");
  EXPECT_EQ(board.m_Tint, Tint::Bright);
  EXPECT_EQ(board.m_Count, 255);
  EXPECT_EQ(board.m_Place, Vector3(1, 2.5f, -3));
  // The fourth pair of digits is the opacity: 80 in hexadecimal is 128.
  EXPECT_EQ(board.m_Colour, Color::FromBytes(255, 0, 0, 128));
  EXPECT_EQ(board.m_Steps, (std::vector<int>{3, 4}));
  // A comma separates numbers in m_Steps but is plain text within an item, and an item without
  // content is an empty string.
  EXPECT_EQ(board.m_Texts[0] + "|" + board.m_Texts[1], "One, two|");
  EXPECT_EQ(board.m_Rates[0].Id, 3);
  EXPECT_EQ(board.m_Rates[1].Id, 1);
  EXPECT_EQ(board.m_Rates[1].Chance, 0.25f);
  // Key 7 stands before key 2 in the file, and the map keeps that order.
  EXPECT_EQ(board.m_ByLevel.begin()->first, 7);
  EXPECT_EQ(board.m_ByLevel[7].Id, 70);
  EXPECT_EQ(board.m_Best->Id, 4);
  EXPECT_EQ(board.m_Own.Chance, 2);
  EXPECT_EQ(board.m_Mind->Speed, 9);
  EXPECT_EQ(board.m_Panel, copy->Child(0));
  EXPECT_EQ(&board.m_ConfirmButton->GetObject(), copy->Find("Panel/ConfirmButton").Get());
  EXPECT_EQ(&board.m_Other->GetObject(), copy->Find("Panel/Second").Get());
  EXPECT_EQ(&board.m_Tabs[1]->GetObject(), copy->Find("Panel/Tabs")->Child(2).Get());
  EXPECT_FALSE(board.m_Tabs[2]);
  // Prefab/Cell lies outside the copied tree, so the copy still refers to the template itself.
  EXPECT_EQ(board.m_Cell, Assets::Current().LoadTemplate("Prefab/Cell"));
}

TEST_F(TemplateTest, ATemplateChangesTheOneItIsMadeFrom) {
  Write("Window.xml", R"(
<object name="Window" layer="UI"><Board m_Title="old" m_Count="1"/>
  <object name="Close"><Knob Colour="red"/></object>
</object>)");
  // An element changes the inherited child of the same name, but each inherited child only once.
  // The first Close therefore sets the tag of the existing one, and the second adds a new object
  // without a Knob. ConfirmButton matches no inherited child and becomes the third.
  Write("Popup.xml", R"(
<object name="Popup" from="Window"><Board m_Title="new"/>
  <object name="Close" tag="changed"/>
  <object name="Close" tag="added"/>
  <object name="ConfirmButton" from="Window" active="false"/>
</object>)");
  Ref<Object> popup = Assets::Current().LoadTemplate("Popup");
  EXPECT_THAT(Logged, testing::IsEmpty());
  EXPECT_EQ(popup->Name(), "Popup");
  EXPECT_EQ(popup->Components().size(), 1u);
  EXPECT_EQ(popup->GetComponent<Board>()->m_Title, "new");
  EXPECT_EQ(popup->GetComponent<Board>()->m_Count, 1);
  ASSERT_EQ(popup->ChildCount(), 3u);
  EXPECT_EQ(popup->Child(0)->Tag(), "changed");
  EXPECT_EQ(popup->Child(0)->GetComponent<Knob>()->Colour, Color::Red);
  EXPECT_EQ(popup->Child(1)->Components().size(), 0u);
  EXPECT_FALSE(popup->Child(2)->IsActive());
  // Popup works on its own copy, so the template it is made from keeps its title.
  EXPECT_EQ(Assets::Current().LoadTemplate("Window")->GetComponent<Board>()->m_Title, "old");
}

TEST_F(TemplateTest, TheLayerIsTheParentsUnlessOneIsGiven) {
  Write("Part.xml",
        R"(<object name="Part"><object/><object layer="7"><object/></object></object>)");
  Write("Screen.xml", R"(
<object name="Screen" layer="UI"><object/><object from="Part"/><object from="Part" layer="9"/></object>)");
  std::vector<int> layers;
  const std::function<void(Object&)> visit = [&](Object& object) {
    layers.push_back(object.Layer());
    for (Object* child : object.Children()) visit(*child);
  };
  visit(*Assets::Current().LoadTemplate("Screen"));
  // Parents come before their children. The first Part gives 5, 5, 7, 7, since its inner layer 7
  // holds against the inherited 5. The second gives 9 four times: a layer set next to "from"
  // covers the whole inserted tree, even the part that had 7.
  EXPECT_THAT(layers, testing::ElementsAre(5, 5, 5, 5, 7, 7, 9, 9, 9, 9));
}

TEST_F(TemplateTest, WidgetsCallOperationsByName) {
  // A bare name is looked up from the Knob's object upwards, so Accept reaches the Billboard on
  // "a". A path or an id before the dot picks another receiver. The text in brackets is a single
  // argument, so Say(a, b) passes "a, b", and the dot in Pick(.) stands for the Knob's own object.
  const auto roots = ReadObjects("bound", R"(
<scene>
  <object name="a"><Billboard/>
    <object name="knob"><Knob OnChange="Show">
      <OnClick>
        <item>Accept</item><item>Switch(2)</item><item>Say(a, b)</item><item>Show(true)</item>
        <item>Pick(.)</item><item>#other.Say(other)</item><item>Lower.Say()</item><item>Glow</item>
      </OnClick></Knob></object>
    <object name="Lower"><Board/></object>
  </object>
  <object name="b"><Board id="other"/></object>
</scene>)");
  EXPECT_THAT(Logged, testing::IsEmpty());
  ASSERT_EQ(roots.size(), 2u);
  Knob& knob = *roots[0]->Child(0)->GetComponent<Knob>();
  knob.OnClick();
  // Show is bound without an argument, so it receives the event's own value and adds "off ".
  knob.OnChange(false);
  EXPECT_EQ(roots[0]->GetComponent<Board>()->Done, "accept tab2 a, b on knob glow off ");
  // Lower.Say() passes an empty text, which leaves only the space that Say appends.
  EXPECT_EQ(roots[0]->Child(1)->GetComponent<Board>()->Done, " ");
  EXPECT_EQ(roots[1]->GetComponent<Board>()->Done, "other ");
  for (const Ref<Object>& root : roots) root->DestroyNow();
}

TEST_F(TemplateTest, MistakesAreLoggedWithTheirLineAndAffectNothingElse) {
  struct Case {
    std::string Element;
    std::string Told;
  };
  // In the cases with both a Board and a Knob, the operation is found on the same object, so the
  // only mistake left is its argument.
  const Case cases[] = {
      {"<Bord/>", "there is no component Bord"},
      {"<Rate/>", "there is no component Rate"},
      {"<Board m_Tilte='x'/>", "Board has no member \"m_Tilte\""},
      {"<Board m_Count='256'/>", "\"256\" is not a whole number that fits"},
      {"<Board m_Tint='dark'/>", "\"dark\" is not Tint"},
      {"<Board m_Place='1,2'/>", "\"1,2\" is not the right count of numbers"},
      {"<Board m_Own='1'/>", "a record or map needs an element, not the text \"1\""},
      {"<Board m_Mind='Data/None'/>", "there is no Mind Data/None"},
      {"<Board m_Panel='Nowhere'/>", "there is no element or template \"Nowhere\""},
      {"<Board m_Other='.'/>", "\".\" is not Knob"},
      {"<Board m_Other='#lost'/>", "there is no id \"#lost\""},
      {"<Knob OnClick='Open'/>", "nothing offers the operation \"Open\""},
      {"<Board/><Knob OnClick='Accept(1)'/>", "\"Accept\" takes no argument"},
      {"<Board/><Knob OnClick='Switch'/>", "\"Switch\" needs an argument"},
      {"<Board/><Knob OnClick='Switch(x)'/>", "\"x\" is not a whole number that fits"},
      {"<object layer='99'/>", "an object cannot have layer=\"99\""},
  };
  for (const Case& wrong : cases) {
    Logged.clear();
    const auto roots = ReadObjects("it", "<object name='root'>\n\n" + wrong.Element +
                                             "<object><Board m_Title='read'/></object></object>");
    ASSERT_EQ(roots.size(), 1u);
    EXPECT_THAT(Logged, testing::ElementsAre("it:3: " + wrong.Told));
    // Takes the last child, because the case with layer 99 puts an object of its own before it.
    EXPECT_EQ(roots[0]->Children().back()->GetComponent<Board>()->m_Title, "read");
    roots[0]->DestroyNow();
  }
}

TEST_F(TemplateTest, ATemplateCannotBeMadeOfItself) {
  // Here the circle runs through a child, so A still loads and only the inner reference is
  // reported. C and D below form theirs with the "from" of their outermost elements.
  Write("A.xml", "<object name='A'><object from='B'/></object>");
  Write("B.xml", "<object name='B'><object from='A'/></object>");
  EXPECT_TRUE(Assets::Current().LoadTemplate("A"));
  Write("C.xml", "<object from='D'/>");
  Write("D.xml", "<object from='C'/>");
  // Lets Assets find the files that were written after its first load.
  Assets::Current().Refresh();
  EXPECT_TRUE(Assets::Current().LoadTemplate("C"));
  EXPECT_THAT(Logged, testing::ElementsAre("B.xml:1: the template A is made of itself",
                                           "D.xml:1: the template C is broken"));
}

TEST_F(TemplateTest, AFileThatIsNoTemplateIsNone) {
  EXPECT_TRUE(ReadObjects("a", "<object>\n<Knob></object>").empty());
  EXPECT_TRUE(ReadObjects("b", "<Mind/>").empty());
  EXPECT_TRUE(ReadObjects("c", "").empty());
  std::string deep;
  for (int i = 0; i < 10000; ++i) deep += "<object>";
  for (int i = 0; i < 10000; ++i) deep += "</object>";
  // The test does not demand a result for 10000 nested objects, only that the call returns;
  // whatever it yields is destroyed.
  for (const Ref<Object>& root : ReadObjects("d", deep)) root->DestroyNow();
  // One message for each of the four texts.
  EXPECT_EQ(Logged.size(), 4u);
}

TEST_F(TemplateTest, MissingAssetsAreNoneAndLoggedOnce) {
  int calls = 0;
  const auto request = Assets::Current().LoadLater<Mind>("Nowhere", [&](const Shared<Mind>& mind) {
    EXPECT_EQ(mind, nullptr);
    ++calls;
  });
  // Even a failed request is not finished within the call. The callback gets its null during a
  // later Step, and the second Step shows that it is not called again.
  EXPECT_FALSE(request->IsDone());
  m_Application.Step(0.02);
  m_Application.Step(0.02);
  EXPECT_TRUE(request->IsDone());
  EXPECT_EQ(calls, 1);
  EXPECT_FALSE(Assets::Current().LoadTemplate("Nowhere"));
  EXPECT_FALSE(Assets::Current().LoadTemplate("Nowhere"));
  EXPECT_THAT(Logged,
              testing::ElementsAre("there is no Mind Nowhere", "there is no template Nowhere"));
  Write("nowhere.xml", "<Mind/>");
  // A missing name is remembered, which is why the second LoadTemplate logs nothing. Refresh has
  // to drop that memory for the new file to be found.
  Assets::Current().Refresh();
  EXPECT_TRUE(Assets::Current().Load<Mind>("Nowhere"));
}

TEST_F(TemplateTest, WithoutADeviceItsAssetsAreNoneAndNothingIsLogged) {
  // The file exists and has an importer, but that importer needs a device, which the test
  // application lacks. Unlike other missing assets, even an unknown name then stays unlogged.
  Write("Beep.tone", "");
  EXPECT_EQ(Assets::Current().Load<Tone>("Beep"), nullptr);
  EXPECT_EQ(Assets::Current().Load<Tone>("Nowhere"), nullptr);
  EXPECT_THAT(Logged, testing::IsEmpty());
}

TEST_F(TemplateTest, ACopiedAssetIsItsOwn) {
  Write("Other.xml", "<Mind/>");
  Write("Mind.xml", "<Mind Speed='5' Next='Other'><Others><item Speed='7'/></Others></Mind>");
  const Shared<Mind> original = Assets::Current().Load<Mind>("Mind");
  const Shared<Mind> copy = CopyAsset(original);
  EXPECT_EQ(copy->Name(), "Mind");
  EXPECT_EQ(copy->Speed, 5);
  // Next names another file and stays shared, whereas the list is part of this asset and is
  // copied.
  EXPECT_EQ(copy->Next, original->Next);
  EXPECT_NE(copy->Others, original->Others);
  // If both assets held the same list, this would empty the original as well.
  copy->Others.Clear();
  EXPECT_EQ(original->Others.Count(), 1);
}

TEST_F(TemplateTest, AssetsMayHoldEachOther) {
  Write("Ai/First.xml", "<Mind Next='Ai/Second' Speed='2'/>");
  // "idle" refers to "#hunt" before that element appears, so ids can only be resolved once the
  // whole file is read.
  Write("Ai/Second.xml", R"(
<SlyMind Next="Ai/First" Tricks="5">
  <Others><Mind id="idle" Speed="3" Next="#hunt"/><SlyMind id="hunt" Next="#idle"/></Others>
</SlyMind>)");
  const Shared<Mind> first = Assets::Current().Load<Mind>("AI/first");
  EXPECT_THAT(Logged, testing::IsEmpty());
  const auto second = first->Next.As<SlyMind>();
  EXPECT_EQ(second->Tricks, 5);
  EXPECT_EQ(second->Next, first);
  EXPECT_EQ(second->Others[0]->Next, second->Others[1]);
  EXPECT_EQ(second->Others[1]->Next, second->Others[0]);
  // One call for each of the three, although First and Second need each other while they load.
  EXPECT_EQ(first->Loads + second->Loads + second->Others[1]->Loads, 3);
  EXPECT_EQ(Assets::Current().Load<SlyMind>("Ai/First"), nullptr);
  // Only Ai/Second counts. The SlyMind with the id "hunt" lies within that file and is no asset of
  // its own in the folder.
  EXPECT_EQ(Assets::Current().LoadAll<SlyMind>("ai").size(), 1u);
}

}  // namespace
}  // namespace engine

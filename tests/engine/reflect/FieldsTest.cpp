/*
 * Checks how the macros in the classes below become tables that other code can use by name. FIELDS
 * yields a table whose entries reach a member through an untyped pointer to its object, and
 * OPERATIONS yields one whose entries call a method. Registration lets Class find the type that
 * owns the tables. The first tests use one record that covers many kinds of members, and the last
 * one walks from registered classes through their fields to the records they hold.
 */
#include "engine/reflect/Fields.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"

namespace engine {
namespace {

// Not declared with ENUM, because it is only a mark: AS attaches its number to a field, where it
// is read back as an int.
enum class Form { Plain, Byte };
ENUM(Mood, int8_t, Calm, Merry = 4, Wild, Lost = -1);

struct Base {
  int16_t Id = 7;
  FIELDS(Id)
};

struct Inner {
  std::string Text;
  FIELDS(Text)
};

struct Everything : Base {
  Mood Feeling = Mood::Calm;
  int Charge = 0;
  Shared<Inner> Part;
  List<bool> Flags;
  Dict<int, std::string> Names;
  std::vector<Inner> Parts;
  Vector3 Place;
  std::function<void()> Own;
  FIELDS(Feeling, BASE(Base), AS("charge", AS(Form::Byte, Charge)), Part, Flags, Names, Parts,
         Place, Own)
};

class Panel : public Component {
 public:
  void Open() { Done += "open "; }
  void SwitchTab(int tab) { Done += "tab" + std::to_string(tab) + " "; }
  OPERATIONS(&Panel::Open, &Panel::SwitchTab)
  std::string Done;
};

REGISTER_RECORD(Base);
REGISTER_RECORD(Inner);
REGISTER_RECORD(Everything);
REGISTER_CLASS(Panel, "Test.Ui.Panel");

TEST(FieldsTest, TheTableFollowsTheList) {
  const FieldTable& table = Class::Of<Everything>()->Fields();
  std::string names;
  for (const Field& field : table.Fields) names += std::string(field.Key) + " ";
  // The fields of Base stand where BASE stands in the list, so Id comes second and not first.
  // Charge appears under the key that AS gives it.
  EXPECT_EQ(names, "Feeling Id charge Part Flags Names Parts Place Own ");
  // Find accepts the name of the member as well as its key "charge", which is used below.
  EXPECT_EQ(table.Find("Charge")->Form, int(Form::Byte));

  Everything everything;
  *static_cast<int*>(table.Find("charge")->In(&everything)) = 3;
  EXPECT_EQ(everything.Charge, 3);
  EXPECT_EQ(*static_cast<int16_t*>(table.Find("Id")->In(&everything)), 7);
}

TEST(FieldsTest, ContainersAreReachedThroughTheirType) {
  const FieldTable& table = Class::Of<Everything>()->Fields();
  Everything everything;
  const Field& part = *table.Find("Part");
  // A Shared is handled like a container with at most one element: it is none while null, Make
  // fills it, and index 0 is the object it points to.
  EXPECT_TRUE(part.Type->IsNone(&everything.Part));
  part.Type->Make(&everything.Part);
  static_cast<Inner*>(part.Type->At(&everything.Part, 0))->Text = "made";
  EXPECT_EQ(everything.Part->Text, "made");

  const Field& flags = *table.Find("Flags");
  flags.Type->Make(&everything.Flags);
  *static_cast<bool*>(flags.Type->Append(&everything.Flags)) = true;
  EXPECT_TRUE(everything.Flags[0]);

  const Field& names = *table.Find("Names");
  names.Type->Make(&everything.Names);
  for (int key : {9, 3}) {
    *static_cast<std::string*>(names.Type->Insert(&everything.Names, &key)) = "n";
  }
  // The keys went in as 9, 3 and the first is still 9, so a Dict keeps the order of insertion and
  // does not sort.
  EXPECT_EQ(*static_cast<const int*>(names.Type->KeyAt(&everything.Names, 0)), 9);
}

TEST(FieldsTest, EnumerationsReadNamesAndNumbers) {
  // Letter case is ignored unless the second argument is false.
  EXPECT_EQ(ParseEnum<Mood>("wild"), Mood::Wild);
  EXPECT_EQ(ParseEnum<Mood>("wild", false), std::nullopt);
  EXPECT_EQ(ParseEnum<Mood>("-1"), Mood::Lost);
  EXPECT_EQ(ParseEnum<Mood>("sad"), std::nullopt);
  // Wild follows Merry = 4 and is 5. No name has the number 9, so the number itself is written.
  EXPECT_EQ(EnumText(Mood::Wild) + EnumText(Mood(9)), "Wild9");
}

TEST(ClassTest, FindsByNameAndBase) {
  const Class* panel = Class::Find("Test.Ui.Panel");
  ASSERT_NE(panel, nullptr);
  // The last part of the full name is enough to find a class.
  EXPECT_EQ(Class::Find("Panel"), panel);
  EXPECT_TRUE(panel->IsA<Entity>());
  EXPECT_FALSE(panel->IsA<Asset>());
  // A class that does not derive from the requested type gives null instead of an object of the
  // wrong type.
  EXPECT_EQ(panel->Create<Asset>(), nullptr);
}

TEST(ClassTest, CallsOperationsByName) {
  Panel panel;
  const OperationTable& operations = Class::Of<Panel>()->Operations();
  const int tab = 2;
  // The argument is passed as an untyped pointer, so it must point to exactly the type of the
  // parameter, here an int.
  operations.Find("SwitchTab")->Call(panel, &tab);
  operations.Find("Open")->Call(panel, nullptr);
  EXPECT_EQ(operations.Find("Close"), nullptr);
  EXPECT_EQ(panel.Done, "tab2 open ");
}

// Lists its members but has no REGISTER_RECORD, which is what the death test needs. Registering it
// would make that test fail.
struct Forgotten {
  int Value = 0;
  FIELDS(Value)
};
struct Forgetful {
  std::vector<Shared<Forgotten>> Parts;
  FIELDS(Parts)
};
REGISTER_RECORD(Forgetful);

TEST(ClassDeathTest, RefusesAMemberWhoseRecordIsNotRegistered) {
  // This style runs the test program anew for the child process instead of continuing in a plain
  // fork, which matters if other threads are running.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  EXPECT_DEATH(Class::Of<Forgetful>()->Fields(), "Forgotten lists members but is not registered");
}

// Tables of members are only created when they are used. This test finds invalid members earlier.
TEST(ClassTest, EveryRecordThatANamedClassHoldsHasItsTable) {
  // Records can refer to each other in a circle. Without this set the loop would not end.
  std::set<const Class*> seen;
  std::vector<const Class*> open = Class::Below(typeid(Tracked));
  while (!open.empty()) {
    const Class* next = open.back();
    open.pop_back();
    if (!seen.insert(next).second) continue;
    for (const Field& field : next->Fields().Fields) {
      // Containers are unwrapped down to what they finally hold: for a vector of Shared records,
      // the loop takes two steps and ends at the record.
      const ValueType* type = field.Type;
      while (type->Element != nullptr) type = &type->Element();
      if (type->Kind != ValueKind::Record) continue;
      ASSERT_NE(type->GetClass(), nullptr) << next->FullName() << "." << field.Name;
      open.push_back(type->GetClass());
    }
  }
}

}  // namespace
}  // namespace engine

/*
 * Checks what Object::Copy takes over from a tree of objects, where its references lead and when
 * hooks run. Screen lists some of its fields for copying and records its hooks in Order(), and
 * Entry adds references nested in shared records. The tests build an original, copy it and compare
 * both.
 */
#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"
#include "engine/reflect/Describe.h"

namespace engine {
namespace {

struct Entry {
  int Value = 0;
  Ref<Object> Target;
  Shared<Entry> Next;
  FIELDS(Value, Target, Next)
};

class Screen : public Component {
 public:
  void OnCreate() override { Order().push_back("create " + GetObject().Name()); }
  void OnEnable() override { Order().push_back("enable " + GetObject().Name()); }
  void Accept(Ref<Object> who) { Accepted = who; }
  // The list must start empty for each test, as the test of hooks counts on four entries without
  // clearing it first.
  static std::vector<std::string>& Order() { return Local<std::vector<std::string>>(); }

  List<Shared<Entry>> Entries;
  Dict<std::string, Entry> ByName;
  std::vector<Ref<Screen>> Others;
  Ref<Object> Outside;
  BoundEvent<> OnClick;
  Ref<Object> Accepted;
  // Missing from FIELDS, so a copy keeps the default 0 and not the 9 of the original.
  int Unlisted = 0;
  FIELDS(Entries, ByName, Others, Outside, OnClick)
  OPERATIONS(&Screen::Accept)
};

// Has no REGISTER_CLASS on purpose, so that a copy has to leave it out.
class Unregistered : public Component {};

REGISTER_RECORD(Entry);
REGISTER_CLASS(Screen, "Test.Copy.Screen");

class CopyTest : public testing::Test {
 protected:
  Application m_Application;
  // Declared after the application, so it ends before the application is destroyed.
  Application::Scope m_Scope{m_Application};
};

TEST_F(CopyTest, ReferencesWithinTheTreePointIntoTheCopy) {
  Ref<Object> root = Object::CreateTemplate("root");
  Ref<Object> child = Object::CreateTemplate("child", root);
  Ref<Object> outside = Object::Create("outside");
  Ref<Screen> screen = root->AddComponent<Screen>();
  Ref<Screen> other = child->AddComponent<Screen>();
  const auto shared = Shared<Entry>::New();
  shared->Value = 3;
  shared->Target = child;
  shared->Next = shared;
  // The same entry stands twice in the list and also refers to itself. The copy must have one new
  // entry in all three places, not three separate ones.
  screen->Entries = {shared, nullptr, shared};
  screen->ByName = {{"a", {5, root, nullptr}}};
  screen->Others = {other, nullptr};
  screen->Outside = outside;
  screen->Unlisted = 9;
  // The binding holds a receiver and an argument, both within the tree, so the copy needs its own
  // of each.
  screen->OnClick.Bindings = {{other, Class::Of<Screen>()->Operations().Find("Accept"),
                               std::make_shared<Ref<Object>>(child)}};

  // Copied before the circle is cut, since the copied entry could not refer to itself otherwise.
  // "outside" is both the new parent and a reference that must stay unchanged.
  Ref<Object> copy = Object::Copy(root, outside);
  shared->Next = nullptr;  // breaks the circular reference, which would leak
  Ref<Object> copiedChild = copy->Child(0);
  Ref<Screen> made = copy->GetComponent<Screen>();
  EXPECT_NE(made, screen);
  EXPECT_EQ(copy->Parent(), outside);
  const Shared<Entry> entry = made->Entries[0];
  EXPECT_NE(entry, shared);
  EXPECT_EQ(entry->Value, 3);
  EXPECT_EQ(entry->Target, copiedChild);
  EXPECT_EQ(entry->Next, entry);
  EXPECT_EQ(made->Entries[1], nullptr);
  EXPECT_EQ(made->Entries[2], entry);
  EXPECT_EQ(made->ByName["a"].Target, copy);
  EXPECT_EQ(made->Others[0], copiedChild->GetComponent<Screen>());
  EXPECT_EQ(made->Others[1], nullptr);
  EXPECT_EQ(made->Outside, outside);
  EXPECT_EQ(made->Unlisted, 0);
  made->OnClick();
  EXPECT_EQ(made->Others[0]->Accepted, copiedChild);
  EXPECT_FALSE(other->Accepted);
  // The copied entry forms a circle of its own, which is cut once the checks are done.
  entry->Next = nullptr;
}

TEST_F(CopyTest, ACopyHasRunItsHooksOnReturn) {
  Ref<Object> root = Object::CreateTemplate("root");
  root->AddComponent<Screen>();
  Object::CreateTemplate("child", root)->AddComponent<Screen>();
  Ref<Object> copy = Object::Copy(root, {1, 2, 3}, Quaternion::Identity);
  // The whole tree is created before any of it is enabled, parents first. The originals are
  // templates and add no entries.
  EXPECT_EQ(Screen::Order(), (std::vector<std::string>{"create root", "create child", "enable root",
                                                       "enable child"}));
  EXPECT_EQ(copy->GetScene(), &Scenes::Current().Active());
  EXPECT_EQ(copy->Position(), Vector3(1, 2, 3));

  Screen::Order().clear();
  Ref<Object> quiet = Object::CopyInactive(copy);
  EXPECT_TRUE(Screen::Order().empty());
  quiet->SetActive(true);
  // Activation makes up for the hooks that were held back: create and enable for each of two
  // objects.
  EXPECT_EQ(Screen::Order().size(), 4u);
}

TEST_F(CopyTest, KeepsTheWorldPlacementWhenAsked) {
  Ref<Object> holder = Object::Create("holder");
  holder->SetLocalPosition({0, 5, 0});
  Ref<Object> original = Object::Create("original");
  original->SetLocalPosition({1, 0, 0});
  EXPECT_EQ(Object::Copy(original, holder)->Position(), Vector3(1, 5, 0));
  // Under a parent at height 5, the copy needs the local position (1, -5, 0) to stay at (1, 0, 0).
  // Without the flag it keeps the local (1, 0, 0) and ends up at height 5.
  EXPECT_EQ(Object::Copy(original, holder, true)->Position(), Vector3(1, 0, 0));
}

TEST_F(CopyTest, LeavesOutWhatIsDestroyedOrNotRegistered) {
  Ref<Object> root = Object::Create("root");
  root->AddComponent<Unregistered>();
  root->AddComponent<Screen>()->Destroy();
  Object::Create("gone", root)->Destroy();
  // No Step follows the Destroy() calls, so Copy itself has to pass over the destroyed component
  // and child.
  Ref<Object> copy = Object::Copy(root);
  EXPECT_TRUE(copy->Components().empty());
  EXPECT_EQ(copy->ChildCount(), 0u);
}

}  // namespace
}  // namespace engine

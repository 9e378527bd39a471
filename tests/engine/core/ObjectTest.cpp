/*
 * Takes objects and their components through creation, switching, frames and destruction, and
 * compares the hooks that ran with an expected list. Witness components append "name.hook" to a
 * list kept for the current application, and Take empties it, so an expectation covers only what
 * happened since the last Take. Other cases check references to ended objects, the object tree,
 * transforms and lookups. The fixture opens an application's scope first, because objects and the
 * list belong to the current application.
 */
#include "engine/core/Object.h"

#include <gtest/gtest.h>

#include <ctime>
#include <functional>

#include "engine/core/Application.h"
#include "engine/core/Scene.h"
#include "engine/reflect/OrderedMap.h"

namespace engine {
namespace {

using Names = std::vector<std::string>;

// Records which hooks were called, and runs the test's code inside one of them.
class Witness : public Component {
 public:
  void OnCreate() override { Saw("create"); }
  void OnEnable() override { Saw("enable"); }
  void OnStart() override { Saw("start"); }
  void OnFixedStep() override { Saw("fixed"); }
  void OnUpdate() override { Saw("update"); }
  void OnLateUpdate() override { Saw("late"); }
  void OnDisable() override { Saw("disable"); }
  void OnDestroy() override { Saw("destroy"); }

  static Names& Seen() { return Local<Names>(); }
  // Runs after the hook has been recorded, so a hook that throws or ends its own object still
  // appears in the list.
  std::function<void(const std::string&)> OnHook;

 private:
  void Saw(const std::string& hook) {
    Seen().push_back(GetObject().Name() + "." + hook);
    if (OnHook) OnHook(hook);
  }
};

Names Take() {
  return std::exchange(Witness::Seen(), {});
}

class ObjectTest : public testing::Test {
 protected:
  Ref<Witness> Add(const char* name, Ref<Object> parent = nullptr) {
    return Object::Create(name, parent)->AddComponent<Witness>();
  }

  Application m_Application;
  // Declared after the application, so the scope closes before the application ends.
  Application::Scope m_Scope{m_Application};
};

TEST_F(ObjectTest, HooksComeInOrder) {
  Ref<Witness> a = Add("a");
  EXPECT_EQ(Take(), (Names{"a.create", "a.enable"}));
  m_Application.Step(0.02);
  EXPECT_EQ(Take(), (Names{"a.start", "a.update", "a.late"}));
  m_Application.Step(0.02);
  EXPECT_EQ(Take(), (Names{"a.fixed", "a.update", "a.late"}));
  a->GetObject().SetActive(false);
  m_Application.Step(0.02);
  EXPECT_EQ(Take(), (Names{"a.disable"}));
  a->GetObject().SetActive(true);
  // A fixed step is 0.02 s long. This frame of 0.01 s has none, and the next one completes it,
  // which is why a.fixed shows up there.
  m_Application.Step(0.01);
  EXPECT_EQ(Take(), (Names{"a.enable", "a.update", "a.late"}));
  a->GetObject().Destroy();
  // Destroy only marks the object: it lives through the next frame's hooks and gets disable and
  // destroy at the end of them.
  EXPECT_TRUE(a);
  m_Application.Step(0.01);
  EXPECT_EQ(Take(), (Names{"a.fixed", "a.update", "a.late", "a.disable", "a.destroy"}));
  EXPECT_FALSE(a);
}

TEST_F(ObjectTest, UpdatesKeepTheOrderOfCreation) {
  Ref<Witness> a = Add("a");
  Add("b");
  Add("c");
  m_Application.Step(0);
  a->SetEnabled(false);
  m_Application.Step(0);
  Take();
  // The component returns to its old place ahead of b and c instead of joining at the end.
  a->SetEnabled(true);
  m_Application.Step(0);
  EXPECT_EQ(Take(),
            (Names{"a.enable", "a.update", "b.update", "c.update", "a.late", "b.late", "c.late"}));
}

TEST_F(ObjectTest, ATreeIsCreatedBeforeItIsEnabled) {
  Ref<Object> root = Object::Create("root");
  root->SetActive(false);
  Ref<Witness> parent = Add("parent", root);
  Add("child", &parent->GetObject());
  // Under an inactive root even OnCreate is held back. Activation then runs every create before
  // the first enable, so an OnEnable can rely on the whole tree having been created.
  EXPECT_EQ(Take(), Names());
  root->SetActive(true);
  EXPECT_EQ(Take(), (Names{"parent.create", "child.create", "parent.enable", "child.enable"}));
}

TEST_F(ObjectTest, AHookMayEndItsOwnObjectAndItsNeighbour) {
  Ref<Witness> a = Add("a"), b = Add("b"), c = Add("c");
  // The frame has already updated a, is inside b and has yet to reach c. The line for c runs after
  // b has ended, in a function that b's component owns, so that memory must last until the hook
  // returns.
  b->OnHook = [&](const std::string& hook) {
    if (hook != "update") return;
    a->GetObject().DestroyNow();
    b->GetObject().DestroyNow();
    c->GetObject().DestroyNow();
  };
  m_Application.Step(0);
  EXPECT_FALSE(a || b || c);
  EXPECT_EQ(Take().back(), "c.destroy");
  m_Application.Step(0);
  EXPECT_EQ(Take(), Names());
}

TEST_F(ObjectTest, AHookMayEndWhatIsAboveItsObject) {
  for (const std::string wanted : {"create", "enable", "disable", "destroy"}) {
    Ref<Object> root = Object::Create("root");
    root->SetActive(false);
    Ref<Witness> child = Add("child", root);
    Ref<Witness> late;
    // A plain pointer is captured because child itself reads as none once the component has ended.
    child->OnHook = [&, address = child.Get()](const std::string& hook) {
      if (hook != wanted) return;
      root->DestroyNow();
      late = address;  // the memory still exists, but the component does not
    };
    root->SetActive(true);
    // SetActive sets off "create" and "enable"; in the other two rounds the child is still there
    // and this call sets off its hook.
    if (child) child->GetObject().DestroyNow();
    Add("takes the slot");
    EXPECT_FALSE(root || child || late) << wanted;
  }
}

TEST_F(ObjectTest, EndedWhileItIsSwitchedOffEverythingIsStillDisabled) {
  Ref<Witness> first = Add("a");
  Add("b", &first->GetObject());
  Take();
  // The object is ended while b is still waiting for its OnDisable. Both must be disabled before
  // either is destroyed, and a is not disabled twice.
  first->OnHook = [&](const std::string& hook) {
    if (hook == "disable") first->GetObject().DestroyNow();
  };
  first->GetObject().SetActive(false);
  EXPECT_EQ(Take(), (Names{"a.disable", "b.disable", "a.destroy", "b.destroy"}));
}

TEST_F(ObjectTest, AFailingHookStopsNothingElse) {
  Ref<Witness> a = Add("a");
  Add("b");
  // Using an empty reference throws, so each hook of a fails after it was recorded; b and the
  // later phases must go on.
  a->OnHook = [](const std::string&) { Ref<Object>()->SetActive(true); };
  Take();
  m_Application.Step(0);
  EXPECT_EQ(Take(), (Names{"a.start", "b.start", "a.update", "b.update", "a.late", "b.late"}));
}

TEST_F(ObjectTest, ReferencesReadAsNoneOnceTheObjectIsGone) {
  Ref<Object> object = Object::Create("object");
  const Ref<Object> copy = object;
  object->DestroyNow();
  Ref<Object> next = Object::Create("takes the slot");
  EXPECT_FALSE(copy);
  EXPECT_EQ(copy, nullptr);
  EXPECT_NE(copy, next);
  EXPECT_THROW(copy->Name(), NoneError);
}

TEST_F(ObjectTest, MapsTellTheirKeysApartWhenTheObjectsAreGone) {
  OrderedMap<Ref<Object>, int> numbers;
  std::vector<Ref<Object>> objects;
  for (int i = 0; i < 1000; ++i) {
    objects.push_back(Object::Create("object"));
    numbers.Set(objects.back(), i);
    // At 0, 40, 80 and so on up to 960, all objects made so far are ended, so new keys may take
    // the slots of dead ones. Dead keys all read as none, yet each must still find its own number.
    if (i % 40 > 0) continue;
    for (const Ref<Object>& object : objects) {
      if (object) object->DestroyNow();
    }
  }
  for (int i = 0; i < 1000; i += 2) EXPECT_TRUE(numbers.Remove(objects[i]));
  for (int i = 1; i < 1000; i += 2) EXPECT_EQ(numbers.At(objects[i]), i);
}

TEST_F(ObjectTest, ChildrenFollowTheirParents) {
  Ref<Object> parent = Object::Create("parent"), child = Object::Create("child", parent);
  parent->SetLocalScale({2, 2, 2});
  parent->SetPlacement({10, 0, 0}, Quaternion::Euler(0, 90, 0));
  child->SetLocalPosition({0, 0, 1});
  // The quarter turn about y takes (0, 0, 1) to (1, 0, 0), the scale doubles it and the parent's
  // position adds 10, giving 12.
  EXPECT_TRUE(ApproximatelyEqual(child->Position(), {12, 0, 0}));
  child->SetParent(nullptr);
  EXPECT_TRUE(ApproximatelyEqual(child->Position(), {12, 0, 0}));
  // With false the local values stay as they are, so the former world position 12 becomes the
  // local one.
  child->SetParent(parent, false);
  EXPECT_TRUE(ApproximatelyEqual(child->LocalPosition(), {12, 0, 0}));
  EXPECT_THROW(parent->SetParent(child), std::invalid_argument);
  parent->SetActive(false);
  EXPECT_TRUE(child->IsActive());
  EXPECT_FALSE(child->IsActiveInScene());
}

TEST_F(ObjectTest, RotatingForHoursDoesNotChangeTheScale) {
  Ref<Object> object = Object::Create("object");
  // Rounding errors that built up over the turns would show as a length other than 1.
  for (int i = 0; i < 500'000; ++i) object->Turn({0.3f, 1.1f, 0.01f});
  EXPECT_NEAR(object->LocalToWorld().MultiplyVector({1, 0, 0}).Length(), 1, 1e-4);
}

TEST_F(ObjectTest, LooksUpByPathNameAndTypeInOrder) {
  Ref<Object> root = Object::Create("root");
  Ref<Object> panel = Object::Create("panel", root), title = Object::Create("Main Title", panel);
  Ref<Witness> witness = title->AddComponent<Witness>();
  title->SetActive(false);
  EXPECT_EQ(root->Find("panel/Main Title"), title);
  // Searches of the scene pass over inactive objects unless told otherwise, while Find on a known
  // object also returns them.
  EXPECT_EQ(FindFirst<Witness>(), nullptr);
  EXPECT_EQ(FindFirst<Witness>(true), witness);
  EXPECT_EQ(FindObject("panel/Main Title"), nullptr);
  title->SetActive(true);
  EXPECT_EQ(FindObject("panel/Main Title"), title);
  EXPECT_EQ(title->GetComponentInParent<Witness>(), witness);
  Ref<Object> other = Object::Create("other", panel);
  other->SetAsFirstSibling();
  EXPECT_EQ(panel->Child(0), other);
  EXPECT_EQ(title->SiblingIndex(), 1);
  EXPECT_THROW(panel->Child(2), std::out_of_range);
}

TEST_F(ObjectTest, TheDateIsRightAgainAfterTheDeviceHasSlept) {
  Time::Current().SetStart(0);
  m_Application.Post([&] { m_Application.Quit(); });
  m_Application.Run();
  EXPECT_NEAR(Time::UnixSeconds(), std::time(nullptr), 2);
}

TEST_F(ObjectTest, ApplicationsShareNoState) {
  Add("mine");
  Application other;
  {
    Application::Scope scope(other);
    Object::Create("theirs")->AddComponent<Witness>();
    EXPECT_EQ(Take(), (Names{"theirs.create", "theirs.enable"}));
  }
  // Stepping the other application must not move the clock of the current one.
  other.Step(1);
  EXPECT_EQ(Time::Now(), 0);
  EXPECT_EQ(Take(), (Names{"mine.create", "mine.enable"}));
  EXPECT_EQ(FindAll<Witness>().size(), 1u);
}

}  // namespace
}  // namespace engine

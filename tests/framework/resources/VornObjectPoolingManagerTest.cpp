/*
 * Exercises the static pools that keep copies of templates by object type and name. Templates come
 * from XML files in a temporary content folder, from a returned object or from lists that a
 * scene's preloader reads. Add registers a template or its path, Get hands out a copy, and Return
 * takes it back for reuse. Background loads run as routines, so their results are checked only
 * after Step. The pools are reached through static calls, and each test relies on the services
 * that the fixture starts.
 */
#include "framework/resources/VornObjectPoolingManager.h"

#include <gmock/gmock.h>

#include "../Services.h"
#include "ResourceTest.h"
#include "engine/reflect/Describe.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/resources/VornObjectPoolingPreloader.h"

namespace framework {
namespace {

using engine::Object;
using engine::Ref;
using Pools = VornObjectPoolingManager;

constexpr ObjectType Fx = ObjectType::Particle;

// Counts the events of the copies.
class Effect : public engine::Component {
 public:
  void OnCreate() override { ++Created; }
  // Switching a copy off during Return triggers this event, so with EndsItself set, Return is
  // entered a second time for the same object.
  void OnDisable() override {
    if (EndsItself) Pools::Return(Fx, &GetObject());
  }
  int Created = 0;
  bool EndsItself = false;
};
REGISTER_CLASS(Effect, "Test.PooledEffect");

class VornObjectPoolingManagerTest : public engine::ContentTest {
 protected:
  VornObjectPoolingManagerTest() {
    // The files exist before the services start, so no Refresh is needed. Tests that write files
    // later must call it themselves.
    Write("Prefab/FX/Hit.xml", "<object name='Hit' rotation='0,90,0'><PooledEffect/></object>");
    Write("Prefab/FX/Fire/Flame.xml", "<object name='Flame'/>");
    // Lies in the folder that a LoadAll entry reads, to show that a file without an object adds no
    // copies.
    Write("Prefab/FX/Notes.txt", "no template");
    Write("Config/Zarn.Core.Cache.ZarnCacheConfig.xml",
          "<ZarnCacheConfig SubSystemCacheLocal='Zarn.Vorn.Cache.VornSettingLocalCache'/>");
    StartServices({"Zarn.Core.Cache.ZarnCacheSystem", "Zarn.Core.Resource.ZarnResourceSystem"});
  }
  void Step(int frames) {
    for (int i = 0; i < frames; ++i) m_Application.Step(0.02);
  }
  // Counts the children of the container. That includes copies in use if Get was given no parent,
  // because they stay there.
  static std::size_t Idle() { return Pools::GetObjectContainer(Fx)->ChildCount(); }
};

TEST_F(VornObjectPoolingManagerTest, MakesCopiesAheadAndReusesTheOldest) {
  // Without a true as fifth argument, Add only fills the pool and returns null.
  EXPECT_FALSE(Pools::Add(Fx, "Prefab/FX/Hit", "", 2));
  EXPECT_TRUE(Pools::Contain(Fx, "Hit"));
  const Ref<Object> hand = Object::Create("Hand");
  hand->SetPosition({1, 2, 3});
  const Ref<Effect> first = Pools::Get<Effect>(Fx, "Hit", hand);
  EXPECT_EQ(first->Created, 1);
  EXPECT_EQ(first->GetObject().Parent(), hand);
  // The hand is at (1, 2, 3), yet the copy is at the world origin: the position is not taken
  // relative to the new parent.
  EXPECT_EQ(first->GetObject().Position(), engine::Vector3());
  EXPECT_NEAR(first->GetObject().EulerAngles().y, 90, 0.01);
  const Ref<Object> second = Pools::Get(Fx, "Hit", nullptr, false);
  EXPECT_FALSE(second->IsActive());
  const Ref<Object> third = Pools::Get(Fx, "Hit");
  EXPECT_TRUE(third->IsActiveInScene());
  // These two are second and third, both in use. The first is under the hand.
  EXPECT_EQ(Idle(), 2u);

  Pools::Return(Fx, second);
  Pools::Return(Fx, &first->GetObject());
  EXPECT_FALSE(first->GetObject().IsActive());
  // Second was returned before first, so it is the oldest idle copy. ReturnAll then queues it
  // behind first, which is next.
  EXPECT_EQ(Pools::Get(Fx, "Hit"), second);
  Pools::ReturnAll(Fx);
  EXPECT_EQ(Pools::Get(Fx, "Hit"), &first->GetObject());
}

TEST_F(VornObjectPoolingManagerTest, LoadsWhatIsOnlyKnownByPath) {
  EXPECT_FALSE(Pools::Get(Fx, "hit"));
  // An amount of 0 only records the path. The template is loaded by the first Get, which is why
  // Contain is still false.
  EXPECT_FALSE(Pools::Add(Fx, "Prefab/FX/Hit", "", 0));
  EXPECT_FALSE(Pools::Contain(Fx, "hit"));
  EXPECT_EQ(Pools::Get(Fx, "hit")->Name(), "hit");
  Pools::RemoveAll();
  EXPECT_FALSE(Pools::Contain(Fx, "hit"));
  // RemoveAll drops copies and templates but keeps the known paths, so Get can load again.
  EXPECT_TRUE(Pools::Get(Fx, "Hit"));
  Step(1);
  EXPECT_EQ(Idle(), 1u);
}

TEST_F(VornObjectPoolingManagerTest, ForgetsWhatOthersDestroyAndAdoptsStrays) {
  const Ref<Object> stray = Object::Create("Stray");
  Pools::Return(Fx, stray);
  const Ref<Object> first = Pools::Get(Fx, "Stray");
  // A returned object of unknown name serves as a model for copies and is itself destroyed. Copies
  // can still be made after it has gone.
  EXPECT_NE(first, stray);
  Step(1);
  EXPECT_FALSE(stray);
  const Ref<Object> second = Pools::Get(Fx, "Stray");
  EXPECT_TRUE(second);

  Pools::Return(Fx, first);
  // After a second Return of the same copy, the pool does not hand it out again, so two users
  // cannot share it.
  Pools::Return(Fx, first);
  const Ref<Object> third = Pools::Get(Fx, "Stray");
  EXPECT_NE(third, first);
  third->Destroy();
  Pools::Return(Fx, third);
  Pools::Remove(Fx, second);
  const Ref<Object> fourth = Pools::Get(Fx, "Stray");
  EXPECT_FALSE(fourth->IsDestroyed());
  Pools::RemoveAllName(Fx, "Stray");
  Step(1);
  EXPECT_EQ(Idle(), 0u);
  // Stray came from no file, so once its name is removed there is no path to load it from again.
  EXPECT_FALSE(Pools::Get(Fx, "Stray"));
}

TEST_F(VornObjectPoolingManagerTest, ACopyMayReturnItselfWhileItIsReturned) {
  const Ref<Effect> effect = Pools::Add(Fx, "Prefab/FX/Hit", "", 1, true)->GetComponent<Effect>();
  effect->EndsItself = true;
  // Return switches the copy off, and OnDisable calls Return again before the outer call has
  // finished. The pool must still hand out a working copy afterwards.
  Pools::Return(Fx, &effect->GetObject());
  Step(1);
  EXPECT_TRUE(Pools::Get(Fx, "Hit")->IsActiveInScene());
}

TEST_F(VornObjectPoolingManagerTest, LoadsInTheBackground) {
  std::string answers;
  for (const char* path : {"Prefab/FX/Hit", "Prefab/FX/Missing", ""}) {
    // Only the first path leads to an answer. The callback uses copy without a check because it is
    // not called for a missing or empty path.
    Pools::I().StartRoutine(Pools::AddAsync(
        Fx, path, "", 1, true, [&](Ref<Object> copy) { answers += copy->Name() + " "; }));
  }
  const auto task = Pools::AddTask(Fx, "Prefab/FX/Fire/Flame", "", 2, true);
  const auto nothing = Pools::AddTask(Fx, "");
  EXPECT_FALSE(task->IsDone());
  // An empty path ends at once with null, without waiting for a frame.
  EXPECT_EQ(nothing->Result(), nullptr);
  Step(4);
  EXPECT_EQ(answers, "Hit ");
  EXPECT_EQ(task->Result()->Name(), "Flame");
}

TEST_F(VornObjectPoolingManagerTest, ASceneTellsWhatItNeeds) {
  Write("Pools/Match.xml", R"(
<VornResourcePoolObject><ResourcePoolList>
  <item MainResourcePath="Prefab/FX" ObjectType="Particle" LoadAll="true" Amount="2"/>
  <item MainResourcePath="Prefab/FX/Fire/" ObjectType="Trap">
    <ResourcePoolList><item Name="Flame" Amount="3"/><item/><item Name="Missing"/></ResourcePoolList>
  </item>
  <item MainResourcePath="Prefab/FX/Fire" ObjectType="Card" LoadAll="true" Amount="0"/>
  <item/>
</ResourcePoolList></VornResourcePoolObject>)");
  engine::Assets::Current().Refresh();
  const auto pools = engine::Assets::Current().Load<VornResourcePoolObject>("Pools/Match");
  const auto preloader = Object::Create("Scene")->AddComponent<VornObjectPoolingPreloader>();
  preloader->m_PoolObjectArray = {pools, nullptr};
  Step(1);
  EXPECT_FALSE(preloader->IsDone);
  Step(9);
  EXPECT_TRUE(preloader->IsDone);
  // LoadAll also reads subfolders: two copies of Hit and two of Flame make 4. The Trap entry gets
  // only its three copies of Flame, as the empty and the missing item add nothing.
  EXPECT_EQ(Idle(), 4u);
  EXPECT_EQ(Pools::GetObjectContainer(ObjectType::Trap)->ChildCount(), 3u);
  // With an amount of 0, LoadAll records the paths only, and Get loads Flame on demand.
  EXPECT_FALSE(Pools::Contain(ObjectType::Card, "Flame"));
  EXPECT_TRUE(Pools::Get(ObjectType::Card, "Flame"));
}

TEST_F(VornObjectPoolingManagerTest, LowGraphicsHaveTheirOwnFolders) {
  // Every "FX" in the path becomes "FXLow". A path without one gets its suffix on "Prefab"
  // instead.
  EXPECT_EQ(Pools::ConvertToLowAssetPath("Prefab/FX/FXHit/"), "Prefab/FXLow/FXLowHit/");
  EXPECT_EQ(Pools::ConvertToLowAssetPath("Prefab/UI/"), "PrefabLow/UI/");
  Write("Prefab/FXLow/Hit.xml", "<object name='Hit' tag='low'/>");
  engine::Assets::Current().Refresh();
  auto pools = engine::New<VornResourcePoolObject>();
  pools->ResourcePoolList = {ResourcePool{
      .MainResourcePath = "Prefab/FX", .ObjectType = Fx, .LoadAll = true, .IsLowAsset = true}};
  for (const auto quality : {QualityLevelType::Low, QualityLevelType::High}) {
    Settings()->Data.QualityLevel = quality;
    Pools::I().StartRoutine(Pools::LoadResourceObjectPool(pools));
    Step(5);
    EXPECT_EQ(Pools::Get(Fx, "Hit")->Tag(), quality == QualityLevelType::Low ? "low" : "");
    // Both folders hold a Hit, told apart only by its tag. Without this call, the copies of the
    // first round could answer in the second.
    Pools::RemoveAll();
  }
}

}  // namespace
}  // namespace framework

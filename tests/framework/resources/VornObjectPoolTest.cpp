/*
 * Checks a pool that copies a template row, hands the copies out and takes them back. The pool
 * fills itself during the first frame, so its fields must be set before Step. The first test
 * follows one queue of copies through reuse, removal, destruction and reset; the second repeats
 * the round trip under a scaled parent.
 */
#include "framework/resources/VornObjectPool.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"

namespace framework {
namespace {

using engine::Object;
using engine::Ref;

TEST(VornObjectPoolTest, KeepsTheRowsOfAList) {
  engine::Application application;
  engine::Application::Scope scope(application);
  const Ref<Object> list = Object::Create("List");
  const Ref<Object> row = Object::Create("Row", list);
  const Ref<Object> holder = Object::Create("Pool");
  const Ref<VornObjectPool> pool = holder->AddComponent<VornObjectPool>();
  pool->m_Template = row;
  application.Step(0.02);
  EXPECT_EQ(holder->ChildCount(), 10u);

  std::vector<Ref<Object>> taken;
  // The pool holds ten copies, so the eleventh call has to make "Row 10" on demand.
  for (int i = 0; i < 11; ++i) taken.push_back(pool->GetObject());
  EXPECT_EQ(taken[0]->Name(), "Row 0");
  EXPECT_EQ(taken[10]->Name(), "Row 10");
  EXPECT_TRUE(taken[10]->IsActiveInScene());
  EXPECT_FALSE(taken[0]->Parent());
  // With true, the copy goes to the template's parent. The pool is empty, so this call makes "Row
  // 11".
  EXPECT_EQ(pool->GetObject(true)->Parent(), list);

  taken[1]->SetParent(list);
  pool->Pool(taken[1], true);
  pool->Pool(taken[0]);
  pool->Pool({taken[2], taken[3], taken[4]});
  EXPECT_EQ(taken[0]->Parent(), holder);
  EXPECT_FALSE(taken[2]->IsActive());
  // The queue is now 1, 0, 2, 3, 4. Removing 0 and destroying 2 leaves 1, 3, 4, and the pool must
  // skip the destroyed copy.
  pool->Remove(taken[0]);
  taken[2]->Destroy();
  EXPECT_EQ(pool->GetObject(true), taken[1]);
  EXPECT_EQ(taken[1]->Parent(), list);
  EXPECT_EQ(pool->GetObject(), taken[3]);

  pool->ResetPool();
  // ResetPool forgets copy 4 without destroying it, so a new copy is made. The numbering goes on
  // from "Row 11".
  EXPECT_EQ(pool->GetObject()->Name(), "Row 12");
  EXPECT_FALSE(taken[4]->IsDestroyed());
  pool->Pool(taken[4]);
  pool->ClearPool();
  EXPECT_TRUE(taken[4]->IsDestroyed());
}

// A list may open as often as its player likes, on a canvas of any scale.
TEST(VornObjectPoolTest, CopiesKeepTheirSizeAndPlace) {
  engine::Application application;
  engine::Application::Scope scope(application);
  const Ref<Object> canvas = Object::Create("Canvas");
  canvas->SetLocalScale({1.5f, 1.5f, 1.5f});
  const Ref<Object> row = Object::Create("Row");
  row->SetLocalPosition({30, 20, 0});
  const Ref<VornObjectPool> pool = Object::Create("Pool", canvas)->AddComponent<VornObjectPool>();
  pool->m_InitialPoolSize = 1;
  pool->m_Template = row;
  application.Step(0.02);
  for (int opening = 1; opening <= 3; ++opening) {
    const Ref<Object> copy = pool->GetObject();
    // With false, the copy keeps its local values. Had it kept its world size on leaving the
    // scaled pool, its local scale would be 1.5 here instead of 1.
    copy->SetParent(canvas, false);
    EXPECT_EQ(copy->LocalScale(), engine::Vector3::One) << "opening " << opening;
    EXPECT_EQ(copy->LocalPosition(), row->LocalPosition()) << "opening " << opening;
    pool->Pool(copy);
  }
}

}  // namespace
}  // namespace framework

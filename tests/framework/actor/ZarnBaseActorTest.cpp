/*
 * Checks an actor's equipment, body parts and navigation agent on a small actor class. The fixture
 * declares the application and its scope ahead of the object, because members are built in that
 * order and the object needs a current application. The first two tests use the parts that the
 * actor makes for itself when it is created.
 */
#include "framework/actor/ZarnBaseActor.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/CapsuleCollider.h"

namespace framework {
namespace {

using engine::Object;
using engine::Ref;

class Actor : public ZarnBaseActor {
 public:
  void OnCreate() override {
    m_ActorShape = std::make_unique<ZarnActorShape>(&GetObject(), std::vector<uint32_t>{7, 2});
    m_ActorEquip = std::make_unique<ZarnActorEquip>();
  }
};

class ZarnBaseActorTest : public testing::Test {
 protected:
  engine::Application m_Application;
  engine::Application::Scope m_Scope{m_Application};
  Ref<Object> m_Object = Object::Create("actor");
  Ref<Actor> m_Actor = m_Object->AddComponent<Actor>();
};

TEST_F(ZarnBaseActorTest, AnOccupiedPartKeepsWhatItHolds) {
  Ref<Object> sword = Object::Create("sword"), bow = Object::Create("bow");
  ZarnActorEquip& equip = m_Actor->Equip();
  equip.AddToEquipItem("Hand", m_Object, sword, nullptr);
  equip.AddToEquipItem("Hand", m_Object, bow, nullptr);
  EXPECT_EQ(equip.GetEquipItem("Hand"), sword);
  m_Actor->SetEquipItemToScaleRate({1, 2});
  // Index 1 picks the rate 2, which multiplies the present scale, so two calls give 2 * 2 = 4.
  // Index 5 lies outside the two rates and must change nothing.
  m_Actor->SetScaleToEquipItem("Hand", 1);
  m_Actor->SetScaleToEquipItem("Hand", 1);
  m_Actor->SetScaleToEquipItem("Hand", 5);
  EXPECT_EQ(sword->LocalScale(), engine::Vector3(4, 4, 4));
  EXPECT_EQ(equip.RemoveToEquipItem("Hand"), sword);
  equip.AddToEquipItem("Hand", m_Object, bow, nullptr);
  // A destroyed item no longer occupies its part, so the sword can go in without a removal first.
  bow->DestroyNow();
  EXPECT_FALSE(equip.GetEquipItem("Hand"));
  equip.AddToEquipItem("Hand", m_Object, sword, nullptr);
  EXPECT_EQ(equip.GetEquipItem("Hand"), sword);
}

TEST_F(ZarnBaseActorTest, PartsOfTheBodyComeInTheOrderOfTheirPaths) {
  Ref<Object> hair = Object::Create("hair"), hidden = Object::Create("long", hair);
  hidden->AddComponent<engine::SkinnedMeshRenderer>();
  hidden->SetActive(false);
  Ref<Object> body = Object::Create("body");
  body->AddComponent<engine::SkinnedMeshRenderer>();
  ZarnActorShape& shape = m_Actor->Shape();
  // The body is added first, yet the hair comes first in the list, because the actor gave the
  // order 7, 2. The renderer below the hair counts although its object is switched off.
  shape.AddShape(2, body, nullptr, nullptr, true);
  shape.AddShape(7, hair, nullptr, nullptr, false);
  ASSERT_EQ(shape.GetShapes().size(), 2u);
  EXPECT_EQ(&shape.GetShapes()[0]->GetObject(), hidden.Get());
  shape.SetEnableHairPath(7, "long", true);
  EXPECT_TRUE(hidden->IsActive());
  EXPECT_EQ(shape.RemoveShape(7), hair);
  EXPECT_TRUE(shape.GetShapes(7).empty() && shape.GetShapes(99).empty());
}

TEST_F(ZarnBaseActorTest, AwayFromTheGroundTheAgentIsSwitchedOff) {
  m_Object->SetActive(false);
  Ref<engine::NavAgent> agent = m_Object->AddComponent<engine::NavAgent>();
  m_Actor->SetActive(true);
  EXPECT_TRUE(m_Object->IsActive());
  EXPECT_FALSE(agent->IsEnabled());
}

}  // namespace
}  // namespace framework

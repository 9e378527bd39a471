/*
 * Checks which colliders the physics queries find, and how the colliders follow their objects. The
 * fixture puts one collider on a named object and turns query results into names, so that a test
 * can compare them without regard to their order. Colliders in space are found through Physics
 * with a mask of layers, while the circles of the interface are searched by their own class. The
 * application must be in scope while objects are created and queried.
 */
#include "engine/physics/Physics.h"

#include <gtest/gtest.h>

#include <array>
#include <set>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/physics/SphereCollider.h"

namespace engine {
namespace {

class PhysicsTest : public testing::Test {
 protected:
  template <class T>
  Ref<T> Put(const char* name, const Vector3& position, const char* layer = "Default") {
    Ref<Object> object = Object::Create(name);
    object->SetPosition(position);
    object->SetLayer(LayerIndex(layer));
    return object->AddComponent<T>();
  }
  // Finds at most 8 colliders, the size of the array. The multiset keeps duplicates, so a collider
  // reported twice would fail the comparison.
  static std::multiset<std::string> Around(const Vector3& center, float radius,
                                           uint32_t layers = AllLayers) {
    std::array<Ref<Collider>, 8> found;
    std::multiset<std::string> names;
    const int count = Physics::OverlapSphere(center, radius, layers, found);
    for (int i = 0; i < count; ++i) names.insert(found[i]->GetObject().Name());
    return names;
  }
  // An empty name means that nothing was hit.
  static std::string Ahead(const Ray& ray, float length, uint32_t layers = AllLayers) {
    const std::optional<RayHit> hit = Physics::CastRay(ray, length, layers);
    return hit ? hit->Body->GetObject().Name() : "";
  }

  using Names = std::multiset<std::string>;
  Application m_Application;
  Application::Scope m_Scope{m_Application};
};

TEST_F(PhysicsTest, ASphereFindsWhatItTouchesOnItsLayers) {
  Ref<SphereCollider> bush = Put<SphereCollider>("bush", {10, 0, 0}, "HidingArea");
  bush->SetTrigger(true);
  Put<BoxCollider>("chest", {12, 0, 0}, "Chest");
  Ref<BoxCollider> zone = Put<BoxCollider>("zone", {0, 0, 0}, "AreaEffect");
  zone->SetSize({5000, 1, 5000});  // larger than the whole grid
  Put<SphereCollider>("far", {-300, 0, 400}, "HidingArea");
  // A large crowd far away. None of it may appear in a result, not even in the search with a
  // radius of 4000, whose mask leaves out its layer.
  for (float x = 0; x < 2000; ++x) Put<SphereCollider>("crowd", {x, 0, 9000}, "Actor");

  // The bush has a radius of 0.5 and is 1 away, which is within 0.6 + 0.5. With a radius of 0.1 it
  // is out of reach.
  EXPECT_EQ(Around({10, 1, 0}, 0.6f), (Names{"bush", "zone"}));
  EXPECT_EQ(Around({11, 0, 0}, 1), (Names{"bush", "chest", "zone"}));
  EXPECT_EQ(Around({11, 0, 0}, 1, LayerMask({"HidingArea", "Chest"})), (Names{"bush", "chest"}));
  EXPECT_EQ(Around({0, 0, 0}, 4000, LayerMask({"HidingArea"})), (Names{"bush", "far"}));
  bush->SetRadius(0.1f);
  EXPECT_EQ(Around({10, 1, 0}, 0.6f), (Names{"zone"}));
  bush->SetRadius(0.5f);
  bush->GetObject().SetPosition({50, 0, 0});
  // The new place is queried after a step, whereas the changed radius above and the deactivation
  // below are queried without one.
  m_Application.Step(0.02);
  EXPECT_EQ(Around({50, 0, 0}, 0.1f), (Names{"bush", "zone"}));
  bush->GetObject().SetActive(false);
  EXPECT_EQ(Around({50, 0, 0}, 0.1f), (Names{"zone"}));

  // Both the chest and the zone touch the sphere, but the count stops at the size of the array.
  std::array<Ref<Collider>, 1> small;
  EXPECT_EQ(Physics::OverlapSphere({11, 0, 0}, 1, AllLayers, small), 1);
}

TEST_F(PhysicsTest, ARayFindsTheNearestOnItsLayersWithinItsLength) {
  Put<CapsuleCollider>("actor", {0, 0, 30}, "Actor");
  // Being a trigger does not hide the chest from rays.
  Put<BoxCollider>("chest", {0, 0, 20}, "Chest")->SetTrigger(true);
  Put<BoxCollider>("wall", {0, 0, 10});
  const Ray ray({0, 0, 0}, Vector3::Forward);

  EXPECT_EQ(Ahead(ray, 100), "wall");
  EXPECT_EQ(Ahead(ray, 100, LayerMask({"Actor", "Chest"})), "chest");
  EXPECT_EQ(Ahead(ray, 100, LayerMask({"Actor"})), "actor");
  // The ray ends just before the surface of the capsule, whose axis is at z 30.
  EXPECT_EQ(Ahead(ray, 29, LayerMask({"Actor"})), "");
  EXPECT_EQ(Ahead(ray, INFINITY, LayerMask({"Actor"})), "actor");
  const std::optional<RayHit> hit = Physics::CastRay(ray, 100, LayerMask({"Chest"}));
  // The chest has its centre at z 20 and reaches 0.5 towards the ray.
  EXPECT_FLOAT_EQ(hit->Distance, 19.5f);
  EXPECT_EQ(hit->Point, Vector3(0, 0, 19.5f));
}

TEST_F(PhysicsTest, CollidersTurnAndGrowWithTheirObjects) {
  Ref<Object> house = Object::Create("house");
  house->SetLocalScale({2, 3, 2});
  house->SetPlacement({10, 0, 0}, Quaternion::Euler(0, 90, 0));
  Ref<BoxCollider> box = Object::Create("door", house)->AddComponent<BoxCollider>();
  box->SetCenter({0, 0, 1});
  box->SetSize({1, 1, 4});
  const Bounds bounds = box->GetBounds();
  // The centre is scaled to (0, 0, 2) and then turned by 90 degrees to (2, 0, 0), which leads from
  // x 10 to x 12. The size is scaled to (2, 3, 8), and the turn swaps x and z.
  EXPECT_TRUE(ApproximatelyEqual(bounds.center, {12, 0, 0}));
  EXPECT_TRUE(ApproximatelyEqual(bounds.Size(), {8, 3, 2}));
  Ref<CapsuleCollider> capsule = house->AddComponent<CapsuleCollider>();
  EXPECT_TRUE(ApproximatelyEqual(capsule->GetBounds().Size(), {2, 6, 2}));
}

TEST_F(PhysicsTest, ACircleOfTheInterfaceIsFoundUnderAPoint) {
  Ref<CircleCollider2D> left = Put<CircleCollider2D>("left", {100, 100, 0});
  Ref<CircleCollider2D> right = Put<CircleCollider2D>("right", {160, 100, 0});
  left->Radius = right->Radius = 40;
  // The offset moves the centre to x 170. The point at x 136 is then 34 from this centre and 36
  // from that of the left circle.
  right->Offset = {10, 0};
  EXPECT_EQ(CircleCollider2D::FindAt({80, 110}), left);
  // Inside both circles, but closer to the centre of this one.
  EXPECT_EQ(CircleCollider2D::FindAt({136, 100}), right);
  // The point is 50 above the left centre, outside the radius of 40.
  EXPECT_EQ(CircleCollider2D::FindAt({100, 150}), nullptr);
  left->GetObject().SetActive(false);
  EXPECT_EQ(CircleCollider2D::FindAt({80, 110}), nullptr);
}

}  // namespace
}  // namespace engine

/*
 * Asks the navigation queries for points, rays, paths and triangles on small meshes whose right
 * answers follow from their measures. Most tests build a yard or a field through the fixture,
 * activate it and then query the static functions of Navigation, which find the mesh without being
 * handed it. Obstacles are separate objects that change a finished mesh while they are active,
 * whereas blocks are children that must exist before the mesh is built.
 */
#include "engine/navigation/Navigation.h"

#include "NavTest.h"
#include "engine/content/TemplateReader.h"
#include "engine/navigation/NavObstacle.h"

namespace engine {
namespace {

// Leaves out LowObstacle, so queries with this mask treat the fence of the yard as closed.
constexpr uint32_t Walkable = NavAreaMask(NavArea::Walkable);

// Returns the length of the path. -1 if there is none.
float WayLength(const Vector3& from, const Vector3& to) {
  // The list starts with a stray point. If FindPath appended to it instead of replacing it, the
  // way from there would be added and the lengths below would be wrong.
  std::vector<Vector3> corners{{1, 2, 3}};
  if (!Navigation::FindPath(from, to, Walkable, corners)) return -1;
  float length = 0;
  for (std::size_t i = 1; i < corners.size(); ++i) length += Distance(corners[i - 1], corners[i]);
  return length;
}

class NavigationTest : public NavTest {
 protected:
  // A floor of 60 x 60 m. A wall, 3 m high, crosses it and leaves a gap of 5 m at its end. On the
  // other side there is a fence.
  Ref<Object> AddYard() {
    // The wall covers z from -30 to 20 at x 10 and the floor ends at z 30, so the way round is at
    // the high end of z. The fence covers z from -10 to 10 at x -10.
    Ref<Object> yard = AddMesh();
    AddFloor(yard, {0, 0, 0}, {60, 60});
    AddBlock(yard, {10, 1.5f, -5}, {1, 3, 50});
    AddBlock(yard, {-10, 0.5f, 0}, {1, 1, 20}, NavArea::LowObstacle);
    yard->SetActive(true);
    return yard;
  }
};

TEST_F(NavigationTest, FindsTheNearestPointOfAnAreaWithinADistance) {
  AddYard();
  // The point hangs 2.5 above the floor, so a distance of 3 reaches the ground and a distance of 2
  // does not.
  EXPECT_EQ(Navigation::NearestPoint({3, 2.5f, 4}, 3), Vector3(3, 0, 4));
  EXPECT_EQ(Navigation::NearestPoint({3, 2.5f, 4}, 2), std::nullopt);
  // This point is inside the wall, whose face is at x 9.5. The mesh ends about 0.3 before it, at
  // 9.2, which is 0.7 away: within 1 but not within 0.5.
  const auto besideWall = Navigation::NearestPoint({9.9f, 0, 0}, 1);
  ASSERT_TRUE(besideWall);
  EXPECT_NEAR(besideWall->x, 9.2f, 0.1f);
  EXPECT_EQ(Navigation::NearestPoint({9.9f, 0, 0}, 0.5f), std::nullopt);
  // A low obstacle changes the area of the ground, not its height: the point under the fence is
  // found at y 0, but not when only walkable ground counts.
  EXPECT_EQ(Navigation::NearestPoint({-10, 0, 0}, 0.5f), Vector3(-10, 0, 0));
  EXPECT_EQ(Navigation::NearestPoint({-10, 0, 0}, 0.5f, Walkable), std::nullopt);
  const auto farAway = Navigation::NearestPoint({500, 0, 0}, 1000, Walkable);
  ASSERT_TRUE(farAway);
  EXPECT_NEAR(farAway->x, 29.75f, 0.1f);
}

TEST_F(NavigationTest, ARayTellsWhatBlocksItsWay) {
  AddYard();
  // Stands for a ray without a hit. It is far outside the yard, so it cannot be mistaken for a
  // real x coordinate.
  const float free = 1000;
  const struct {
    Vector3 From, To;
    uint32_t Areas;
    float StopsAt;  // the x coordinate
    NavArea Area;
  } cases[] = {
      {{0, 0, 0}, {8, 0, 8}, AllNavAreas, free, {}},
      {{0, 0, 0}, {20, 0, 0}, AllNavAreas, 9.2f, NavArea::NotWalkable},
      {{0, 0, 0}, {-20, 0, 0}, AllNavAreas, free, {}},
      {{0, 0, 0}, {-20, 0, 0}, Walkable, -9.2f, NavArea::LowObstacle},
      {{-20, 0, 0}, {20, 0, 0}, AllNavAreas, 9.2f, NavArea::NotWalkable},
      {{0, 0, 0}, {-50, 0, 0}, AllNavAreas, -29.75f, NavArea::NotWalkable},
      {{0, 50, 0}, {20, 50, 0}, AllNavAreas, free, {}},  // there is no mesh at this height
  };
  // The rows to x -20 show the effect of the mask: the ray crosses the fence when all areas are
  // allowed, but stops at -9.2 when only walkable ground is.
  for (const auto& row : cases) {
    SCOPED_TRACE(&row - cases);
    const auto hit = Navigation::CastRay(row.From, row.To, row.Areas);
    EXPECT_NEAR(hit ? hit->Point.x : free, row.StopsAt, 0.1f);
    if (hit) EXPECT_EQ(hit->Area, row.Area);
  }
}

// The points lie on the very border of the mesh, where a small rounding error could put them
// inside the wall. The wall is turned by 30 degrees so that its border follows no axis.
TEST_F(NavigationTest, ActorsNextToAWallCanSeeAndBeSeen) {
  Ref<Object> yard = AddMesh();
  AddFloor(yard, {0, 0, 0}, {80, 80});
  AddBlock(yard, {0, 1, 0}, {1, 3, 60}, NavArea::NotWalkable, 30);
  yard->SetActive(true);
  const Quaternion turn = Quaternion::Euler(0, 30, 0);
  // Takes coordinates in the frame of the wall and moves them to the mesh. An x of 0.5 or -0.5 is
  // a face of the wall, which is 1 thick. There must be ground within 2, because the result is
  // used unchecked.
  const auto at = [&](float x, float z) {
    return *Navigation::NearestPoint(turn * Vector3(x, 0, z), 2);
  };
  for (float z = -20; z <= 20; z += 0.5f) {
    SCOPED_TRACE(z);
    const Vector3 leaning = at(-0.5f, z);
    EXPECT_FALSE(Navigation::CastRay(at(-8, 3), leaning));
    EXPECT_FALSE(Navigation::CastRay(leaning, at(-8, 3)));
    // This ray runs along the border itself. At z 0 both ends are the same point, and a ray
    // without length must not be blocked either.
    EXPECT_FALSE(Navigation::CastRay(leaning, at(-0.5f, -z)));
    EXPECT_TRUE(Navigation::CastRay(leaning, at(0.5f, z)));
    EXPECT_TRUE(Navigation::CastRay(at(8, 3), leaning));
  }
}

TEST_F(NavigationTest, PathsLeadRoundWallsAndAsNearAsOneCanGet) {
  Ref<Object> yard = AddYard();
  // Nothing is in the way, so this is the straight line: the root of 8 * 8 + 6 * 6 is 10.
  EXPECT_NEAR(WayLength({0, 0, 0}, {8, 0, 6}), 10, 1e-4f);
  // The wall ends at z 20, so the path bends only slightly round its corner.
  EXPECT_NEAR(WayLength({0, 0, 20}, {20, 0, 20}), 20, 0.5f);
  // The end of the wall is at (10, 20), about 22.4 from both points, so the way round takes nearly
  // 45 instead of 20.
  EXPECT_GT(WayLength({0, 0, 0}, {20, 0, 0}), 40);
  // No path exists if the goal or the start is too far from the mesh: here the goal is 170 beyond
  // the floor, and in the next line the start is 9 above it.
  EXPECT_EQ(WayLength({0, 0, 0}, {200, 0, 0}), -1);
  EXPECT_EQ(WayLength({0, 9, 0}, {8, 0, 6}), -1);

  // A closed courtyard.
  for (const int side : {-1, 1}) {
    AddBlock(yard, {0, 1, -20.0f + 3 * float(side)}, {7, 2, 1});
    AddBlock(yard, {3 * float(side), 1, -20}, {1, 2, 7});
  }
  // The existing mesh was built without the courtyard. Destroy waits for a step, so the step comes
  // before the new component, which builds a mesh with the added blocks.
  yard->GetComponent<NavMesh>()->Destroy();
  m_Application.Step(0);
  yard->AddComponent<NavMesh>();
  std::vector<Vector3> corners;
  // FindPath also succeeds if the goal cannot be reached, and then ends at the nearest reachable
  // point. The outer face of the courtyard is 3.5 from its centre, and the mesh ends about 0.3
  // before it, which gives 3.8.
  EXPECT_TRUE(Navigation::FindPath({0, 0, 0}, {0, 0, -20}, Walkable, corners));
  EXPECT_NEAR(Distance(corners.back(), {0, 0, -20}), 3.8f, 0.2f);
}

TEST_F(NavigationTest, FloorsLieAboveOneAnother) {
  Ref<Object> house = AddMesh();
  AddFloor(house, {0, 0, 0}, {40, 40});
  AddFloor(house, {0, 4, 10}, {20, 10});                               // upstairs, above the ground
  // The ramp rises by 4 over 10, so its length is the root of 16 + 100 and its angle is the
  // arctangent of 0.4, about 21.8 degrees. It joins the ground at z -5 and the upper floor at z 5.
  AddFloor(house, {0, 2, 0}, {4, std::sqrt(116.0f)}, {-21.8f, 0, 0});  // a ramp of 10 m
  house->SetActive(true);
  // Each point is 1 from one floor and 3 from the other, so a distance of 2 reaches just one of
  // them.
  EXPECT_EQ(Navigation::NearestPoint({8, 3, 12}, 2), Vector3(8, 4, 12));
  EXPECT_EQ(Navigation::NearestPoint({8, 1, 12}, 2), Vector3(8, 0, 12));
  std::vector<Vector3> corners;
  ASSERT_TRUE(Navigation::FindPath({8, 0, 12}, {8, 4, 12}, Walkable, corners));
  EXPECT_EQ(corners.back(), Vector3(8, 4, 12));
  // The goal is straight above the start, but the path has to go back to the foot of the ramp and
  // climb it. A path with few corners would have jumped between the floors.
  EXPECT_GT(corners.size(), 3u);
  const auto halfWay = Navigation::NearestPoint({0, 2, 0}, 1);
  ASSERT_TRUE(halfWay);
  EXPECT_NEAR(halfWay->y, 2, 0.15f);
}

TEST_F(NavigationTest, AnObstacleBlocksTheWayUntilItGoes) {
  AddYard();
  const float open = WayLength({0, 0, 20}, {20, 0, 20});
  // The gate closes the gap at the end of the wall.
  Ref<Object> gate = Object::Create("gate");
  gate->SetPosition({10, 1, 25});
  // Keeps the obstacle out of the mesh until the loop activates it.
  gate->SetActive(false);
  gate->AddComponent<NavObstacle>()->SetBox({}, {1, 2, 12});
  // The second round shows that the mesh is restored completely and can be blocked again.
  for (int round = 0; round < 2; ++round) {
    gate->SetActive(true);
    std::vector<Vector3> corners;
    EXPECT_TRUE(Navigation::FindPath({0, 0, 20}, {20, 0, 20}, Walkable, corners));
    // The path still exists but ends on the near side of the wall, which stands at x 10.
    EXPECT_LT(corners.back().x, 10);
    EXPECT_TRUE(Navigation::CastRay({0, 0, 25}, {20, 0, 25}));
    gate->SetActive(false);
    EXPECT_FLOAT_EQ(WayLength({0, 0, 20}, {20, 0, 20}), open);
  }
}

TEST_F(NavigationTest, BlocksAndObstaclesTurnWithTheirObjects) {
  Ref<Object> field = AddMesh();
  AddFloor(field, {0, 0, 0}, {60, 60});
  AddBlock(field, {-15, 1, 0}, {10, 2, 1}, NavArea::NotWalkable, 45);
  field->SetActive(true);
  Ref<Object> obstacle = Object::Create("obstacle");
  obstacle->SetPlacement({15, 0, 0}, Quaternion::Euler(0, 45, 0));
  obstacle->SetLocalScale({5, 1, 1});
  // The scale of 5 makes this box 10 long and 1 wide, the same outline as the block at x -15.
  obstacle->AddComponent<NavObstacle>()->SetBox({}, {2, 2, 1});
  // With a yaw of 45 degrees the long side runs towards positive x and negative z, so the first
  // point is on the bar and the second is about 2.8 beside it. A turn in the wrong direction would
  // swap the results.
  for (const float x : {-15.0f, 15.0f}) {
    EXPECT_FALSE(Navigation::NearestPoint({x + 2, 0, -2}, 0.3f)) << x;
    EXPECT_TRUE(Navigation::NearestPoint({x + 2, 0, 2}, 0.3f)) << x;
  }
}

TEST_F(NavigationTest, ObstaclesAllOverTheGroundMayComeAndGoAtOnce) {
  Ref<Object> field = AddMesh();
  AddFloor(field, {0, 0, 0}, {300, 300});
  field->SetActive(true);
  Ref<Object> crates = Object::Create("crates");
  crates->SetActive(false);
  // Sets the crates in a grid of 10 by 10 with 30 between neighbours. Crate 23, for example, is in
  // column 3 and row 2, at x -45 and z -75.
  const auto place = [](int i) {
    return Vector3(-135 + 30 * float(i % 10), 0, -135 + 30 * float(i / 10));
  };
  for (int i = 0; i < 100; ++i) {
    Ref<Object> crate = Object::Create("crate", crates);
    crate->SetPosition(place(i));
    crate->AddComponent<NavObstacle>()->SetBox({}, {9, 2, 9});
  }
  for (const bool isThere : {true, false, true, false}) {
    crates->SetActive(isThere);
    for (int i = 0; i < 100; ++i) {
      // A crate reaches 4.5 from its centre, so no ground is within 1 while it is there. All
      // crates share one parent and therefore change together.
      EXPECT_NE(Navigation::NearestPoint(place(i), 1).has_value(), isThere) << i;
    }
  }
}

TEST_F(NavigationTest, HundredsOfObstaclesMayComeAtOnce) {
  AddYard();
  Ref<Object> crowd = Object::Create("crowd");
  crowd->SetActive(false);
  for (int i = 0; i < 100; ++i) {
    Ref<Object> crate = Object::Create("crate", crowd);
    // Five rows of 20 crates, 2 apart. The points tested below are the centres of crate 0 and
    // crate 84.
    crate->SetPosition({-28 + 2.0f * float(i % 20), 0, -28 + 2.0f * float(i / 20)});
    crate->AddComponent<NavObstacle>()->SetBox({}, {0.5f, 1, 0.5f});
  }
  crowd->SetActive(true);
  // Each crate covers 0.25 to every side of its centre, a little more than the distance of 0.2.
  EXPECT_FALSE(Navigation::NearestPoint({-28, 0, -28}, 0.2f));
  EXPECT_FALSE(Navigation::NearestPoint({-20, 0, -20}, 0.2f));
  // Destroying the parent takes the crates with it, and the ground is free without a step in
  // between.
  crowd->DestroyNow();
  EXPECT_TRUE(Navigation::NearestPoint({-28, 0, -28}, 0.2f));
  EXPECT_TRUE(Navigation::NearestPoint({-20, 0, -20}, 0.2f));
}

TEST_F(NavigationTest, MeshesComeFromTemplatesAndGoWithThem) {
  const auto roots = ReadObjects("map", R"(
<object name="map"><NavMesh AgentRadius="0.5"/>
  <object position="0,1,0"><NavFloor Size="20,20"/></object>
  <object position="5,2,0"><NavBlock Size="2,2,2" Area="LowObstacle"/></object>
</object>)");
  ASSERT_EQ(roots.size(), 1u);
  Ref<Object> here = Object::Copy(roots[0]);
  // The half turn brings the low obstacle from x 5 to x 95.
  Object::Copy(roots[0], {100, 0, 0}, Quaternion::Euler(0, 180, 0));
  EXPECT_EQ(Navigation::NearestPoint({0, 0, 0}, 2), Vector3(0, 1, 0));
  EXPECT_EQ(Navigation::NearestPoint({100, 0, 0}, 2), Vector3(100, 1, 0));
  EXPECT_FALSE(Navigation::NearestPoint({95, 1, 0}, 0.5f, Walkable));
  const NavTriangles triangles = Navigation::Triangulate();
  EXPECT_EQ(triangles.Indices.size(), triangles.Areas.size() * 3);
  // A square needs at least two triangles and both copies have one low obstacle, so there are at
  // least four.
  EXPECT_GT(std::count(triangles.Areas.begin(), triangles.Areas.end(), NavArea::LowObstacle), 3);
  here->SetActive(false);
  EXPECT_FALSE(Navigation::NearestPoint({0, 0, 0}, 2));
  here->SetActive(true);
  EXPECT_TRUE(Navigation::NearestPoint({0, 0, 0}, 2));
  here->DestroyNow();
  // The template still exists at this point and also lies at the origin, so this shows that a
  // template adds no mesh of its own.
  EXPECT_FALSE(Navigation::NearestPoint({0, 0, 0}, 2));
  EXPECT_TRUE(Navigation::NearestPoint({100, 0, 0}, 2));
  roots[0]->DestroyNow();
}

}  // namespace
}  // namespace engine

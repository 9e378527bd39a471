/*
 * Checks the camera rig, the play zone, the fog of war and the terrain tiles. The tests that need
 * a running game use the fixture, which copies prefabs from the content folder and advances time
 * in fixed steps of 0.02 seconds. The fog calculation and the tile keys are plain data and are
 * tested without a game.
 */
#include <gtest/gtest.h>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/MeshRenderer.h"
#include "net/protocol/map/PlayZoneRecords.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "presentation/map/TerrainManager.h"
#include "presentation/map/VornPlayzoneSystemClient.h"
#include "presentation/map/fog/CalcFog.h"
#include "presentation/map/fog/FogOfWarGrid.h"
#include "presentation/map/fog/Map.h"

namespace presentation {
namespace {

using engine::Object;
using engine::Vector3;

class MapViewTest : public testing::Test {
 protected:
  template <class T>
  engine::Ref<T> Make(const char* path) {
    return Object::Copy(engine::Assets::Current().LoadTemplate(path))->GetComponent<T>();
  }
  void Wait(float seconds) {
    // Fifty steps make a second, and the fraction is cut off: 0.2 gives 10 steps, 0.02 gives one,
    // and anything clearly shorter gives none.
    for (int i = 0; i < int(seconds * 50); ++i) m_Game.Step(0.02);
  }

  engine::Application m_Game{{.ContentFolders = {"content"}}};
  // Declared after m_Game because it refers to it: it is built later and destroyed earlier.
  engine::Application::Scope m_Scope{m_Game};
};

TEST_F(MapViewTest, TheCameraFollowsZoomsAndComesBackFromACloseUp) {
  const auto rig = Make<MainCameraFollowTarget>("Prefab/Camera/BattleCamera");
  const auto camera = rig->GetObject().GetComponent<engine::Camera>();
  const auto target = Object::Create("Target");
  const auto offset = [&] { return rig->GetObject().Position() - target->Position(); };
  rig->ChangeTarget(target, true);
  rig->ZoomMin = {7, 4, -4};
  // Zoom 0.5 lies halfway between both limits: height (4 + 10) / 2 = 7 and depth (-4 - 8) / 2 =
  // -6. The far limit is set after the zoom and must still count, while the 7 in the x of ZoomMin
  // must not shift the camera sideways.
  rig->ZoomTo(0.5f, 0.5f);
  rig->SetZoomMax(0, 10, -8);
  target->SetPosition({30, 0, 20});
  Wait(2);
  EXPECT_LT((offset() - Vector3(0, 7, -6)).Length(), 0.01f);

  rig->Focus(0, 0.25f);
  Wait(1);
  // The second argument of Focus is the share of the picture's width at which the target appears,
  // here a quarter from the left.
  EXPECT_NEAR(camera->WorldToViewport(target->Position() + Vector3::Up * 0.8f).x, 0.25f, 0.01f);
  // A close-up that begins while the camera returns from another one must not be ended by that.
  rig->Unfocus();
  Wait(0.2f);
  rig->Focus(0, 0.5f);
  Wait(1);
  EXPECT_TRUE(rig->IsFocus);
  rig->Unfocus();
  // IsFocus stays true while the camera is on its way back and falls only when it has arrived.
  EXPECT_TRUE(rig->IsFocus);
  Wait(1);
  EXPECT_FALSE(rig->IsFocus);
  EXPECT_LT((offset() - Vector3(0, 7, -6)).Length(), 0.01f);
}

TEST_F(MapViewTest, TheZoneShrinksInTheServersTimeAndCollapses) {
  const auto zone = Make<VornPlayzoneSystemClient>("Prefab/Map/ClientZone");
  const Object& circle = *zone->CurrentCircle;
  zone->SetCircle(200, 100, 100);
  auto shrink = engine::New<net::ShrinkBroadcast>();
  shrink->ShrinkingDuration = 10;
  shrink->NextCircleScale = 100;
  shrink->NextCirclePosition = engine::New<net::Position>(140, 100);
  zone->OnShrinkBroadcast(shrink);
  Wait(5);
  // Half of the ten seconds has passed, so the scale is halfway from 200 to 100 and x halfway from
  // 100 to 140.
  EXPECT_NEAR(circle.LocalScale().x, 150, 0.5);
  EXPECT_NEAR(circle.Position().x, 120, 0.5);
  Wait(6);
  EXPECT_EQ(circle.LocalScale().x, 100);
  // The same message now ends at scale 0 in spite of its NextCircleScale of 100.
  shrink->IsDisappear = true;
  zone->OnShrinkBroadcast(shrink);
  Wait(11);
  EXPECT_EQ(circle.LocalScale().x, 0);
  EXPECT_EQ(circle.Position().x, 140);

  shrink->IsDisappear = false;
  zone->OnShrinkBroadcast(shrink);
  Wait(1);
  // A circle that is set directly must also stop the shrinking in progress, or the scale would
  // have moved on from 80 within the next second.
  zone->SetCircle(80, 150, 100);
  Wait(1);
  EXPECT_EQ(circle.LocalScale().x, 80) << "A phone that wakes knows better.";
}

TEST(Fog, MarksWhatIsNearAndNotBehindAWall) {
  const struct {
    decltype(&SimpleCalcFog) Calculate;
    int X, Z;
    bool IsSeen;
  } cases[] = {{&SimpleCalcFog, 17, 10, true},  {&SimpleCalcFog, 18, 10, false},
               {&AdvanceCalcFog, 12, 10, true}, {&AdvanceCalcFog, 14, 10, false},
               {&AdvanceCalcFog, 10, 18, true}, {&AdvanceCalcFog, 4, 10, true}};
  for (const auto& row : cases) {
    FogField field;
    field.Resize(20, 20);
    field.mapData[field.getIndex(12, 10)] = 1;
    row.Calculate(field, {10, 0, 10}, 8);
    ASSERT_TRUE(field.UpdateFogInThread(1));
    EXPECT_EQ(field.IsVisible(row.X, row.Z), row.IsSeen) << row.X << "," << row.Z;
    // Without a new calculation there is nothing left to update.
    EXPECT_FALSE(field.UpdateFogInThread(1));
  }
}

TEST_F(MapViewTest, FogRemembersWhereAViewerHasBeen) {
  const auto scene = Object::Create("Fog");
  // The scene stays inactive until the grid size and the plane are set, so that the components do
  // not start without them.
  scene->SetActive(false);
  const auto grid = scene->AddComponent<FogOfWarGrid>();
  grid->xSize = grid->zSize = 40;
  const auto fog = scene->AddComponent<Map>();
  fog->fogPlaneRender = Object::Create("Plane")->AddComponent<engine::MeshRenderer>();
  scene->SetActive(true);
  const auto viewer = Object::Create("Viewer");
  fog->addToViewList({viewer, {-10, 0, 0}, 4});
  fog->renderNow();
  fog->addToViewList({viewer, {10, 0, 0}, 4});
  while (!grid->Field.IsVisible(30, 20)) Wait(0.02f);
  EXPECT_FALSE(grid->Field.IsVisible(10, 20));
  // The texture is turned by half a circle against the grid: cell 10, 20 is stored at column 29,
  // row 19, which is pixel 789. Its first channel keeps what was once seen, its second what is
  // seen now.
  const uint8_t* left = &grid->fogTextrue->Pixels()[(40 * (40 - 20) - 10 - 1) * 4];
  EXPECT_GT(left[0], 250);
  EXPECT_EQ(left[1], 0);
}

TEST(Terrain, ACornerTileHasFourNeighbours) {
  const std::vector<TerrainKey> expected = {{1, 5}, {2, 5}, {1, 4}, {2, 4}};
  // A corner tile has just three others around it, so the list of four includes the tile itself.
  EXPECT_EQ(TerrainKey::At({1250, 0, 2999}).getNeighbors(), expected);
  // Slightly negative places must not be rounded towards zero into the first tile.
  EXPECT_FALSE(TerrainKey::At({-1, 0, 10}).isValid());
}

}  // namespace
}  // namespace presentation

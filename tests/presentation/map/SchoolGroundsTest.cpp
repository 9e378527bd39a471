/*
 * Checks the real content of one map: that its spawn points can be reached, that loot is spread
 * well enough, and that its sections stream in and out. The fixture starts a game on the content
 * folder and loads the map object, and the tests compare it with rows read directly from the
 * master data. An error written to the log makes the running test fail, whichever step caused it.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>
#include <set>

#include "../../framework/Services.h"
#include "battle/world/VornWorldMapObject.h"
#include "engine/content/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/navigation/Navigation.h"
#include "engine/reflect/Describe.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "presentation/map/VornWorldStreamer.h"

namespace presentation {
namespace {

using engine::Object;
using engine::Vector3;

// Has a bundle for one section, which cannot be opened.
struct HalfPatched : framework::ZarnResourceSystem {
  // The file returned for this section exists but is no bundle, so opening it fails. Other names
  // come back unchanged.
  std::string GetLocalAssetPath(const std::string& name) const override {
    return name.ends_with("_x1_z1") ? "README.md" : name;
  }
};
REGISTER_CLASS(HalfPatched, "Test.Map.HalfPatched");

class SchoolGroundsTest : public testing::Test {
 protected:
  SchoolGroundsTest() {
    // This is why the section with the broken bundle must load without an error entry as well.
    engine::Local<engine::Log>().Written.Add(this, [](const engine::LogEntry& entry) {
      EXPECT_NE(entry.Kind, engine::LogKind::Error) << entry.Text;
    });
    m_Map = engine::Assets::Current().Load<battle::VornWorldMapObject>(
        "ScriptableObject/Map/SchoolGrounds");
  }
  void Step(int frames) {
    while (frames-- > 0) m_Game.Step(0.02);
  }
  static nlohmann::json Rows(const std::string& table) {
    // The path is relative, so the tests must run from the folder that holds content. A missing
    // file ends in a parse exception.
    return nlohmann::json::parse(std::ifstream("content/MasterData/" + table + ".json"));
  }

  engine::Application m_Game{{.ContentFolders = {"content"}}};
  engine::Application::Scope m_Scope{m_Game};
  engine::Shared<battle::VornWorldMapObject> m_Map;
};

TEST_F(SchoolGroundsTest, EverySpawnPointCanBeWalkedTo) {
  // The navigation mesh must be in the scene before paths or nearest points can be asked for.
  Object::Copy(m_Map->NavMeshTemplate);
  const auto row = Rows("WorldMap")[0];
  const Vector3 start(row["spawnpoint_x"], 0, row["spawnpoint_z"]);
  // Without any points the loop below would succeed without checking a thing.
  ASSERT_FALSE(row["spawn_points"].empty());
  for (const auto& point : row["spawn_points"]) {
    // The tables are flat: their position_y is z in the world.
    const Vector3 goal(point["position_x"], 0, point["position_y"]);
    std::vector<Vector3> corners;
    ASSERT_TRUE(
        engine::Navigation::FindPath(start, goal, 1u << int(engine::NavArea::Walkable), corners))
        << point;
    // Finding a path is not enough, its last corner must also lie at the spawn point.
    EXPECT_LT((corners.back() - goal).Length(), 0.5f) << point;
  }
}

// Players can land on any ground that is walkable.
TEST_F(SchoolGroundsTest, SomethingToOpenLootOrFightIsNearMostLandingPlaces) {
  Object::Copy(m_Map->NavMeshTemplate);
  const auto row = Rows("WorldMap")[0];
  std::set<int> bosses;  // only one of them appears in a match
  for (const auto& monster : Rows("CharacterMonster")) {
    if (monster["type"] == "Boss") bosses.insert(int(monster["id"]));
  }
  int places = 0;
  double within8 = 0, within16 = 0;
  for (float x = 0; x <= row["size_x"]; x += 3) {
    for (float z = 0; z <= row["size_z"]; z += 3) {
      const Vector3 place(x, 0, z);
      // Samples the map every 3 units and skips places that are not on walkable ground.
      if (!engine::Navigation::NearestPoint(place, 0.1f, 1u << int(engine::NavArea::Walkable)))
        continue;
      // These hold the chance that nothing at all appears within the distance. Chances of 0.5 and
      // 0.4 leave 0.5 * 0.6 = 0.3, so something is there with 0.7. With no point nearby the value
      // stays 1 and the place adds 0.
      double nothingWithin8 = 1, nothingWithin16 = 1;
      for (const auto& point : row["spawn_points"]) {
        // Leaves out what a landing player cannot count on: shops, things that appear only after
        // some time, and bosses.
        const bool isThere =
            point["spawn_object"] != "Shop" && !point.contains("elapse_time") &&
            !(point["spawn_object"] == "Monster" && bosses.contains(int(point["spawn_key_value"])));
        const Vector3 thing(point["position_x"], 0, point["position_y"]);
        const float distance = (thing - place).Length();
        if (isThere && distance <= 8) nothingWithin8 *= 1 - double(point["chance"]);
        if (isThere && distance <= 16) nothingWithin16 *= 1 - double(point["chance"]);
      }
      ++places;
      within8 += 1 - nothingWithin8;
      within16 += 1 - nothingWithin16;
    }
  }
  // Guards the averages below against a mesh that covers almost nothing, and against dividing by
  // zero.
  ASSERT_GT(places, 3000);
  EXPECT_GE(within8 / places, 0.5);
  EXPECT_GE(within16 / places, 0.9);
}

TEST_F(SchoolGroundsTest, EveryBuildingHidesABetterBox) {
  std::set<int> betterBoxes;
  for (const auto& box : Rows("Reward")) {
    if (box["rarity"] != "Common") betterBoxes.insert(int(box["id"]));
  }
  const auto load =
      engine::Scenes::Current().Load("Scene/Map/SchoolGrounds/SchoolGroundsHouses_x0_z0");
  while (!load->IsDone()) Step(1);
  int houses = 0;
  for (Object* house : engine::AllRoots()) {
    // Only roots with a child named Shell count as houses.
    if (!house->Find("Shell")) continue;
    ++houses;
    const engine::Bounds walls = house->GetComponent<engine::MeshRenderer>()->WorldBounds();
    const auto points = Rows("WorldMap")[0]["spawn_points"];
    EXPECT_TRUE(std::any_of(points.begin(), points.end(), [&](const auto& point) {
      // The spawn point becomes a box without size at the height of the walls' centre, so that
      // only its place on the ground decides whether it is inside.
      return point["spawn_object"] == "Reward" && !point.contains("elapse_time") &&
             betterBoxes.contains(int(point["spawn_key_value"])) &&
             walls.Intersects({{point["position_x"], walls.center.y, point["position_y"]}, {}});
    })) << house->Name();
  }
  // Makes sure that houses were found, as the loop passes when there are none.
  EXPECT_GE(houses, 8);
}

TEST_F(SchoolGroundsTest, SectionsComeAndGoAroundThePlayer) {
  // The service with the broken bundle must run before the first section is requested.
  framework::StartServices({"Test.Map.HalfPatched"});
  const auto isThere = [](const char* cell) {
    return engine::Scenes::Current().IsLoaded(std::string("SchoolGrounds") + cell);
  };
  const auto world = Object::Create("World")->AddComponent<VornWorldStreamer>();
  // The streamers are copied below the world before AddStreamer is called.
  for (const auto& model : m_Map->MapStreamers) Object::Copy(model, &world->GetObject());
  world->AddStreamer();
  const auto player = Object::Create("Player");
  player->SetPosition({60, 0, 60});
  world->AddPlayer(player);
  Step(20);
  // The player is already near this section, but nothing loads before Active.
  EXPECT_FALSE(isThere("_x1_z1"));
  world->Active();
  EXPECT_EQ(world->Streamers()[0]->LoadingProgress(), 0);
  Step(100);
  EXPECT_EQ(world->Streamers()[0]->LoadingProgress(), 1);
  // Section _x1_z1 arrives although its bundle cannot be opened. The names without a prefix are
  // ground sections, and those with Houses belong to a second set with its own cells.
  EXPECT_TRUE(isThere("_x1_z1") && isThere("_x2_z0") && isThere("Houses_x0_z0"));
  EXPECT_FALSE(isThere("_x4_z4"));

  player->SetPosition({180, 0, 180});
  Step(100);
  EXPECT_TRUE(isThere("_x4_z4"));
  EXPECT_FALSE(isThere("_x1_z1"));

  // A section that is still loading when the player leaves must not stay.
  player->SetPosition({60, 0, 60});
  // A single step lets loading begin without giving it the time the 100 steps above had.
  Step(1);
  world->UnLoadScenes();
  Step(20);
  EXPECT_FALSE(isThere("_x1_z1") || isThere("_x4_z4") || isThere("Houses_x0_z0"));
}

}  // namespace
}  // namespace presentation

#include <gtest/gtest.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "../../framework/Services.h"
#include "battle/world/VornWorldMapObject.h"
#include "engine/content/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/navigation/Navigation.h"
#include "presentation/map/VornWorldStreamer.h"

namespace presentation {
namespace {

using engine::Object;
using engine::Vector3;

class SchoolGroundsTest : public testing::Test {
 protected:
  SchoolGroundsTest() {
    engine::Local<engine::Log>().Written.Add(this, [](const engine::LogEntry& entry) {
      EXPECT_NE(entry.Kind, engine::LogKind::Error) << entry.Text;
    });
    m_Map = engine::Assets::Current().Load<battle::VornWorldMapObject>(
        "ScriptableObject/Map/SchoolGrounds");
  }
  void Step(int frames) {
    while (frames-- > 0) m_Game.Step(0.02);
  }

  engine::Application m_Game{{.ContentFolders = {"content"}}};
  engine::Application::Scope m_Scope{m_Game};
  engine::Shared<battle::VornWorldMapObject> m_Map;
};

TEST_F(SchoolGroundsTest, EverySpawnPointCanBeWalkedTo) {
  Object::Copy(m_Map->NavMeshTemplate);
  const auto row = nlohmann::json::parse(std::ifstream("content/MasterData/WorldMap.json"))[0];
  const Vector3 start(row["spawnpoint_x"], 0, row["spawnpoint_z"]);
  ASSERT_FALSE(row["spawn_points"].empty());
  for (const auto& point : row["spawn_points"]) {
    const Vector3 goal(point["position_x"], 0, point["position_y"]);
    std::vector<Vector3> corners;
    ASSERT_TRUE(
        engine::Navigation::FindPath(start, goal, 1u << int(engine::NavArea::Walkable), corners))
        << point;
    EXPECT_LT((corners.back() - goal).Length(), 0.5f) << point;
  }
}

TEST_F(SchoolGroundsTest, SectionsComeAndGoAroundThePlayer) {
  framework::StartServices({"Zarn.Core.Resource.ZarnResourceSystem"});
  const auto isThere = [](const char* cell) {
    return engine::Scenes::Current().IsLoaded(std::string("SchoolGrounds") + cell);
  };
  const auto world = Object::Create("World")->AddComponent<VornWorldStreamer>();
  for (const auto& model : m_Map->MapStreamers) Object::Copy(model, &world->GetObject());
  world->AddStreamer();
  const auto player = Object::Create("Player");
  player->SetPosition({60, 0, 60});
  world->AddPlayer(player);
  Step(20);
  EXPECT_FALSE(isThere("_x1_z1"));
  world->Active();
  EXPECT_EQ(world->Streamers()[0]->LoadingProgress(), 0);
  Step(100);
  EXPECT_EQ(world->Streamers()[0]->LoadingProgress(), 1);
  EXPECT_TRUE(isThere("_x1_z1") && isThere("_x2_z0") && isThere("Houses_x0_z0"));
  EXPECT_FALSE(isThere("_x4_z4"));

  player->SetPosition({180, 0, 180});
  Step(100);
  EXPECT_TRUE(isThere("_x4_z4"));
  EXPECT_FALSE(isThere("_x1_z1"));

  // A section that is still on its way must not stay behind.
  player->SetPosition({60, 0, 60});
  Step(1);
  world->UnLoadScenes();
  Step(20);
  EXPECT_FALSE(isThere("_x1_z1") || isThere("_x4_z4") || isThere("Houses_x0_z0"));
}

}  // namespace
}  // namespace presentation

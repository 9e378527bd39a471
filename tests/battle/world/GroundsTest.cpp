/*
 * Tests the navigation meshes of the real ground prefabs. Survey walks over a loaded ground and
 * checks that short moves stay short and that sight works both ways. It is applied to each ground
 * with a mesh and to one strewn with random obstacles. The last test sends a walker along many
 * random paths and fails if it gets stuck. A Game must exist first, because navigation works on
 * the current application.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/math/Bounds.h"
#include "engine/math/Random.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/navigation/Navigation.h"

namespace battle {
namespace {

using engine::Navigation;
using engine::Object;
using engine::Vector3;

constexpr uint32_t Walkable = engine::NavAreaMask(engine::NavArea::Walkable);

// From every half metre, in eight directions.
void Survey() {
  const auto corners = Navigation::Triangulate().Vertices;
  // The box starts at a real corner. Starting at the origin would stretch it to a place that may
  // lie outside the ground.
  engine::Bounds area(corners.front(), Vector3::Zero);
  for (const Vector3& corner : corners) area.Encapsulate(corner);
  const auto agent = Object::Create("Walker")->AddComponent<engine::NavAgent>();
  agent->AreaMask = Walkable;
  constexpr float step = 0.1F;
  int thrown = 0, oneSided = 0;
  for (float x = std::floor(area.Min().x); x < area.Max().x; x += 0.5F) {
    for (float z = std::floor(area.Min().z); z < area.Max().z; z += 0.5F) {
      const auto place = Navigation::NearestPoint({x, area.center.y, z}, 0.1F, Walkable);
      // Spots with no walkable ground within 0.1 m are skipped.
      if (!place) continue;
      for (int i = 0; i < 8; ++i) {
        const Vector3 way = engine::Quaternion::Euler(0, float(i) * 45, 0) * Vector3::Forward;
        // Returns to the start before each direction, so that earlier steps do not add up.
        agent->Warp(*place);
        agent->Move(way * step);
        const float length = Distance(agent->GetObject().Position(), *place);
        // A wall may shorten a step of 0.1 m, but anything beyond 0.101 m means that the agent was
        // thrown. All cases are counted and only the first four are printed.
        if (length > step * 1.01F && ++thrown < 5)
          ADD_FAILURE() << length << " m from " << x << ", " << z;
        const auto other = Navigation::NearestPoint(*place + way * 2, 0.05F, Walkable);
        // Each pair is tested in both directions, so the four opposite headings would only repeat
        // it.
        if (i >= 4 || !other) continue;
        if (Navigation::CastRay(*place, *other).has_value() !=
                Navigation::CastRay(*other, *place).has_value() &&
            ++oneSided < 5) {
          ADD_FAILURE() << "only one sees the other at " << x << ", " << z << " and " << other->x
                        << ", " << other->z;
        }
      }
    }
  }
  EXPECT_EQ(thrown, 0);
  EXPECT_EQ(oneSided, 0);
}

// Loads one ground into an application of its own. The members are built before the constructor's
// body runs, in the order of their declaration, so the application is already current when the
// template is loaded.
struct Game {
  explicit Game(const std::string& ground) {
    Object::Copy(engine::Assets::Current().LoadTemplate(ground));
  }

  engine::Application Application{{.IsHeadless = true, .ContentFolders = {"content"}}};
  engine::Application::Scope Scope{Application};
};

TEST(Grounds, NobodyIsThrownAndWhoeverIsSeenSeesBack) {
  int grounds = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator("content/Prefab")) {
    if (!file.is_regular_file()) continue;
    std::ifstream stream(file.path());
    const std::string text(std::istreambuf_iterator<char>(stream), {});
    // Grounds are recognised by the mesh tag in their text, so a new one is tested without being
    // listed here.
    if (text.find("<NavMesh/>") == std::string::npos) continue;
    // Turns a file path into a template name, which starts at Prefab and has no extension.
    const std::string name = file.path().lexically_relative("content").replace_extension().string();
    SCOPED_TRACE(name);
    const Game game(name);
    Survey();
    ++grounds;
  }
  EXPECT_GE(grounds, 5);
}

TEST(Grounds, ObstaclesThatAppearLeaveThemAsFirm) {
  const Game game("Prefab/Map/LessonYard/Ground");
  engine::Random random(1);
  // The fixed seed gives the same 150 crates, each turned at random, in every run.
  for (int i = 0; i < 150; ++i) {
    const auto crate = Object::Create("Crate");
    crate->SetPlacement({random.NextFloat(4, 76), 0, random.NextFloat(4, 76)},
                        engine::Quaternion::Euler(0, random.NextFloat(0, 360), 0));
    crate->AddComponent<engine::NavObstacle>()->SetBox(
        {}, {random.NextFloat(0.2F, 3), 2, random.NextFloat(0.2F, 3)});
  }
  Survey();
}

// Bots and automatic walking only control the direction and make whole steps. They can therefore
// pass a corner at any distance.
TEST(Grounds, WalkingTowardsTheNextCornerNeverGetsStuck) {
  Game game("Prefab/Map/SchoolGrounds/Ground");
  const auto walker = Object::Create("Walker");
  walker->SetPosition({120, 0, 135});
  const auto agent = walker->AddComponent<engine::NavAgent>();
  // With no speed of its own, the agent moves only through the calls of Move below.
  agent->Speed = 0;
  agent->AreaMask = Walkable;

  constexpr float step = 0.064F;
  engine::Random random(1);
  for (int walk = 0; walk < 2500; ++walk) {
    // The area of the main building.
    if (!agent->SetDestination({random.NextFloat(95, 170), 0, random.NextFloat(120, 180)}))
      continue;
    while (agent->IsPathPending()) game.Application.Step(0.02);
    // Ends within one step of the goal, ignoring height. Whole steps could jump back and forth
    // over an exact point.
    for (int steps = 0; Distance(walker->Position().XZ(), agent->Destination().XZ()) > step;
         ++steps) {
      const Vector3 from = walker->Position();
      // Asked again at each step, because the target changes as corners are passed.
      const Vector3 corner = agent->SteeringTarget();
      agent->Move((corner - from).Normalized() * step);
      // 3000 steps are 192 m of walking, after which the walker counts as stuck.
      ASSERT_LT(steps, 3000) << "walk " << walk << " is held up at " << from.x << ", " << from.z;
    }
  }
}

}  // namespace
}  // namespace battle

/*
 * Loads the real school map headless and sends a walker on up to 2500 random ways around the main
 * building, failing if one takes too many steps. The agent only plans the path; the loop moves the
 * walker, and each way starts where the last one ended.
 */
#include <gtest/gtest.h>

#include "battle/world/VornWorldMapObject.h"
#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/math/Random.h"
#include "engine/navigation/NavAgent.h"

namespace battle {
namespace {

using engine::Vector3;

// Bots and automatic walking only control the direction and make whole steps. They can therefore
// pass a corner at any distance.
TEST(SchoolWays, WalkingTowardsTheNextCornerNeverGetsStuck) {
  engine::Application application({.IsHeadless = true, .ContentFolders = {"content"}});
  engine::Application::Scope scope(application);
  const auto map =
      engine::Assets::Current().Load<VornWorldMapObject>("ScriptableObject/Map/SchoolGrounds");
  engine::Object::Copy(map->NavMeshTemplate);
  const auto walker = engine::Object::Create("Walker");
  walker->SetPosition({120, 0, 135});
  const auto agent = walker->AddComponent<engine::NavAgent>();
  // Without a speed of its own the agent leaves the moving to the loop below.
  agent->Speed = 0;
  agent->AreaMask = engine::NavAreaMask(engine::NavArea::Walkable);

  constexpr float step = 0.064F;
  // The fixed seed repeats the same ways in each run, so a failing walk can be found again by its
  // number.
  engine::Random random(1);
  for (int walk = 0; walk < 2500; ++walk) {
    // The area of the main building.
    if (!agent->SetDestination({random.NextFloat(95, 170), 0, random.NextFloat(120, 180)}))
      continue;
    while (agent->IsPathPending()) application.Step(0.02);
    // Arrival means being within one step, since whole steps could jump back and forth over the
    // exact point.
    for (int steps = 0; Distance(walker->Position().XZ(), agent->Destination().XZ()) > step;
         ++steps) {
      const Vector3 from = walker->Position();
      const Vector3 corner = agent->SteeringTarget();
      // The step is not shortened near a corner: with 0.02 left, it aims 0.044 beyond.
      agent->Move((corner - from).Normalized() * step);
      // 3000 steps make 192 units, about twice the diagonal of the area.
      ASSERT_LT(steps, 3000) << "walk " << walk << " is held up at " << from.x << ", " << from.z;
    }
  }
}

}  // namespace
}  // namespace battle

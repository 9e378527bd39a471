/*
 * Keeps each enabled obstacle placed on each enabled mesh, whichever of the two is added first.
 * Placing an obstacle yields numbers that belong to one mesh, and they are stored because removal
 * needs them. A step in each update also gives the planners of baked meshes their new share of
 * work.
 */
#include "engine/navigation/NavWorld.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/navigation/NavMesh.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/navigation/PathPlanner.h"

namespace engine {
namespace {

std::vector<uint32_t> PutOn(NavMesh& mesh, const NavObstacle& obstacle) {
  const Object& object = obstacle.GetObject();
  // Only the turn about the y axis is passed on, so a tilt of the object is ignored.
  return mesh.Ground().AddObstacle(object.ToWorld(obstacle.Center()),
                                   Scale(object.LossyScale(), obstacle.Size()),
                                   object.EulerAngles().y);
}

}  // namespace

NavWorld::NavWorld() {
  Application::Current().AddStep(Phase::Update, [this] {
    for (NavMesh* mesh : m_Meshes) {
      // Planner() would wait for an unfinished bake and hold up the frame.
      if (mesh->IsBaked()) mesh->Planner().BeginFrame();
    }
  });
}

void NavWorld::Add(NavMesh& mesh) {
  ++m_Version;
  m_Meshes.push_back(&mesh);
  for (Standing& standing : m_Obstacles) {
    standing.Numbers.push_back({&mesh, PutOn(mesh, *standing.Obstacle)});
  }
}

void NavWorld::Remove(NavMesh& mesh) {
  std::erase(m_Meshes, &mesh);
  for (Standing& standing : m_Obstacles) {
    std::erase_if(standing.Numbers, [&](const auto& numbers) {
      if (numbers.first != &mesh) return false;
      // The predicate also clears the ground, which relies on erase_if calling it exactly once for
      // each entry.
      mesh.Ground().RemoveObstacle(numbers.second);
      return true;
    });
  }
}

void NavWorld::Add(const NavObstacle& obstacle) {
  Standing& standing = m_Obstacles.emplace_back(Standing{&obstacle, {}});
  for (NavMesh* mesh : m_Meshes) standing.Numbers.push_back({mesh, PutOn(*mesh, obstacle)});
}

void NavWorld::Remove(const NavObstacle& obstacle) {
  std::erase_if(m_Obstacles, [&](const Standing& standing) {
    if (standing.Obstacle != &obstacle) return false;
    for (const auto& [mesh, numbers] : standing.Numbers) mesh->Ground().RemoveObstacle(numbers);
    return true;
  });
}

std::optional<NavWorld::Place> NavWorld::FindNearest(const Vector3& position, float distance,
                                                     uint32_t areas) const {
  std::optional<Place> nearest;
  for (NavMesh* mesh : m_Meshes) {
    const std::optional<NavPoint> point = mesh->Ground().FindNearest(position, distance, areas);
    if (!point) continue;
    // Narrows the search for the remaining meshes: if the limit was 5 and this point is 2 away,
    // the next mesh is searched only within 2.
    distance = Distance(position, point->Position);
    nearest = Place{*point, mesh};
  }
  return nearest;
}

}  // namespace engine

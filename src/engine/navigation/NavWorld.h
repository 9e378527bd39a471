#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "engine/navigation/NavGround.h"

namespace engine {

class NavMesh;
class NavObstacle;

// The enabled navigation meshes and obstacles of one application.
class NavWorld {
 public:
  NavWorld();

  void Add(NavMesh& mesh);
  void Remove(NavMesh& mesh);
  void Add(const NavObstacle& obstacle);
  void Remove(const NavObstacle& obstacle);

  struct Place : NavPoint {
    NavMesh* Mesh = nullptr;
  };
  // The nearest place on any mesh within this distance.
  std::optional<Place> FindNearest(const Vector3& position, float distance, uint32_t areas) const;
  const std::vector<NavMesh*>& Meshes() const { return m_Meshes; }
  // Changes when a mesh was added.
  uint32_t Version() const { return m_Version; }

 private:
  struct Standing {
    const NavObstacle* Obstacle;
    // Numbers of the obstacle in each mesh.
    std::vector<std::pair<NavMesh*, std::vector<uint32_t>>> Numbers;
  };

  std::vector<NavMesh*> m_Meshes;
  std::vector<Standing> m_Obstacles;
  uint32_t m_Version = 0;
};

}  // namespace engine

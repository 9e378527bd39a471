#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "engine/navigation/NavGround.h"

namespace engine {

class NavMesh;
class NavObstacle;

// The navigation meshes and obstacles of one application that are switched on.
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
  // The nearest place on any mesh within a distance.
  std::optional<Place> FindNearest(const Vector3& position, float distance, uint32_t areas) const;
  const std::vector<NavMesh*>& Meshes() const { return m_Meshes; }
  // Differs after a mesh has come.
  uint32_t Version() const { return m_Version; }

 private:
  struct Standing {
    const NavObstacle* Obstacle;
    std::vector<std::pair<NavMesh*, std::vector<uint32_t>>> Numbers;  // by which meshes know it
  };

  std::vector<NavMesh*> m_Meshes;
  std::vector<Standing> m_Obstacles;
  uint32_t m_Version = 0;
};

}  // namespace engine

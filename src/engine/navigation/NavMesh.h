#pragma once

#include <memory>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {

class NavGround;
class PathPlanner;

// Walkable ground. It is baked when this component is first enabled, from the active NavFloor and
// NavBlock components of its object and the children. There may be several meshes.
class NavMesh : public Component {
 public:
  float AgentRadius = 0.3f;  // how far agents keep from walls

  NavMesh();
  ~NavMesh() override;
  void OnEnable() override;
  void OnDisable() override;

  // For the engine. Valid only while this component is enabled.
  NavGround& Ground() const { return *m_Ground; }
  PathPlanner& Planner() const { return *m_Planner; }

  FIELDS(AgentRadius)

 private:
  std::unique_ptr<NavGround> m_Ground;
  std::unique_ptr<PathPlanner> m_Planner;
};

}  // namespace engine

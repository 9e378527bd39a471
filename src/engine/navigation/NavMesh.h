#pragma once

#include <memory>
#include <optional>

#include "engine/core/Component.h"
#include "engine/core/Prepared.h"
#include "engine/reflect/Fields.h"

namespace engine {

class NavGround;
class PathPlanner;

// Walkable ground. It is baked from the NavFloor and NavBlock components of its object and the
// children that are active when this component is first enabled. A worker does that, and the first
// use of the ground waits for it. There may be several meshes.
class NavMesh : public Component {
 public:
  float AgentRadius = 0.3f;  // how far agents keep from walls

  void OnEnable() override;
  void OnDisable() override;

  // For the engine. Valid only while this component is enabled.
  NavGround& Ground() const;
  PathPlanner& Planner() const;
  bool IsBaked() const { return m_Baked->IsReady(); }

  FIELDS(AgentRadius)

 private:
  struct Baked;

  std::optional<Prepared<std::shared_ptr<Baked>>> m_Baked;
};

}  // namespace engine

#pragma once

#include <vector>

#include "engine/core/Ref.h"
#include "engine/navigation/PathSearch.h"

namespace engine {

class NavAgent;
class NavGround;

// Searches the paths of agents over one navigation mesh, in order of asking. A frame looks at only
// so many polygons: most paths are found at once, and what is left goes on in the next frame.
class PathPlanner {
 public:
  explicit PathPlanner(NavGround& ground);

  // The agent gets its path inside the call, or later.
  void Add(NavAgent& agent);
  void BeginFrame();

 private:
  void Work();
  // It may have given up, or have gone to another mesh.
  bool IsWaiting(const Ref<NavAgent>& agent) const;
  void Start(NavAgent& agent);
  void Finish();

  NavGround& m_Ground;
  std::vector<Ref<NavAgent>> m_Waiting;
  int m_StepsLeft = 0;  // in this frame
  bool m_IsWorking = false;
  // The search that is going on.
  PathSearch m_Search;
  Ref<NavAgent> m_Agent;
  NavPoint m_Start;
  Vector3 m_Goal;
  uint32_t m_GroundVersion = 0;
};

}  // namespace engine

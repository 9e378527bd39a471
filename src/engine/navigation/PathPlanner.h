#pragma once

#include <vector>

#include "engine/core/Ref.h"
#include "engine/navigation/PathSearch.h"

namespace engine {

class NavAgent;
class NavGround;

// Searches the paths of agents on one navigation mesh, in the order of the requests. The work in
// each frame is limited. Most paths are found at once, and long searches continue in the next
// frame.
class PathPlanner {
 public:
  explicit PathPlanner(NavGround& ground);

  // The agent may get its path before the call returns.
  void Add(NavAgent& agent);
  void BeginFrame();

 private:
  void Work();
  // False if the agent has cancelled its request or moved to another mesh.
  bool IsWaiting(const Ref<NavAgent>& agent) const;
  void Start(NavAgent& agent);
  void Finish();

  NavGround& m_Ground;
  std::vector<Ref<NavAgent>> m_Waiting;
  int m_StepsLeft = 0;  // remaining in this frame
  bool m_IsWorking = false;
  // The present search.
  PathSearch m_Search;
  Ref<NavAgent> m_Agent;
  NavPoint m_Start;
  Vector3 m_Goal;
  uint32_t m_GroundVersion = 0;
};

}  // namespace engine

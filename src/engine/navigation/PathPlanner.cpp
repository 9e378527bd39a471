#include "engine/navigation/PathPlanner.h"

#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavGround.h"
#include "engine/navigation/NavMesh.h"

namespace engine {
namespace {

constexpr int StepsInFrame = 2000;
constexpr int MaxNodes = 16384;

}  // namespace

PathPlanner::PathPlanner(NavGround& ground)
    : m_Ground(ground), m_StepsLeft(StepsInFrame), m_Search(ground.Mesh(), MaxNodes) {}

void PathPlanner::Add(NavAgent& agent) {
  m_Waiting.push_back(&agent);
  Work();
}

void PathPlanner::BeginFrame() {
  m_StepsLeft = StepsInFrame;
  Work();
}

void PathPlanner::Work() {
  // An agent that gets its path may request another one in the same call.
  if (std::exchange(m_IsWorking, true)) return;
  while (m_StepsLeft > 0 && (m_Agent || !m_Waiting.empty())) {
    if (!m_Agent) {
      const Ref<NavAgent> next = m_Waiting.front();
      m_Waiting.erase(m_Waiting.begin());
      if (IsWaiting(next)) Start(*next);
    } else if (!IsWaiting(m_Agent)) {
      m_Agent = nullptr;
    } else if (m_GroundVersion != m_Ground.Version()) {
      Start(*m_Agent);  // restarted, because it may have found polygons that no longer exist
    } else if (!m_Search.Work(m_StepsLeft)) {
      Finish();
    }
    --m_StepsLeft;
  }
  m_IsWorking = false;
}

bool PathPlanner::IsWaiting(const Ref<NavAgent>& agent) const {
  return agent && agent->IsPathPending() && agent->m_Mesh && &agent->m_Mesh->Planner() == this;
}

void PathPlanner::Start(NavAgent& agent) {
  // The ground at the start of the search may no longer exist.
  m_Agent = agent.Follow() && IsWaiting(&agent) ? &agent : nullptr;
  if (!m_Agent) return;
  m_Start = agent.Standing();
  m_Goal = agent.m_Goal;
  m_GroundVersion = m_Ground.Version();
  const auto end = m_Ground.FindNearest(m_Goal, NavAgent::Reach, agent.AreaMask);
  m_Search.Start(m_Start, end.value_or(NavPoint()), agent.AreaMask);
}

void PathPlanner::Finish() {
  const Ref<NavAgent> agent = std::exchange(m_Agent, nullptr);
  agent->m_IsPathPending = false;
  agent->TakePath(m_Start, m_Search.Finish(), m_Search.End());
  // The agent may have changed its destination.
  if (agent->m_Goal != m_Goal) agent->AskForPath();
}

}  // namespace engine

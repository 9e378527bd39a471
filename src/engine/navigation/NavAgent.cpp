/*
 * Keeps a Detour path corridor and the object's position in step. Follow compares remembered
 * versions with the current ones and then stays, slides, jumps or leaves the mesh, so it runs
 * first in Move, SetDestination and OnLateUpdate. Walking goes through SlideTo, which moves the
 * start of the corridor, and PlaceObject then copies the result to the object. Paths are requested
 * with AskForPath and arrive later in TakePath. Ground goes through m_Mesh, so whatever uses it
 * needs an agent on a mesh.
 */
#include "engine/navigation/NavAgent.h"

#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/DetourPathCorridor.h>

#include <algorithm>
#include <array>

#include "engine/core/Application.h"
#include "engine/core/Glide.h"
#include "engine/core/Object.h"
#include "engine/navigation/NavMesh.h"
#include "engine/navigation/NavWorld.h"
#include "engine/navigation/Navigation.h"
#include "engine/navigation/PathPlanner.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(NavAgent, "Engine.NavAgent");

namespace {

// A longer movement in one frame counts as a jump.
constexpr float LongestStep = 2.0f;
// A shorter distance counts as arrived.
constexpr float Slack = 0.02f;

Vector3 VectorAt(const float* numbers) {
  return {numbers[0], numbers[1], numbers[2]};
}

float FlatDistance(const Vector3& a, const Vector3& b) {
  return (a.XZ() - b.XZ()).Length();
}

// Whether a step in the direction of a corner goes beyond it.
bool Passes(Vector2 step, Vector2 corner) {
  // The factor 0.99 is the cosine of about 8 degrees, so the step must point almost exactly at the
  // corner. A corner at distance 0 never passes, because both sides are 0.
  return corner.Length() < step.Length() &&
         Dot(corner, step) > 0.99f * corner.Length() * step.Length();
}

}  // namespace

NavAgent::NavAgent() = default;
NavAgent::~NavAgent() = default;

bool NavAgent::IsOnMesh() {
  return Follow();
}

void NavAgent::Move(const Vector3& offset) {
  if (!Follow()) return;
  const Vector3 start = Position();
  // Whoever overshoots a corner of his path has to turn back, so he goes on around it.
  if (m_HasPath && Passes(offset.XZ(), (m_Corner - Position()).XZ()))
    return Walk(offset.XZ().Length());
  // Less than half of the wanted progress means that something is in the way. The rest of the
  // length is then spent on the way around it.
  SlideTo(start + offset);
  const Vector3 moved = Position() - start;
  if (Dot(moved, offset) < offset.LengthSquared() / 2) {
    const Vector3 aside = Ground().WayAround(Standing(), offset, moved, AreaMask);
    SlideTo(Position() + aside * (offset.Length() - moved.Length()));
  }
  PlaceObject();
}

bool NavAgent::Warp(const Vector3& position) {
  if (!IsActiveAndEnabled()) return false;
  const auto place = Local<NavWorld>().FindNearest(position, Reach, AreaMask);
  if (place) StandAt(*place->Mesh, *place);
  return place.has_value();
}

bool NavAgent::SetDestination(const Vector3& destination) {
  if (!Follow()) return false;
  const auto goal = Ground().FindNearest(destination, Reach, AreaMask);
  if (!goal) return false;
  // Keeps the place on the mesh, not the raw destination. While a search is pending, Destination
  // returns this one, because the corridor still ends at the old target.
  m_Goal = goal->Position;
  m_IsStopped = false;
  AskForPath();
  return true;
}

Vector3 NavAgent::Destination() {
  if (!Follow()) return GetObject().Position();
  return m_IsPathPending ? m_Goal : VectorAt(m_Corridor->getTarget());
}

Vector3 NavAgent::SteeringTarget() {
  if (!Follow()) return GetObject().Position();
  return m_HasPath ? NextCorner() : Position();
}

void NavAgent::ClearPath() {
  m_IsPathPending = m_HasPath = false;
  if (!m_Mesh) return;
  const NavPoint standing = Standing();
  // Shrinks the corridor to the polygon below the agent, so its target becomes its own position.
  m_Corridor->reset(standing.Polygon, &standing.Position.x);
}

bool NavAgent::FindPath(const Vector3& destination, std::vector<Vector3>& corners) {
  return Navigation::FindPath(Follow() ? Position() : GetObject().Position(), destination, AreaMask,
                              corners);
}

void NavAgent::OnEnable() {
  // The corridor is created once and survives disabling. Jump needs it, so it must exist first.
  if (!m_Corridor) {
    m_Corridor = std::make_unique<dtPathCorridor>();
    m_Corridor->init(PathSearch::MaxPath);
  }
  Jump(GetObject().Position());
}

void NavAgent::OnLateUpdate() {
  if (!Follow() || !m_HasPath || m_IsStopped || Speed <= 0) return;
  const Vector3 start = Position();
  Walk(Speed * Time::Delta());
  // Height is left out, so the object does not tilt on slopes. Without any movement there is no
  // direction, and the object keeps the one it has.
  const Vector3 heading(Position().x - start.x, 0, Position().z - start.z);
  if (TurnsObject && heading != Vector3::Zero) GetObject().SetForward(heading);
}

void NavAgent::OnDisable() {
  LeaveMesh();
}

bool NavAgent::Follow() {
  if (!IsActiveAndEnabled()) return false;
  if (m_Mesh && !m_Mesh->IsActiveAndEnabled()) LeaveMesh();
  // While a glide is showing, differences in position are not treated as moves.
  if (Glide::IsShowing(GetObject())) return bool(m_Mesh);
  const bool hasMoved = GetObject().PlacementVersion() != m_Placement;
  if (!m_Mesh) {
    // Away from a mesh, a new search is only worth it if the object has moved or the navigation
    // world has changed since LeaveMesh.
    if (hasMoved || m_World != Local<NavWorld>().Version()) Jump(GetObject().Position());
  } else if (m_Ground != Ground().Version() && !IsPathWhole()) {
    Jump(GetObject().Position());
  } else if (hasMoved && GetObject().Position() != Position()) {
    FollowTo(GetObject().Position());
  }
  return bool(m_Mesh);
}

bool NavAgent::IsPathWhole() {
  // Stored before the check, so each change of the ground is checked only once.
  m_Ground = Ground().Version();
  return m_Corridor->isValid(m_Corridor->getPathCount(), &Ground().Query(),
                             &Ground().Filter(AreaMask));
}

void NavAgent::FollowTo(const Vector3& position) {
  if (Distance(Position(), position) > LongestStep) return Jump(position);
  SlideTo(position);
  // If the agent could not walk to the position, it has jumped, unless the mesh ends there.
  const float missing = FlatDistance(Position(), position);
  if (missing > Slack) {
    const auto place = Local<NavWorld>().FindNearest(position, Reach, AreaMask);
    // Suppose that the slide ended 0.6 short. A nearest place 0.1 from the position lies behind an
    // obstacle, and the agent jumps there. If the nearest place is also 0.6 away, the mesh ends
    // here and the agent stays.
    if (place && FlatDistance(place->Position, position) < missing - Slack) return Jump(position);
  }
  PlaceObject();
}

void NavAgent::Jump(const Vector3& position) {
  // Read first, because StandAt and LeaveMesh both clear these flags.
  const bool hadPath = m_HasPath || m_IsPathPending;
  const auto place = Local<NavWorld>().FindNearest(position, Reach, AreaMask);
  if (!place) return LeaveMesh();
  StandAt(*place->Mesh, *place);
  if (hadPath) AskForPath();
}

void NavAgent::StandAt(NavMesh& mesh, const NavPoint& place) {
  m_Mesh = &mesh;
  m_Ground = Ground().Version();
  m_HasPath = m_IsPathPending = false;
  m_Corridor->reset(place.Polygon, &place.Position.x);
  PlaceObject();
}

void NavAgent::SlideTo(const Vector3& position) {
  // Slide updates place to where the movement ended and returns the polygons crossed on the way.
  NavPoint place = Standing();
  const auto passed = Ground().Slide(place, position - place.Position, AreaMask);
  std::array<uint32_t, PathSearch::MaxPath> path;
  int count = 1;
  path[0] = place.Polygon;
  // Copied before the reset below, which overwrites the target.
  const Vector3 end = m_HasPath ? VectorAt(m_Corridor->getTarget()) : place.Position;
  if (m_HasPath) {
    count = m_Corridor->getPathCount();
    std::copy_n(m_Corridor->getPath(), count, path.begin());
    // Joins the crossed polygons to the front of the path, so that it still begins below the
    // agent.
    count = dtMergeCorridorStartMoved(path.data(), count, PathSearch::MaxPath, passed.data(),
                                      int(passed.size()));
  }
  // Both calls are needed: reset sets the position, and setCorridor only the target and the
  // polygons.
  m_Corridor->reset(place.Polygon, &place.Position.x);
  m_Corridor->setCorridor(&end.x, path.data(), count);
}

void NavAgent::LeaveMesh() {
  m_Mesh = nullptr;
  m_HasPath = m_IsPathPending = false;
  m_World = Local<NavWorld>().Version();
  RememberPlacement();
}

void NavAgent::PlaceObject() {
  if (GetObject().Position() != Position()) GetObject().SetPosition(Position());
  // Without this, the next Follow would take the agent's own move for one by other code.
  RememberPlacement();
}

void NavAgent::RememberPlacement() {
  GetObject().LocalToWorld();  // changes are only noticed if the position was read before
  m_Placement = GetObject().PlacementVersion();
}

void NavAgent::Walk(float distance) {
  // The agent may pass several corners in a long frame.
  for (int corner = 0; corner < 16 && distance > 0; ++corner) {
    const Vector3 next = NextCorner();
    const float way = Distance(Position(), next);
    SlideTo(MoveTowards(Position(), next, distance));
    // At least Slack is used up per round, so corners at almost no distance cannot hold the loop.
    // With 0.35 to walk and a corner 0.2 away, 0.15 remains for the next one.
    distance -= std::max(way, Slack);
  }
  const Vector3 end = VectorAt(m_Corridor->getTarget());
  if (FlatDistance(Position(), end) < Slack) {
    SlideTo(end);
    ClearPath();
  }
  PlaceObject();
}

Vector3 NavAgent::NextCorner() {
  constexpr int count = 4;
  float corners[count * 3];
  unsigned char flags[count];
  int found = 0;
  // The first one that is not reached yet.
  const auto find = [&] {
    const Vector3 position = Position();
    Ground().Query().findStraightPath(&position.x, m_Corridor->getTarget(), m_Corridor->getPath(),
                                      m_Corridor->getPathCount(), corners, flags, nullptr, &found,
                                      count);
    int next = 0;
    // Skips the start and corners already reached, but stops at the last one, so there is a result
    // even at the end of the path.
    for (; next + 1 < found; ++next) {
      Vector3 corner = VectorAt(&corners[next * 3]);
      if (!(flags[next] & DT_STRAIGHTPATH_END)) corner = Ground().ExactCorner(corner);
      std::copy_n(&corner.x, 3, &corners[next * 3]);
      if (!(flags[next] & DT_STRAIGHTPATH_START) && FlatDistance(position, corner) > 0.001f) break;
    }
    return next;
  };
  int next = find();
  // The corner after the next one is often already visible. If the path runs along the edge between
  // two polygons, both sides of the edge must be checked. Otherwise the agent could return to the
  // corner endlessly.
  for (const float shift : {0.0f, 0.02f, -0.02f}) {
    const Vector3 first = VectorAt(&corners[next * 3]);
    // Far from a corner that was already chosen, the two sideways checks are skipped.
    const bool isOnTheWay = first == m_Corner && FlatDistance(Position(), first) > 0.5f;
    if (next + 1 >= found || (shift != 0 && isOnTheWay)) break;
    const Vector3 second = VectorAt(&corners[next * 3 + 3]), way = second - Position();
    // Aims 2 cm to the side, at right angles to the way.
    const Vector3 aim = second + Vector3(way.z, 0, -way.x).Normalized() * shift;
    m_Corridor->optimizePathVisibility(&aim.x, FlatDistance(Position(), aim), &Ground().Query(),
                                       &Ground().Filter(AreaMask));
    // The corridor may be shorter now, so the old corners no longer count.
    next = find();
    if (found > 0 && VectorAt(&corners[next * 3]) != first) break;
  }
  m_Corner = VectorAt(found > 0 ? &corners[next * 3] : m_Corridor->getTarget());
  return m_Corner;
}

Vector3 NavAgent::Position() const {
  return VectorAt(m_Corridor->getPos());
}

NavPoint NavAgent::Standing() const {
  return {m_Corridor->getFirstPoly(), Position()};
}

NavGround& NavAgent::Ground() const {
  return m_Mesh->Ground();
}

void NavAgent::AskForPath() {
  // While a request is waiting, a new destination only replaces m_Goal and does not queue the
  // agent twice.
  if (!std::exchange(m_IsPathPending, true)) m_Mesh->Planner().Add(*this);
}

void NavAgent::TakePath(const NavPoint& start, std::span<const uint32_t> polygons,
                        const Vector3& end) {
  // No polygons means that no path was found. The corridor then stays as it is.
  m_HasPath = !polygons.empty();
  if (!m_HasPath) return;
  // Must be read before the reset, which puts the agent back to where the search began. FollowTo
  // then brings it forward again and adjusts the path.
  const Vector3 position = Position();
  m_Corridor->reset(start.Polygon, &start.Position.x);
  m_Corridor->setCorridor(&end.x, polygons.data(), int(polygons.size()));
  // The agent may have moved in the meantime.
  if (position != start.Position) FollowTo(position);
}

}  // namespace engine

#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Vector3.h"
#include "engine/navigation/NavArea.h"
#include "engine/reflect/Fields.h"

class dtPathCorridor;

namespace engine {

class NavGround;
class NavMesh;
struct NavPoint;

// Keeps its object on the navigation mesh while it is switched on, finds paths for it and walks it
// there. Whoever sets the object's position meanwhile moves it over the mesh, along walls and not
// through them; a mesh that is not near leaves the object free. Agents do not avoid each other.
class NavAgent : public Component {
 public:
  static constexpr float Reach = 3.0f;  // how far the mesh may be to be near

  float Speed = 3.5f;  // 0: plans, and leaves the walking to others
  float Radius = 0.5f;
  uint32_t AreaMask = AllNavAreas;
  bool TurnsObject = true;  // where it walks

  NavAgent();
  ~NavAgent() override;

  bool IsOnMesh();
  // Slides along what is in the way. Does nothing away from the mesh.
  void Move(const Vector3& offset);
  // To the mesh nearest to a position, if there is any near it; the path is given up.
  bool Warp(const Vector3& position);

  // Refused, and nothing changed, away from the mesh or when the destination is.
  bool SetDestination(const Vector3& destination);
  // The place on the mesh where the path ends: as near as one can get.
  Vector3 Destination();
  // The path is still being searched; a former one goes on until then.
  bool IsPathPending() const { return m_IsPathPending; }
  bool HasPath() const { return m_HasPath; }
  // The next corner of the path; without one, where the agent stands.
  Vector3 SteeringTarget();
  void ClearPath();
  // Stands still on its path until it gets another destination or is told to go on.
  void SetStopped(bool isStopped) { m_IsStopped = isStopped; }
  bool IsStopped() const { return m_IsStopped; }
  // The corners from here to there, without going; see Navigation::FindPath.
  bool FindPath(const Vector3& destination, std::vector<Vector3>& corners);

  void OnEnable() override;
  void OnLateUpdate() override;
  void OnDisable() override;

  FIELDS(Speed, Radius, AreaMask, TurnsObject)

 private:
  friend class PathPlanner;

  // Sees what has become of the object and the mesh since the last call; false away from the mesh.
  bool Follow();
  bool IsPathWhole();
  void FollowTo(const Vector3& position);
  // Finds the mesh anew, and from there another way to where it was going.
  void Jump(const Vector3& position);
  void StandAt(NavMesh& mesh, const NavPoint& place);
  void LeaveMesh();
  void SlideTo(const Vector3& position);
  void PlaceObject();
  void RememberPlacement();
  void Walk(float distance);

  Vector3 NextCorner();
  Vector3 Position() const;
  NavPoint Standing() const;
  NavGround& Ground() const;
  void AskForPath();
  void TakePath(const NavPoint& start, std::span<const uint32_t> polygons, const Vector3& end);

  Ref<NavMesh> m_Mesh;
  std::unique_ptr<dtPathCorridor> m_Corridor;  // from where it stands to the end of its path
  Vector3 m_Goal;
  Vector3 m_Corner;  // where it was heading when last asked
  bool m_HasPath = false;
  bool m_IsPathPending = false;
  bool m_IsStopped = false;
  // As last seen.
  uint32_t m_Placement = 0;
  uint32_t m_Ground = 0;
  uint32_t m_World = 0;
};

}  // namespace engine

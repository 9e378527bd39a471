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

// Keeps its object on the navigation mesh, finds paths and walks along them. If other code sets the
// object's position, the agent still slides along walls instead of passing through them. Away from
// any mesh, the object moves freely. Agents do not avoid each other.
class NavAgent : public Component {
 public:
  static constexpr float Reach = 3.0f;  // greatest distance to a mesh that still counts as near

  float Speed = 3.5f;  // with 0 it only plans, and other code moves the object
  float Radius = 0.5f;
  uint32_t AreaMask = AllNavAreas;
  bool TurnsObject = true;  // to the direction in which it walks

  NavAgent();
  ~NavAgent() override;

  bool IsOnMesh();
  // Moves along obstacles instead of through them. Does nothing away from the mesh.
  void Move(const Vector3& offset);
  // Moves to the nearest place on a mesh and drops the path. Does nothing if no mesh is near the
  // position.
  bool Warp(const Vector3& position);

  // Returns false and changes nothing if the agent or the destination is away from the mesh.
  bool SetDestination(const Vector3& destination);
  // The end of the path on the mesh, which is as close to the destination as possible.
  Vector3 Destination();
  // True while the path is being searched. The agent follows its previous path until then.
  bool IsPathPending() const { return m_IsPathPending; }
  bool HasPath() const { return m_HasPath; }
  // The next corner of the path, or the agent's position if it has no path.
  Vector3 SteeringTarget();
  void ClearPath();
  // A stopped agent keeps its path, and continues with SetStopped(false) or a new destination.
  void SetStopped(bool isStopped) { m_IsStopped = isStopped; }
  bool IsStopped() const { return m_IsStopped; }
  // Finds a path without walking. See Navigation::FindPath.
  bool FindPath(const Vector3& destination, std::vector<Vector3>& corners);

  void OnEnable() override;
  void OnLateUpdate() override;
  void OnDisable() override;

  FIELDS(Speed, Radius, AreaMask, TurnsObject)

 private:
  friend class PathPlanner;

  // Handles changes of the object's position and of the mesh since the last call. False away from
  // the mesh.
  bool Follow();
  bool IsPathWhole();
  void FollowTo(const Vector3& position);
  // Finds the mesh at a new position, and from there a new path to the destination.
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
  std::unique_ptr<dtPathCorridor> m_Corridor;  // from its position to the end of its path
  Vector3 m_Goal;
  Vector3 m_Corner;  // last corner that it was walking to
  bool m_HasPath = false;
  bool m_IsPathPending = false;
  bool m_IsStopped = false;
  // Versions at the last call of Follow.
  uint32_t m_Placement = 0;
  uint32_t m_Ground = 0;
  uint32_t m_World = 0;
};

}  // namespace engine

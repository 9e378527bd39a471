/*
 * Collects the floors and blocks below an object as plain geometry, has a ground and its path
 * planner built from it, and registers the mesh with the application's NavWorld. The baked result
 * is kept when the component is disabled, so enabling it again only registers it. Changes to
 * AgentRadius, floors or blocks after the first enabling therefore have no effect.
 */
#include "engine/navigation/NavMesh.h"

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/navigation/NavBlock.h"
#include "engine/navigation/NavFloor.h"
#include "engine/navigation/NavGround.h"
#include "engine/navigation/NavWorld.h"
#include "engine/navigation/PathPlanner.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(NavMesh, "Engine.NavMesh");

namespace {

// A rectangle in the plane of the object's x and z axes.
NavPatch PatchOf(const Object& object, const Vector3& center, float sizeX, float sizeZ) {
  const Vector3 corner = center - Vector3(sizeX / 2, 0, sizeZ / 2);
  const Matrix4& world = object.LocalToWorld();
  return {world.MultiplyPoint(corner), world.MultiplyVector({sizeX, 0, 0}),
          world.MultiplyVector({0, 0, sizeZ})};
}

NavGeometry::Block BlockOf(const NavBlock& block, float agentRadius) {
  NavGeometry::Block shape;
  shape.Area = block.Area;
  const Object& object = block.GetObject();
  shape.Patch = PatchOf(object, block.Center, block.Size.x, block.Size.z);
  const Vector3 up = object.LocalToWorld().MultiplyVector({0, block.Size.y / 2, 0});
  const Bounds bounds = shape.Patch.GetBounds();
  // A floor on top of the box is not blocked, but one at its bottom is.
  const float slack = std::min(0.25f, std::fabs(up.y));
  // With a level box from y = 0 to 2, up.y is 1 and the slack 0.25, so the range is -0.25 to 1.75:
  // it contains a floor at 0 but not one at 2.
  shape.Bottom = bounds.Min().y - std::fabs(up.y) - slack;
  shape.Top = bounds.Max().y + std::fabs(up.y) - slack;
  // Extended by the distance that agents keep.
  const Vector3 a = Vector3(shape.Patch.SideA.x, 0, shape.Patch.SideA.z).Normalized() * agentRadius;
  const Vector3 b = Vector3(shape.Patch.SideB.x, 0, shape.Patch.SideB.z).Normalized() * agentRadius;
  // The corner moves back by one radius and each side grows by two, so the box widens equally at
  // both ends. With radius 0.3, a side from 0 to 2 then runs from -0.3 to 2.3.
  shape.Patch.Corner -= a + b;
  shape.Patch.SideA += a * 2.0f;
  shape.Patch.SideB += b * 2.0f;
  return shape;
}

}  // namespace

struct NavMesh::Baked {
  explicit Baked(const NavGeometry& geometry) : Ground(geometry) {}

  // Must be declared before Planner, which is constructed with a reference to it.
  NavGround Ground;
  PathPlanner Planner{Ground};
};

NavGround& NavMesh::Ground() const {
  return m_Baked->Get()->Ground;
}

PathPlanner& NavMesh::Planner() const {
  return m_Baked->Get()->Planner;
}

void NavMesh::OnEnable() {
  if (!m_Baked) {
    NavGeometry geometry;
    geometry.AgentRadius = AgentRadius;
    for (const Ref<NavFloor>& floor : GetObject().GetComponentsInChildren<NavFloor>()) {
      if (!floor->IsEnabled()) continue;
      geometry.Floors.push_back(
          {PatchOf(floor->GetObject(), Vector3::Zero, floor->Size.x, floor->Size.y), floor->Area});
    }
    for (const Ref<NavBlock>& block : GetObject().GetComponentsInChildren<NavBlock>()) {
      if (block->IsEnabled()) geometry.Blocks.push_back(BlockOf(*block, AgentRadius));
    }
    // The geometry is captured by value, because the local one is gone when this method returns.
    m_Baked.emplace([geometry] { return std::make_shared<Baked>(geometry); });
  }
  Local<NavWorld>().Add(*this);
}

void NavMesh::OnDisable() {
  Local<NavWorld>().Remove(*this);
}

}  // namespace engine

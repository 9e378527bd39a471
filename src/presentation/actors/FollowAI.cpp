/*
 * Pulls an object toward its target in fixed steps, turning it without tilting it, until it is
 * within Distance.
 */
#include "presentation/actors/FollowAI.h"

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace presentation {

using engine::Vector3;

REGISTER_CLASS(FollowAI, "Zarn.Vorn.AI.FollowAI");

void FollowAI::SetTarget(engine::Ref<engine::Object> target, const Vector3& position) {
  Target = target;
  MoveSpeed = 5;
  Distance = 0.6f;
  IsStartFollowing = true;
  GetObject().SetPosition(position);
}

void FollowAI::OnEnable() {
  if (Target) GetObject().SetPosition(Target->Position());
}

void FollowAI::OnFixedStep() {
  if (!Target || !IsStartFollowing) return;
  const Vector3 here = GetObject().Position();
  const Vector3 way = Target->Position() - here;
  if (way.x != 0 || way.z != 0) GetObject().SetForward({way.x, 0, way.z});
  if (Dot(way, way) <= Distance * Distance) return;
  // At speed 5 and a step of 0.02 seconds this covers a tenth of the way. The clamp keeps a long
  // step from overshooting.
  GetObject().SetPosition(here + way * engine::Clamp01(MoveSpeed * engine::Time::FixedDelta()));
}

}  // namespace presentation

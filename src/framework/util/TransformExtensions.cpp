/*
 * Sets an object's world scale and parent, resets its local transform, and orders components by
 * distance.
 */
#include "framework/util/TransformExtensions.h"

#include "engine/core/Log.h"
#include "engine/core/Scene.h"

namespace framework {

using engine::Vector3;

void TransformExtensions::SetScale(engine::Object& me, const Vector3& scale) {
  // With a local scale of 1, LossyScale gives the parents' scale alone: parents at 2 and a wanted
  // 3 give 1.5. No axis of the parents may be 0, because it divides.
  me.SetLocalScale(Vector3::One);
  const Vector3 lossy = me.LossyScale();
  me.SetLocalScale({scale.x / lossy.x, scale.y / lossy.y, scale.z / lossy.z});
}

void TransformExtensions::Normalize(engine::Object& me) {
  me.SetLocalScale(Vector3::One);
  me.SetLocalPosition(Vector3::Zero);
  me.SetLocalRotation({});
}

void TransformExtensions::SetParent(engine::Object& me, std::string_view path) {
  if (engine::Ref<engine::Object> parent = engine::FindObject(path)) {
    me.SetParent(parent);
  } else {
    engine::LogWarning("Can't find out parent!! : " + std::string(path));
  }
}

int DistanceComparer::Compare(engine::Ref<engine::Component> x,
                              engine::Ref<engine::Component> y) const {
  // Two missing components count as equal, which keeps the order consistent for sorting.
  if (!x || !y) return int(bool(x)) - int(bool(y));
  const float a = (x->GetObject().Position() - TargetPosition).LengthSquared();
  const float b = (y->GetObject().Position() - TargetPosition).LengthSquared();
  return a < b ? -1 : a > b;
}

}  // namespace framework

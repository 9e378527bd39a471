/*
 * Computes where a projectile is on its way from start to target. The curve functions build on
 * each other by repeated interpolation, and Flight::Point feeds them the eased share of the
 * elapsed time. StartPosition and TargetPosition must be set before Bend, which derives the
 * control points from them.
 */
#include "battle/skills/projectiles/Flight.h"

#include "engine/math/Quaternion.h"
#include "framework/util/VectorExtensions.h"

namespace battle {

using engine::Vector3;

Vector3 LinearPoint(const Vector3& p1, const Vector3& p2, float percent) {
  return Lerp(p1, p2, percent);
}

Vector3 QuadraticCurvePoint(const Vector3& p1, const Vector3& p2, const Vector3& p3,
                            float percent) {
  return LinearPoint(LinearPoint(p1, p2, percent), LinearPoint(p2, p3, percent), percent);
}

Vector3 CubicCurvePoint(const Vector3& p1, const Vector3& p2, const Vector3& p3, const Vector3& p4,
                        float percent) {
  return LinearPoint(QuadraticCurvePoint(p1, p2, p3, percent),
                     QuadraticCurvePoint(p2, p3, p4, percent), percent);
}

void Flight::Bend(const Vector3& tangentA, const Vector3& tangentB) {
  m_UseCurve = tangentA != Vector3::Zero || tangentB != Vector3::Zero;
  const Vector3 way = TargetPosition - StartPosition;
  // Without a horizontal direction there is nothing to turn towards, so the tangents are used
  // unturned.
  const auto turn = framework::VectorExtensions::IsZeroXZ(way)
                        ? engine::Quaternion::Identity
                        : engine::Quaternion::LookRotation(way);
  m_TangentA = StartPosition + turn * tangentA;
  m_TangentB = TargetPosition + turn * tangentB;
}

float Flight::TimeShare() const {
  const float length = Distance(StartPosition, TargetPosition);
  // The length is measured at each call, because the target can move. No speed or no length counts
  // as the full way. 3 seconds at 4 metres per second over 24 metres give 0.5.
  return Speed > 0 && length > 0 ? m_Time * Speed / length : 1;
}

Vector3 Flight::Point() const {
  const float share = engine::Ease(Ease, TimeShare());
  if (!m_UseCurve) return LinearPoint(StartPosition, TargetPosition, share);
  return CubicCurvePoint(StartPosition, m_TangentA, m_TangentB, TargetPosition, share);
}

bool Flight::HasArrived() const {
  const float time = TimeShare();
  // Full time ends the flight even if the easing gives less than 0.95 there.
  return time >= 1 || engine::Ease(Ease, time) >= 0.95f;
}

}  // namespace battle

#pragma once

#include "engine/math/Easing.h"
#include "engine/math/Vector3.h"

namespace battle {

// Points on Bezier curves. The progress is limited to 0..1.
engine::Vector3 LinearPoint(const engine::Vector3& p1, const engine::Vector3& p2, float percent);
engine::Vector3 QuadraticCurvePoint(const engine::Vector3& p1, const engine::Vector3& p2,
                                    const engine::Vector3& p3, float percent);
engine::Vector3 CubicCurvePoint(const engine::Vector3& p1, const engine::Vector3& p2,
                                const engine::Vector3& p3, const engine::Vector3& p4,
                                float percent);

// The path of a projectile from its start to its target, straight or along a curve.
class Flight {
 public:
  engine::Vector3 StartPosition;
  engine::Vector3 TargetPosition;  // may change on the way
  engine::Easing Ease = engine::Easing::Linear;
  float Speed = 0;  // metres per second along the straight line; 0 arrives at once

  // Sets the control points of the curve, relative to the start and to the target, in the direction
  // of flight.
  void Bend(const engine::Vector3& tangentA, const engine::Vector3& tangentB);
  void Advance(float seconds) { m_Time += seconds; }
  engine::Vector3 Point() const;
  // True from 95% of the way on.
  bool HasArrived() const;

 private:
  float TimeShare() const;

  engine::Vector3 m_TangentA;
  engine::Vector3 m_TangentB;
  float m_Time = 0;
  bool m_UseCurve = false;
};

}  // namespace battle

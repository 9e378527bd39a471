#pragma once

#include "engine/math/Vector3.h"

namespace engine {

// A rotation. A yaw of 0 looks along +z, and one of 90 along +x.
struct Quaternion {
  float x = 0.0f;
  float y = 0.0f;
  float z = 0.0f;
  float w = 1.0f;

  static const Quaternion Identity;

  constexpr Quaternion() = default;
  constexpr Quaternion(float x, float y, float z, float w) : x(x), y(y), z(z), w(w) {}

  // Angles in degrees. Rotates around z first, then x, then y.
  static Quaternion Euler(float x, float y, float z);
  static Quaternion Euler(const Vector3& degrees) { return Euler(degrees.x, degrees.y, degrees.z); }
  static Quaternion AngleAxis(float degrees, const Vector3& axis);
  // Looks along forward, with its upper side towards up. No rotation if forward is zero.
  static Quaternion LookRotation(const Vector3& forward, const Vector3& up = Vector3::Up);
  // The directions must have length 1 and be at right angles to each other.
  static Quaternion FromAxes(const Vector3& right, const Vector3& up, const Vector3& forward);

  // Each angle is at least 0 and below 360.
  Vector3 EulerAngles() const;
  constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
  // With length 1, or no rotation if all components are zero.
  Quaternion Normalized() const;

  constexpr bool operator==(const Quaternion&) const = default;
};

inline constexpr Quaternion Quaternion::Identity{0, 0, 0, 1};

// Rotates by b first, then by a.
constexpr Quaternion operator*(const Quaternion& a, const Quaternion& b) {
  return {
      a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
      a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

constexpr Vector3 operator*(const Quaternion& q, const Vector3& v) {
  const Vector3 axis{q.x, q.y, q.z};
  const Vector3 twice = Cross(axis, v) * 2.0f;
  return v + twice * q.w + Cross(axis, twice);
}

constexpr float Dot(const Quaternion& a, const Quaternion& b) {
  return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

// The angle between the two rotations, 0..180 degrees.
float Angle(const Quaternion& a, const Quaternion& b);
// Takes the shortest path at constant speed. t is limited to 0..1.
Quaternion Slerp(const Quaternion& from, const Quaternion& to, float t);

}  // namespace engine

/*
 * The three-component counterpart of Vector2, built in the same way: compound operators calculate,
 * and free operators change and return a copy. XY and XZ drop one component to get back to a
 * plane, and XZ is the one for distances on the ground. Angle combines Cross and Dot, while
 * Normalized, Distance and MoveTowards rest on Length.
 */
#pragma once

#include "engine/math/Vector2.h"

namespace engine {

// A point or direction in the world: x right, y up, z forward (left-handed), in metres.
struct Vector3 {
  float x = 0.0f;
  float y = 0.0f;
  float z = 0.0f;

  static const Vector3 Zero, One, Up, Down, Left, Right, Forward, Back;

  constexpr Vector3() = default;
  constexpr Vector3(float x, float y, float z = 0.0f) : x(x), y(y), z(z) {}
  // Explicit, because a Vector2 could mean XY or XZ. This one fills x and y, so a result of XZ
  // does not turn back into the same point.
  constexpr explicit Vector3(Vector2 v, float z = 0.0f) : x(v.x), y(v.y), z(z) {}

  constexpr Vector2 XY() const { return {x, y}; }
  // The position seen from above.
  constexpr Vector2 XZ() const { return {x, z}; }

  constexpr float LengthSquared() const { return x * x + y * y + z * z; }
  float Length() const { return std::sqrt(LengthSquared()); }
  // With length 1, or zero if the vector is zero.
  Vector3 Normalized() const;

  constexpr bool operator==(const Vector3&) const = default;
  constexpr Vector3 operator-() const { return {-x, -y, -z}; }
  // The braces build the whole new value before it is assigned, so v may be this same vector.
  constexpr Vector3& operator+=(const Vector3& v) { return *this = {x + v.x, y + v.y, z + v.z}; }
  constexpr Vector3& operator-=(const Vector3& v) { return *this = {x - v.x, y - v.y, z - v.z}; }
  constexpr Vector3& operator*=(float f) { return *this = {x * f, y * f, z * f}; }
  constexpr Vector3& operator/=(float f) { return *this = {x / f, y / f, z / f}; }
};

inline constexpr Vector3 Vector3::Zero{0, 0, 0};
inline constexpr Vector3 Vector3::One{1, 1, 1};
inline constexpr Vector3 Vector3::Up{0, 1, 0};
inline constexpr Vector3 Vector3::Down{0, -1, 0};
inline constexpr Vector3 Vector3::Left{-1, 0, 0};
inline constexpr Vector3 Vector3::Right{1, 0, 0};
inline constexpr Vector3 Vector3::Forward{0, 0, 1};
inline constexpr Vector3 Vector3::Back{0, 0, -1};

constexpr Vector3 operator+(Vector3 a, const Vector3& b) {
  return a += b;
}
constexpr Vector3 operator-(Vector3 a, const Vector3& b) {
  return a -= b;
}
constexpr Vector3 operator*(Vector3 v, float f) {
  return v *= f;
}
constexpr Vector3 operator*(float f, Vector3 v) {
  return v *= f;
}
constexpr Vector3 operator/(Vector3 v, float f) {
  return v /= f;
}

// Multiplies the components.
constexpr Vector3 Scale(const Vector3& a, const Vector3& b) {
  return {a.x * b.x, a.y * b.y, a.z * b.z};
}
constexpr float Dot(const Vector3& a, const Vector3& b) {
  return a.x * b.x + a.y * b.y + a.z * b.z;
}
constexpr Vector3 Cross(const Vector3& a, const Vector3& b) {
  // The result is at right angles to both inputs, and swapping them flips its sign. Right and Up
  // give (0, 0, 1), which is Forward.
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(const Vector3& a, const Vector3& b) {
  return (a - b).Length();
}
constexpr bool ApproximatelyEqual(const Vector3& a, const Vector3& b) {
  // The limit applies to the squared length, so it means a distance below 0.00001.
  return (a - b).LengthSquared() < 1e-10f;
}

constexpr Vector3 LerpUnclamped(const Vector3& from, const Vector3& to, float t) {
  return from + (to - from) * t;
}
constexpr Vector3 Lerp(const Vector3& from, const Vector3& to, float t) {
  return LerpUnclamped(from, to, Clamp01(t));
}

inline Vector3 MoveTowards(const Vector3& current, const Vector3& target, float maxStep) {
  const Vector3 way = target - current;
  const float length = way.Length();
  // The zero check matters for a negative step, which moves away from the target: without a
  // direction, it would divide by zero.
  return length <= maxStep || length == 0.0f ? target : current + way / length * maxStep;
}

// The angle between two directions, 0..180 degrees. 0 if one of them is zero.
inline float Angle(const Vector3& a, const Vector3& b) {
  // The lengths of a and b scale both arguments alike, so neither needs to have length 1. Right
  // and Up give a cross length of 1 and a dot product of 0, hence 90 degrees.
  return Atan2(Cross(a, b).Length(), Dot(a, b)) * Rad2Deg;
}

inline Vector3 Vector3::Normalized() const {
  const float length = Length();
  // Shorter vectors have no reliable direction and become zero, so callers must be ready for a
  // result without length 1.
  return length > 1e-5f ? *this / length : Zero;
}

}  // namespace engine

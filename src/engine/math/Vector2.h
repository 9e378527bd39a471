/*
 * A pair of floats with the arithmetic for it. The compound operators do the calculation, and the
 * free operators take their left operand by value, change that copy and return it. Length,
 * Distance, Normalized and MoveTowards need a square root, so they are inline and not constexpr
 * like the rest.
 */
#pragma once

#include "engine/math/Mathf.h"

namespace engine {

// A point or direction in a plane, such as the screen.
struct Vector2 {
  float x = 0.0f;
  float y = 0.0f;

  static const Vector2 Zero, One, Up, Down, Left, Right;

  constexpr Vector2() = default;
  constexpr Vector2(float x, float y) : x(x), y(y) {}

  constexpr float LengthSquared() const { return x * x + y * y; }
  float Length() const { return std::sqrt(LengthSquared()); }
  // With length 1, or zero if the vector is zero.
  Vector2 Normalized() const;

  constexpr bool operator==(const Vector2&) const = default;
  constexpr Vector2 operator-() const { return {-x, -y}; }
  constexpr Vector2& operator+=(Vector2 v) { return *this = {x + v.x, y + v.y}; }
  constexpr Vector2& operator-=(Vector2 v) { return *this = {x - v.x, y - v.y}; }
  constexpr Vector2& operator*=(float f) { return *this = {x * f, y * f}; }
  constexpr Vector2& operator/=(float f) { return *this = {x / f, y / f}; }
};

inline constexpr Vector2 Vector2::Zero{0, 0};
inline constexpr Vector2 Vector2::One{1, 1};
inline constexpr Vector2 Vector2::Up{0, 1};
inline constexpr Vector2 Vector2::Down{0, -1};
inline constexpr Vector2 Vector2::Left{-1, 0};
inline constexpr Vector2 Vector2::Right{1, 0};

constexpr Vector2 operator+(Vector2 a, Vector2 b) {
  return a += b;
}
constexpr Vector2 operator-(Vector2 a, Vector2 b) {
  return a -= b;
}
constexpr Vector2 operator*(Vector2 v, float f) {
  return v *= f;
}
constexpr Vector2 operator*(float f, Vector2 v) {
  return v *= f;
}
constexpr Vector2 operator/(Vector2 v, float f) {
  return v /= f;
}

// Multiplies the components.
constexpr Vector2 Scale(Vector2 a, Vector2 b) {
  return {a.x * b.x, a.y * b.y};
}
constexpr float Dot(Vector2 a, Vector2 b) {
  return a.x * b.x + a.y * b.y;
}
inline float Distance(Vector2 a, Vector2 b) {
  return (a - b).Length();
}
constexpr bool ApproximatelyEqual(Vector2 a, Vector2 b) {
  // Compares the squared length to save the root, so two points count as equal when they are less
  // than 0.00001 apart.
  return (a - b).LengthSquared() < 1e-10f;
}

// t is not limited here: 1.5 goes past the end by half the way.
constexpr Vector2 LerpUnclamped(Vector2 from, Vector2 to, float t) {
  return from + (to - from) * t;
}
constexpr Vector2 Lerp(Vector2 from, Vector2 to, float t) {
  return LerpUnclamped(from, to, Clamp01(t));
}

inline Vector2 MoveTowards(Vector2 current, Vector2 target, float maxStep) {
  const Vector2 way = target - current;
  const float length = way.Length();
  // Lands exactly on the target once it is within reach, so repeated steps do not swing around it.
  // From (0, 0) to (3, 4) with a step of 1, the length is 5 and the result (0.6, 0.8).
  return length <= maxStep || length == 0.0f ? target : current + way / length * maxStep;
}

inline Vector2 Vector2::Normalized() const {
  const float length = Length();
  // A length of up to 0.00001 counts as zero, so that rounding noise does not become a direction.
  return length > 1e-5f ? *this / length : Zero;
}

}  // namespace engine

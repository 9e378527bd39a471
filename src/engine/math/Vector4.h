/*
 * Four floats with componentwise arithmetic, a dot product and conversions from and to Vector3. As
 * in the smaller vectors, the free operators change a copy through the compound ones. Subtraction
 * goes one step further and adds the negated vector.
 */
#pragma once

#include "engine/math/Vector3.h"

namespace engine {

// Four numbers, for example a homogeneous point, a tangent, or shader parameters.
struct Vector4 {
  float x = 0.0f;
  float y = 0.0f;
  float z = 0.0f;
  float w = 0.0f;

  constexpr Vector4() = default;
  constexpr Vector4(float x, float y, float z, float w) : x(x), y(y), z(z), w(w) {}
  // With the default w of 0, a homogeneous vector is a direction, which translation leaves alone.
  // Pass 1 for a point.
  constexpr explicit Vector4(const Vector3& v, float w = 0.0f) : x(v.x), y(v.y), z(v.z), w(w) {}

  // Drops w without dividing by it.
  constexpr Vector3 XYZ() const { return {x, y, z}; }

  constexpr bool operator==(const Vector4&) const = default;
  constexpr Vector4 operator-() const { return {-x, -y, -z, -w}; }
  constexpr Vector4& operator+=(const Vector4& v) {
    return *this = {x + v.x, y + v.y, z + v.z, w + v.w};
  }
  constexpr Vector4& operator-=(const Vector4& v) { return *this += -v; }
  constexpr Vector4& operator*=(float f) { return *this = {x * f, y * f, z * f, w * f}; }
};

constexpr Vector4 operator+(Vector4 a, const Vector4& b) {
  return a += b;
}
constexpr Vector4 operator-(Vector4 a, const Vector4& b) {
  return a -= b;
}
constexpr Vector4 operator*(Vector4 v, float f) {
  return v *= f;
}

constexpr float Dot(const Vector4& a, const Vector4& b) {
  return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

}  // namespace engine

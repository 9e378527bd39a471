#pragma once

#include <array>

#include "engine/math/Quaternion.h"
#include "engine/math/Vector4.h"

namespace engine {

// A 4 x 4 transformation matrix, stored by columns for OpenGL.
struct Matrix4 {
  std::array<float, 16> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

  static const Matrix4 Identity;

  // Scales, then rotates, then moves.
  static Matrix4 TRS(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
  // For a camera that looks along +z. The opening angle is vertical.
  static Matrix4 Perspective(float openingDegrees, float aspect, float near, float far);
  static Matrix4 Orthographic(float left, float right, float bottom, float top, float near,
                              float far);

  constexpr float At(int row, int column) const { return m[column * 4 + row]; }
  constexpr float& At(int row, int column) { return m[column * 4 + row]; }
  constexpr Vector4 Column(int column) const {
    return {At(0, column), At(1, column), At(2, column), At(3, column)};
  }
  const float* Data() const { return m.data(); }

  // The identity if there is no inverse, for example with a scale of zero.
  Matrix4 Inverse() const;
  // Includes the perspective division.
  Vector3 MultiplyPoint(const Vector3& point) const;
  // Ignores the translation.
  Vector3 MultiplyVector(const Vector3& direction) const;

  constexpr bool operator==(const Matrix4&) const = default;
};

inline constexpr Matrix4 Matrix4::Identity{};

// Applies b first, then a.
Matrix4 operator*(const Matrix4& a, const Matrix4& b);
Vector4 operator*(const Matrix4& matrix, const Vector4& v);

}  // namespace engine

/*
 * Builds transformation and projection matrices, inverts them and applies them to points and
 * directions. Vectors are columns and stand on the right, so the matrix nearest to the vector acts
 * first. The initializer lists run down one column after another, which makes them look
 * transposed. Both projections map near to -1 and far to 1 in depth.
 */
#include "engine/math/Matrix4.h"

namespace engine {

Matrix4 Matrix4::TRS(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
  // The first three columns are the images of the axes, each stretched by its own scale. The
  // fourth is the position.
  const Vector3 right = rotation * Vector3::Right * scale.x;
  const Vector3 up = rotation * Vector3::Up * scale.y;
  const Vector3 forward = rotation * Vector3::Forward * scale.z;
  return {{right.x, right.y, right.z, 0, up.x, up.y, up.z, 0, forward.x, forward.y, forward.z, 0,
           position.x, position.y, position.z, 1}};
}

Matrix4 Matrix4::Perspective(float openingDegrees, float aspect, float near, float far) {
  const float half = openingDegrees * Deg2Rad * 0.5f;
  // The cotangent of half the opening, about 1 for 90 degrees.
  const float height = Cos(half) / Sin(half);
  const float depth = far - near;
  // The 1 in the third column copies z into w, so the later division shrinks distant things. With
  // near 1 and far 3, depth is (2z - 3) / z: -1 at z = 1 and 1 at z = 3. Near and far must differ,
  // and aspect must not be 0.
  return {{height / aspect, 0, 0, 0, 0, height, 0, 0, 0, 0, (far + near) / depth, 1, 0, 0,
           -2.0f * far * near / depth, 0}};
}

Matrix4 Matrix4::Orthographic(float left, float right, float bottom, float top, float near,
                              float far) {
  const float width = right - left;
  const float height = top - bottom;
  const float depth = far - near;
  // Scales each range to a length of 2 and centres it. From left 0 to right 800, x = 200 becomes
  // 200 * 2 / 800 - 1 = -0.5.
  return {{2.0f / width, 0, 0, 0, 0, 2.0f / height, 0, 0, 0, 0, 2.0f / depth, 0,
           -(right + left) / width, -(top + bottom) / height, -(far + near) / depth, 1}};
}

Matrix4 Matrix4::Inverse() const {
  // Determinants of 2 x 2 blocks: s for the first two columns, c for the last two.
  const auto pair = [this](int column, int a, int b) {
    return At(a, column) * At(b, column + 1) - At(b, column) * At(a, column + 1);
  };
  const float s0 = pair(0, 0, 1), s1 = pair(0, 0, 2), s2 = pair(0, 0, 3);
  const float s3 = pair(0, 1, 2), s4 = pair(0, 1, 3), s5 = pair(0, 2, 3);
  const float c0 = pair(2, 0, 1), c1 = pair(2, 0, 2), c2 = pair(2, 0, 3);
  const float c3 = pair(2, 1, 2), c4 = pair(2, 1, 3), c5 = pair(2, 2, 3);
  const float determinant = s0 * c5 - s1 * c4 + s2 * c3 + s3 * c2 - s4 * c1 + s5 * c0;
  // Only an exact 0 counts, so a tiny determinant still leads to very large values.
  if (determinant == 0.0f) return Identity;

  // Takes the column first, unlike At. The terms below therefore follow the storage order, and so
  // does their result.
  const auto a = [this](int column, int row) { return At(row, column); };
  Matrix4 inverse{
      {a(1, 1) * c5 - a(1, 2) * c4 + a(1, 3) * c3, -a(0, 1) * c5 + a(0, 2) * c4 - a(0, 3) * c3,
       a(3, 1) * s5 - a(3, 2) * s4 + a(3, 3) * s3, -a(2, 1) * s5 + a(2, 2) * s4 - a(2, 3) * s3,
       -a(1, 0) * c5 + a(1, 2) * c2 - a(1, 3) * c1, a(0, 0) * c5 - a(0, 2) * c2 + a(0, 3) * c1,
       -a(3, 0) * s5 + a(3, 2) * s2 - a(3, 3) * s1, a(2, 0) * s5 - a(2, 2) * s2 + a(2, 3) * s1,
       a(1, 0) * c4 - a(1, 1) * c2 + a(1, 3) * c0, -a(0, 0) * c4 + a(0, 1) * c2 - a(0, 3) * c0,
       a(3, 0) * s4 - a(3, 1) * s2 + a(3, 3) * s0, -a(2, 0) * s4 + a(2, 1) * s2 - a(2, 3) * s0,
       -a(1, 0) * c3 + a(1, 1) * c1 - a(1, 2) * c0, a(0, 0) * c3 - a(0, 1) * c1 + a(0, 2) * c0,
       -a(3, 0) * s3 + a(3, 1) * s1 - a(3, 2) * s0, a(2, 0) * s3 - a(2, 1) * s1 + a(2, 2) * s0}};
  for (float& value : inverse.m) value /= determinant;
  return inverse;
}

Vector3 Matrix4::MultiplyPoint(const Vector3& point) const {
  const Vector4 v = *this * Vector4{point, 1.0f};
  // Without a projection w is 1 and needs no division. A w of 0, as for a point at z = 0 under
  // Perspective, would divide by zero.
  return v.w == 1.0f || v.w == 0.0f ? v.XYZ() : v.XYZ() / v.w;
}

Vector3 Matrix4::MultiplyVector(const Vector3& direction) const {
  // A w of 0 cancels the fourth column. The scale still changes the length of the result.
  return (*this * Vector4{direction, 0.0f}).XYZ();
}

Matrix4 operator*(const Matrix4& a, const Matrix4& b) {
  Matrix4 product;
  for (int column = 0; column < 4; ++column) {
    // A column of the product is a applied to that column of b, which is why b acts first.
    const Vector4 v = a * b.Column(column);
    product.At(0, column) = v.x;
    product.At(1, column) = v.y;
    product.At(2, column) = v.z;
    product.At(3, column) = v.w;
  }
  return product;
}

Vector4 operator*(const Matrix4& matrix, const Vector4& v) {
  return matrix.Column(0) * v.x + matrix.Column(1) * v.y + matrix.Column(2) * v.z +
         matrix.Column(3) * v.w;
}

}  // namespace engine

/*
 * Converts between quaternions and angles, axes or directions, and measures and blends rotations.
 * LookRotation derives three perpendicular axes and leaves the conversion to FromAxes. Euler and
 * EulerAngles share one convention: a vector turns about z first, then x, then y. A quaternion and
 * its negative are the same rotation, which Angle and Slerp have to allow for. Input without a
 * direction or length yields the identity or zero angles.
 */
#include "engine/math/Quaternion.h"

namespace engine {

namespace {

float PositiveDegrees(double radians) {
  constexpr double Degrees = 180.0 / 3.14159265358979323846;
  const auto degrees = static_cast<float>(radians * Degrees);
  const float positive = degrees < 0.0f ? degrees + 360.0f : degrees;
  // A tiny negative angle plus 360 rounds to exactly 360 as a float, which would break the range
  // from 0 to below 360.
  return positive >= 360.0f ? 0.0f : positive;
}

}  // namespace

Quaternion Quaternion::Euler(float x, float y, float z) {
  const float half = Deg2Rad * 0.5f;
  const float sx = Sin(x * half), cx = Cos(x * half);
  const float sy = Sin(y * half), cy = Cos(y * half);
  const float sz = Sin(z * half), cz = Cos(z * half);
  // The product of the half-angle quaternions for y, x and z, multiplied out. Changing a sign or
  // the order here also requires a change in EulerAngles.
  return {cy * sx * cz + sy * cx * sz, sy * cx * cz - cy * sx * sz, cy * cx * sz - sy * sx * cz,
          cy * cx * cz + sy * sx * sz};
}

Quaternion Quaternion::AngleAxis(float degrees, const Vector3& axis) {
  const Vector3 unit = axis.Normalized();
  // The axis may have any length, but without a direction there is nothing to turn about.
  if (unit == Vector3::Zero) return Identity;
  const float half = degrees * Deg2Rad * 0.5f;
  const Vector3 v = unit * Sin(half);
  return {v.x, v.y, v.z, Cos(half)};
}

Quaternion Quaternion::LookRotation(const Vector3& forward, const Vector3& up) {
  const Vector3 ahead = forward.Normalized();
  if (ahead == Vector3::Zero) return Identity;
  Vector3 right = Cross(up.Normalized(), ahead).Normalized();
  // Up is parallel to the view or zero, so another head direction is needed. Looking straight up,
  // Back gives Vector3::Right as the right side, just like tilting up from a level view along +z.
  if (right == Vector3::Zero) {
    const bool steep = std::fabs(ahead.y) > 0.9f;
    const Vector3 head = !steep ? Vector3::Up : ahead.y > 0.0f ? Vector3::Back : Vector3::Forward;
    right = Cross(head, ahead).Normalized();
  }
  // The second cross product makes up perpendicular to the view, so the caller's up is only a
  // hint.
  return FromAxes(right, Cross(ahead, right), ahead);
}

Quaternion Quaternion::FromAxes(const Vector3& right, const Vector3& up, const Vector3& forward) {
  // Divides by the largest of the four components, which keeps the others precise.
  const float trace = right.x + up.y + forward.z;
  // The axes must be perpendicular unit vectors. Each branch yields the quaternion times four
  // times one of its components, and normalizing removes that factor. Unturned axes have a trace
  // of 3 and give 0, 0, 0, 4, thus 0, 0, 0, 1.
  Quaternion q;
  if (trace > 0.0f) {
    q = {up.z - forward.y, forward.x - right.z, right.y - up.x, 1.0f + trace};
  } else if (right.x >= up.y && right.x >= forward.z) {
    q = {1.0f + right.x - up.y - forward.z, right.y + up.x, forward.x + right.z, up.z - forward.y};
  } else if (up.y >= forward.z) {
    q = {right.y + up.x, 1.0f + up.y - right.x - forward.z, up.z + forward.y, forward.x - right.z};
  } else {
    q = {forward.x + right.z, up.z + forward.y, 1.0f + forward.z - right.x - up.y, right.y - up.x};
  }
  return q.Normalized();
}

Vector3 Quaternion::EulerAngles() const {
  const double qx = x, qy = y, qz = z, qw = w;
  const double length = qx * qx + qy * qy + qz * qz + qw * qw;
  if (length == 0.0) return Vector3::Zero;
  // Dividing by the squared length lets quaternions of other lengths work too.
  const double s = 2.0 / length;
  const double forwardX = s * (qx * qz + qw * qy);
  const double forwardY = s * (qy * qz - qw * qx);
  const double forwardZ = 1.0 - s * (qx * qx + qy * qy);
  // Never negative, so the pitch lies within 90 degrees of level: looking up by 30 degrees gives
  // 330. Euler(100, 0, 0) comes back as about 80, 180, 180, the same rotation in other angles.
  const double flat = std::sqrt(forwardX * forwardX + forwardZ * forwardZ);
  const float pitch = PositiveDegrees(std::atan2(-forwardY, flat));
  if (flat < 1e-5) {
    // When looking straight up or down, yaw and roll have the same effect. Everything is returned
    // as yaw.
    const double rightX = 1.0 - s * (qy * qy + qz * qz);
    const double rightZ = s * (qx * qz - qw * qy);
    return {pitch, PositiveDegrees(std::atan2(-rightZ, rightX)), 0.0f};
  }
  const double rightY = s * (qx * qy + qw * qz);
  const double upY = 1.0 - s * (qx * qx + qz * qz);
  // Both arguments of each arctangent contain the cosine of the pitch, which cancels out.
  return {pitch, PositiveDegrees(std::atan2(forwardX, forwardZ)),
          PositiveDegrees(std::atan2(rightY, upY))};
}

Quaternion Quaternion::Normalized() const {
  const float length = std::sqrt(Dot(*this, *this));
  if (length == 0.0f) return Identity;
  return {x / length, y / length, z / length, w / length};
}

float Angle(const Quaternion& a, const Quaternion& b) {
  const Quaternion turn = a.Inverse() * b;
  const float sine = Vector3{turn.x, turn.y, turn.z}.Length();
  // The arctangent stays precise for small turns, where an arccosine would not. The absolute value
  // picks the shorter way, so the result is 0..180.
  return 2.0f * Atan2(sine, std::fabs(turn.w)) * Rad2Deg;
}

Quaternion Slerp(const Quaternion& from, const Quaternion& to, float t) {
  t = Clamp01(t);
  const float dot = Dot(from, to);
  // A negative dot product means the long way round. Flipping the sign of one side takes the short
  // way.
  const float side = dot < 0.0f ? -1.0f : 1.0f;
  float fromShare = 1.0f - t;
  float toShare = t;
  // For very similar rotations the sines are almost 0, and linear interpolation is precise enough.
  if (std::fabs(dot) < 0.9995f) {
    const float angle = Acos(std::fabs(dot));
    const float sine = Sin(angle);
    fromShare = Sin(fromShare * angle) / sine;
    toShare = Sin(toShare * angle) / sine;
  }
  toShare *= side;
  // Linear shares cut across the arc and leave the sum slightly too short, so it is normalized.
  return Quaternion{from.x * fromShare + to.x * toShare, from.y * fromShare + to.y * toShare,
                    from.z * fromShare + to.z * toShare, from.w * fromShare + to.w * toShare}
      .Normalized();
}

}  // namespace engine

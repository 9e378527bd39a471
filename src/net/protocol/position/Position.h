#pragma once

#include <string>

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "net/transport/Message.h"

namespace net {

// A position or direction seen from above. It is sent in centimetres as 16-bit numbers, so it must
// be within 327 m of the origin.
struct Position : ZarnIUdpRakNetMessage {
  float X = 0;
  float Z = 0;

  Position() = default;
  Position(float x, float z) : X(x), Z(z) {}
  explicit Position(const engine::Vector3& point) : X(point.x), Z(point.z) {}
  FIELDS(AS(Wire::SignedHundredths, X), AS(Wire::SignedHundredths, Z))

  static const Position& Zero();
  // Returns the squared distance.
  static float Distance(const Position& a, const Position& b);
  void Copy(const Position& target);
  engine::Vector2 ToVector2() const { return {X, Z}; }
  engine::Vector3 ToVector3() const { return {X, 0, Z}; }
  std::string ToString() const;
};

struct Position3 : ZarnIUdpRakNetMessage {
  float X = 0;
  float Y = 0;
  float Z = 0;

  Position3() = default;
  Position3(float x, float y, float z) : X(x), Y(y), Z(z) {}
  explicit Position3(const engine::Vector3& point) : X(point.x), Y(point.y), Z(point.z) {}
  FIELDS(AS(Wire::SignedHundredths, X), AS(Wire::SignedHundredths, Y),
         AS(Wire::SignedHundredths, Z))

  static const Position3& Zero();
  void Copy(const Position3& target);
  engine::Vector3 ToVector3() const { return {X, Y, Z}; }
  std::string ToString() const;
};

}  // namespace net

/*
 * Implements the flat and the three-dimensional position: shared zero values, copying in place and
 * text for output.
 */
#include "net/protocol/position/Position.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"

namespace net {

REGISTER_RECORD(Position);
REGISTER_RECORD(Position3);

// The single instance is created on the first call and shared, so the reference stays valid.
const Position& Position::Zero() {
  static const Position zero;
  return zero;
}

// Without the square root, (0,0) and (3,4) give 25, not 5. Compare the result with a squared
// radius.
float Position::Distance(const Position& a, const Position& b) {
  const float x = a.X - b.X, z = a.Z - b.Z;
  return x * x + z * z;
}

void Position::Copy(const Position& target) {
  X = target.X;
  Z = target.Z;
}

std::string Position::ToString() const {
  return engine::Format("({0},{1})", X, Z);
}

const Position3& Position3::Zero() {
  static const Position3 zero;
  return zero;
}

void Position3::Copy(const Position3& target) {
  X = target.X;
  Y = target.Y;
  Z = target.Z;
}

std::string Position3::ToString() const {
  return engine::Format("({0},{1},{2})", X, Y, Z);
}

}  // namespace net

#pragma once

#include <algorithm>
#include <cmath>
#include <limits>

// Single-precision functions with the same rounding on phones and servers.
namespace engine {

inline constexpr float Pi = 3.14159265358979f;
inline constexpr float Deg2Rad = Pi / 180.0f;
inline constexpr float Rad2Deg = 180.0f / Pi;

constexpr float Clamp(float value, float min, float max) {
  return value < min ? min : value > max ? max : value;
}
constexpr int Clamp(int value, int min, int max) {
  return value < min ? min : value > max ? max : value;
}
constexpr float Clamp01(float value) {
  return Clamp(value, 0.0f, 1.0f);
}

constexpr float LerpUnclamped(float from, float to, float t) {
  return from + (to - from) * t;
}
constexpr float Lerp(float from, float to, float t) {
  return LerpUnclamped(from, to, Clamp01(t));
}

// The position of value between from and to, 0..1. 0 if from and to are equal.
constexpr float InverseLerp(float from, float to, float value) {
  return from == to ? 0.0f : Clamp01((value - from) / (to - from));
}

// 1 for zero and above, otherwise -1.
constexpr float Sign(float value) {
  return value >= 0.0f ? 1.0f : -1.0f;
}

constexpr float MoveTowards(float current, float target, float maxStep) {
  const float way = target - current;
  return (way < 0.0f ? -way : way) <= maxStep ? target : current + Sign(way) * maxStep;
}

// Wraps value into 0..length.
inline float Repeat(float value, float length) {
  return Clamp(value - std::floor(value / length) * length, 0.0f, length);
}

// Runs from 0 up to length and back again.
inline float PingPong(float value, float length) {
  return length - std::fabs(Repeat(value, length * 2.0f) - length);
}

// The shortest turn between two angles in degrees, -180..180.
inline float DeltaAngle(float from, float to) {
  const float turn = Repeat(to - from, 360.0f);
  return turn > 180.0f ? turn - 360.0f : turn;
}

// True if both are equal except for the last digits. Only zero itself is approximately zero.
inline bool Approximately(float a, float b) {
  const float tolerance = 1e-6f * std::max(std::fabs(a), std::fabs(b));
  return std::fabs(b - a) <= std::max(tolerance, std::numeric_limits<float>::min());
}

// For example, 0.5 becomes 0, and both 1.5 and 2.5 become 2.
inline double RoundHalfEven(double value) {
  const double below = std::floor(value);
  const double rest = value - below;
  if (rest != 0.5) return rest < 0.5 ? below : below + 1.0;
  return std::fmod(below, 2.0) == 0.0 ? below : below + 1.0;
}

// Math libraries differ in the last bit of a float sine. Rounding the double result removes that
// difference.
inline float Sin(float radians) {
  return static_cast<float>(std::sin(double{radians}));
}
inline float Cos(float radians) {
  return static_cast<float>(std::cos(double{radians}));
}
inline float Acos(float cosine) {
  return static_cast<float>(std::acos(double{cosine}));
}
inline float Atan2(float y, float x) {
  return static_cast<float>(std::atan2(double{y}, double{x}));
}

}  // namespace engine

#include "framework/camera/ZarnCameraSphericalCoord.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

#include "engine/text/Format.h"

namespace framework {
namespace {

float Keep(float value, float least, float most, bool loops) {
  if (!loops) return std::min(most, std::max(least, value));
  const float length = most - least;
  return length == 0 ? value : value - std::floor(value / length) * length;
}

}  // namespace

ZarnCameraSphericalCoord::ZarnCameraSphericalCoord(const engine::Vector3& offset, float minRadius,
                                                   float maxRadius, float minPolar, float maxPolar,
                                                   float minElevation, float maxElevation)
    : MinRadius(minRadius),
      MaxRadius(maxRadius),
      MinPolar(minPolar),
      MaxPolar(maxPolar),
      MinElevation(minElevation),
      MaxElevation(maxElevation) {
  FromCartesian(offset);
}

ZarnCameraSphericalCoord& ZarnCameraSphericalCoord::SetRadius(float radius) {
  m_Radius = Keep(radius, MinRadius, MaxRadius, false);
  return *this;
}

ZarnCameraSphericalCoord& ZarnCameraSphericalCoord::SetPolarAngle(float polar) {
  m_Polar = Keep(polar, MinPolar, MaxPolar, IsLoopPolar);
  return *this;
}

ZarnCameraSphericalCoord& ZarnCameraSphericalCoord::SetElevationAngle(float elevation) {
  m_Elevation = Keep(elevation, MinElevation, MaxElevation, loopElevation);
  return *this;
}

ZarnCameraSphericalCoord& ZarnCameraSphericalCoord::SetRotation(float polar, float elevation) {
  return SetPolarAngle(polar).SetElevationAngle(elevation);
}

ZarnCameraSphericalCoord& ZarnCameraSphericalCoord::FromCartesian(engine::Vector3 offset) {
  if (offset.x == 0) offset.x = std::numeric_limits<float>::denorm_min();
  SetRadius(offset.Length());
  SetPolarAngle(std::atan(offset.z / offset.x) + (offset.x < 0 ? std::numbers::pi_v<float> : 0));
  const float height = m_Radius == 0 ? 0 : std::clamp(offset.y / m_Radius, -1.0f, 1.0f);
  return SetElevationAngle(std::asin(height));
}

engine::Vector3 ZarnCameraSphericalCoord::toCartesian() const {
  const float flat = m_Radius * std::cos(m_Elevation);
  return {flat * std::cos(m_Polar), m_Radius * std::sin(m_Elevation), flat * std::sin(m_Polar)};
}

std::string ZarnCameraSphericalCoord::ToString() const {
  return engine::Format("[Radius] {0}. [Polar] {1}. [Elevation] {2}.", m_Radius, m_Polar,
                        m_Elevation);
}

}  // namespace framework

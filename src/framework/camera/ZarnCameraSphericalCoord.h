#pragma once

#include <string>

#include "engine/math/Vector3.h"

namespace framework {

// Spherical coordinates around a pivot: radius, polar angle and elevation, each within limits.
// Angles are in radians. Every setter returns the object, so that calls can be chained.
class ZarnCameraSphericalCoord {
 public:
  float MinRadius = 0, MaxRadius = 0;
  float MinPolar = 0, MaxPolar = 0;
  float MinElevation = 0, MaxElevation = 0;
  bool IsLoopPolar = true;  // The polar angle wraps around instead of being clamped.
  bool loopElevation = false;

  ZarnCameraSphericalCoord() = default;
  ZarnCameraSphericalCoord(const engine::Vector3& offset, float minRadius, float maxRadius,
                           float minPolar, float maxPolar, float minElevation, float maxElevation);

  float Radius() const { return m_Radius; }
  float Polar() const { return m_Polar; }
  float Elevation() const { return m_Elevation; }
  ZarnCameraSphericalCoord& SetRadius(float radius);
  ZarnCameraSphericalCoord& SetPolarAngle(float polar);
  ZarnCameraSphericalCoord& SetElevationAngle(float elevation);
  ZarnCameraSphericalCoord& SetRotation(float polar, float elevation);
  ZarnCameraSphericalCoord& TranslateRadius(float x) { return SetRadius(m_Radius + x); }
  ZarnCameraSphericalCoord& RotatePolarAngle(float x) { return SetPolarAngle(m_Polar + x); }
  ZarnCameraSphericalCoord& RotateElevationAngle(float x) {
    return SetElevationAngle(m_Elevation + x);
  }
  ZarnCameraSphericalCoord& Rotate(float polar, float elevation) {
    return SetRotation(m_Polar + polar, m_Elevation + elevation);
  }

  // These convert from and to an offset from the pivot.
  ZarnCameraSphericalCoord& FromCartesian(engine::Vector3 offset);
  engine::Vector3 toCartesian() const;
  std::string ToString() const;

 private:
  float m_Radius = 0;
  float m_Polar = 0;
  float m_Elevation = 0;
};

}  // namespace framework

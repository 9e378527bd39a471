#pragma once

#include <string>

#include "engine/math/Vector3.h"

namespace framework {

// A place around a pivot: how far, in which direction seen from above, and how high, both angles in
// radians and all within limits. Every setter gives the coordinate back, so that calls chain.
class ZarnCameraSphericalCoord {
 public:
  float MinRadius = 0, MaxRadius = 0;
  float MinPolar = 0, MaxPolar = 0;
  float MinElevation = 0, MaxElevation = 0;
  bool IsLoopPolar = true;  // goes round instead of stopping at its limits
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

  // From and to an offset from the pivot.
  ZarnCameraSphericalCoord& FromCartesian(engine::Vector3 offset);
  engine::Vector3 toCartesian() const;
  std::string ToString() const;

 private:
  float m_Radius = 0;
  float m_Polar = 0;
  float m_Elevation = 0;
};

}  // namespace framework

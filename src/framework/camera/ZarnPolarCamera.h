#pragma once

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "framework/camera/ZarnCameraSphericalCoord.h"

namespace framework {

// Base class of the cameras that follow a pivot.
class ZarnICamera : public engine::Component {
 public:
  virtual void SetParent(engine::Ref<engine::Object> parent) { m_Pivot = parent; }

 protected:
  engine::Ref<engine::Object> m_Pivot;
};

// An orbit camera. It looks at the pivot and eases to a new radius or angle within 1 / speed
// seconds. Angles are in degrees. Targets are not clamped, so clamp them first if the limits should
// apply.
class ZarnCameraPolarExtend : public ZarnICamera {
 public:
  float MinRadius = 4, MaxRadius = 12;
  float MinPolar = -180, MaxPolar = 180;
  float MinElev = 0, MaxElev = 90;
  float RotateSpeed = 3;
  float ZoomSpeed = 3;
  FIELDS(m_Pivot, MinRadius, MaxRadius, MinPolar, MaxPolar, MinElev, MaxElev, RotateSpeed,
         ZoomSpeed)

  // Sets the pivot and derives the coordinates from the camera's current position.
  void SetParent(engine::Ref<engine::Object> parent) override;
  void UpdateRadius(float radius) { m_Radius.GlideTo(radius); }
  void UpdatePolar(float polar) { m_Polar.GlideTo(polar); }
  void UpdateElevation(float elevation) { m_Elev.GlideTo(elevation); }
  float CurrRadius() const { return m_Radius.Current; }
  float CurrPolar() const { return m_Polar.Current; }
  float CurrElev() const { return m_Elev.Current; }
  float ClampRadius(float radius) const;
  float ClampPolar(float polar) const;  // A range of 360 degrees leaves it unchanged.
  float ClampElevation(float elevation) const;

  void OnUpdate() override;

 private:
  struct Glide {
    float Current = 0;
    float Goal = 0;
    float Factor = 0;
    bool IsRunning = false;

    void Set(float value) { Current = Goal = value; }
    void GlideTo(float goal);
    void Step(float growth);
    // Stops the glide if it has reached its goal.
    void EndAtGoal();
  };
  void Place();

  ZarnCameraSphericalCoord m_Sc;
  Glide m_Radius;
  Glide m_Polar;
  Glide m_Elev;
};

// The same camera under the class name that stand-alone rigs use.
class ZarnPolarCamera : public ZarnCameraPolarExtend {
 public:
  void SetPolar(engine::Ref<engine::Object> parent) { SetParent(parent); }
};

}  // namespace framework

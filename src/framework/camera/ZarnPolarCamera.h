#pragma once

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "framework/camera/ZarnCameraSphericalCoord.h"

namespace framework {

// A camera that stays with a pivot.
class ZarnICamera : public engine::Component {
 public:
  virtual void SetParent(engine::Ref<engine::Object> parent) { m_Pivot = parent; }

 protected:
  engine::Ref<engine::Object> m_Pivot;
};

// Keeps its object on a sphere around the pivot, looking at it, and glides to new distances and
// angles: fast at first, there within a second divided by the speed. Angles are degrees. Goals are
// taken as they come; clamp them first where the limits should hold.
class ZarnCameraPolarExtend : public ZarnICamera {
 public:
  float MinRadius = 4, MaxRadius = 12;
  float MinPolar = -180, MaxPolar = 180;
  float MinElev = 0, MaxElev = 90;
  float RotateSpeed = 3;
  float ZoomSpeed = 3;
  FIELDS(m_Pivot, MinRadius, MaxRadius, MinPolar, MaxPolar, MinElev, MaxElev, RotateSpeed,
         ZoomSpeed)

  // Begins where the object stands now.
  void SetParent(engine::Ref<engine::Object> parent) override;
  void UpdateRadius(float radius) { m_Radius.GlideTo(radius); }
  void UpdatePolar(float polar) { m_Polar.GlideTo(polar); }
  void UpdateElevation(float elevation) { m_Elev.GlideTo(elevation); }
  float CurrRadius() const { return m_Radius.Current; }
  float CurrPolar() const { return m_Polar.Current; }
  float CurrElev() const { return m_Elev.Current; }
  float ClampRadius(float radius) const;
  float ClampPolar(float polar) const;  // as it is where all directions are allowed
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
    // Once it has been used: the last step still counts.
    void EndAtGoal();
  };
  void Place();

  ZarnCameraSphericalCoord m_Sc;
  Glide m_Radius;
  Glide m_Polar;
  Glide m_Elev;
};

// The same under the name that stand-alone rigs are given.
class ZarnPolarCamera : public ZarnCameraPolarExtend {
 public:
  void SetPolar(engine::Ref<engine::Object> parent) { SetParent(parent); }
};

}  // namespace framework

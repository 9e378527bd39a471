#include "framework/camera/ZarnPolarCamera.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/math/Mathf.h"
#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(ZarnCameraPolarExtend, "Zarn.Core.Camera.ZarnCameraPolarExtend");
REGISTER_CLASS(ZarnPolarCamera, "Zarn.Core.Camera.ZarnPolarCamera");

using engine::Deg2Rad;
using engine::Rad2Deg;

void ZarnCameraPolarExtend::Glide::GlideTo(float goal) {
  Goal = goal;
  if (Goal == Current) return;
  IsRunning = true;
  Factor = 0;
}

void ZarnCameraPolarExtend::Glide::Step(float growth) {
  Factor += growth;
  Current += (Goal - Current) * std::min(Factor, 1.0f);
}

void ZarnCameraPolarExtend::Glide::EndAtGoal() {
  if (Current != Goal) return;
  IsRunning = false;
  Factor = 0;
}

void ZarnCameraPolarExtend::SetParent(engine::Ref<engine::Object> parent) {
  ZarnICamera::SetParent(parent);
  m_Sc = ZarnCameraSphericalCoord(GetObject().Position() - parent->Position(), MinRadius, MaxRadius,
                                  MinPolar * Deg2Rad, MaxPolar * Deg2Rad, MinElev * Deg2Rad,
                                  MaxElev * Deg2Rad);
  m_Radius.Set(m_Sc.Radius());
  m_Polar.Set(m_Sc.Polar() * Rad2Deg);
  m_Elev.Set(m_Sc.Elevation() * Rad2Deg);
  Place();
}

float ZarnCameraPolarExtend::ClampRadius(float radius) const {
  return std::min(MaxRadius, std::max(MinRadius, radius));
}

float ZarnCameraPolarExtend::ClampPolar(float polar) const {
  if (MaxPolar - MinPolar == 360) return polar;
  return std::min(MaxPolar, std::max(MinPolar, polar));
}

float ZarnCameraPolarExtend::ClampElevation(float elevation) const {
  return std::min(MaxElev, std::max(MinElev, elevation));
}

void ZarnCameraPolarExtend::OnUpdate() {
  if (!m_Pivot) return;
  const float seconds = engine::Time::Delta();
  bool hasMoved = false;
  for (Glide* glide : {&m_Radius, &m_Polar, &m_Elev}) {
    if (!glide->IsRunning) continue;
    hasMoved = true;
    glide->Step(seconds * (glide == &m_Radius ? ZoomSpeed : RotateSpeed));
    glide->EndAtGoal();
  }
  if (!hasMoved) return;
  m_Sc.SetRadius(m_Radius.Current).SetRotation(m_Polar.Current * Deg2Rad, m_Elev.Current * Deg2Rad);
  Place();
  GetObject().LookAt(m_Pivot->Position());
}

void ZarnCameraPolarExtend::Place() {
  GetObject().SetPosition(m_Pivot->Position() + m_Sc.toCartesian());
}

}  // namespace framework

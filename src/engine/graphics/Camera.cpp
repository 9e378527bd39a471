/*
 * Turns a camera's settings and its object's place into matrices, and converts points between
 * world, viewport and screen. The conversions rest on PictureSize, which follows Target or else
 * the window, so results change when the window is resized. WorldToClip and ViewportToWorld both
 * take the perspective opening from HalfView, which keeps them inverse to each other.
 */
#include "engine/graphics/Camera.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/device/Window.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/SeenScene.h"
#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::Camera, "Engine.Camera");

namespace engine {

Ref<Camera> Camera::Main() {
  Ref<Camera> first;
  for (Camera* camera : SeenScene::Current().Cameras()) {
    // A tagged camera wins at once, even if it draws to a texture. The first one without a target
    // is only remembered in case no tag turns up.
    if (camera->GetObject().Tag() == "MainCamera") return camera;
    if (!first && !camera->Target) first = camera;
  }
  return first;
}

Vector2 Camera::PictureSize() const {
  return Target ? Vector2(float(Target->Width()), float(Target->Height()))
                : Window::Current().Size();
}

float Camera::Aspect() const {
  const Vector2 size = PictureSize();
  return size.y > 0 ? size.x / size.y : 1;
}

Vector2 Camera::HalfView(float fieldOfView) const {
  constexpr float UsualAspect = 16.0f / 9;
  const float aspect = Aspect();
  const float height = Sin(fieldOfView * Deg2Rad / 2) / Cos(fieldOfView * Deg2Rad / 2);
  // For the window, the width never falls below that of 16:9. With 60 degrees, height is 0.577; at
  // 4:3 the width is 1.026 and the y returned is 0.77, an opening of about 75 degrees.
  const float width = height * (Target ? aspect : std::max(aspect, UsualAspect));
  return {width, width / aspect};
}

Matrix4 Camera::WorldToClip() const {
  const float top = OrthographicSize, right = top * Aspect();
  const Matrix4 lens = IsOrthographic
                           ? Matrix4::Orthographic(-right, right, -top, top, NearPlane, FarPlane)
                           : Matrix4::Perspective(2 * Atan2(HalfView().y, 1) * Rad2Deg, Aspect(),
                                                  NearPlane, FarPlane);
  const Object& object = GetObject();
  return lens * Matrix4::TRS(object.Position(), object.Rotation(), Vector3::One).Inverse();
}

Vector3 Camera::WorldToViewport(const Vector3& point) const {
  const Object& object = GetObject();
  const Vector4 clip = WorldToClip() * Vector4(point, 1);
  const float distance = Dot(point - object.Position(), object.Forward());
  // A point in the camera's own plane has no projection, so the centre stands in for it and the
  // division by zero is avoided.
  if (clip.w == 0) return {0.5f, 0.5f, distance};
  return {clip.x / clip.w * 0.5f + 0.5f, clip.y / clip.w * 0.5f + 0.5f, distance};
}

Vector3 Camera::ViewportToWorld(const Vector3& point) const {
  const float up = IsOrthographic ? OrthographicSize : point.z * HalfView().y;
  const Vector3 fromCamera{(point.x * 2 - 1) * up * Aspect(), (point.y * 2 - 1) * up, point.z};
  return GetObject().Position() + GetObject().Rotation() * fromCamera;
}

Vector3 Camera::WorldToScreen(const Vector3& point) const {
  const Vector3 viewport = WorldToViewport(point);
  return Scale(viewport, Vector3(PictureSize(), 1));
}

Ray Camera::ViewportToRay(Vector2 point) const {
  const Vector3 start = ViewportToWorld(Vector3(point, NearPlane));
  // Two points one metre apart in depth give the direction for both kinds of lens. With an
  // orthographic one they differ only along the forward axis, so the rays are parallel.
  return {start, ViewportToWorld(Vector3(point, NearPlane + 1)) - start};
}

Ray Camera::ScreenToRay(Vector2 pixel) const {
  const Vector2 size = PictureSize();
  return ViewportToRay({pixel.x / size.x, pixel.y / size.y});
}

void Camera::DrawNow() {
  Graphics::Current().DrawCamera(*this);
}

void Camera::OnEnable() {
  SeenScene::Current().Add(*this);
}

void Camera::OnDisable() {
  SeenScene::Current().Remove(*this);
}

}  // namespace engine

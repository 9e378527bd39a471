#pragma once

#include "engine/core/Component.h"
#include "engine/core/Layers.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Color.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Ray.h"
#include "engine/reflect/Enum.h"

namespace engine {

// What a camera does to its picture before it draws.
ENUM(CameraBackground, uint8_t, Sky, Color, DepthOnly, Nothing);

// Looks along its object's forward direction and draws what its layers show, to the window or to a
// texture. Cameras draw in order of depth.
class Camera : public Component {
 public:
  float FieldOfView = 60;  // degrees from bottom to top
  bool IsOrthographic = false;
  float OrthographicSize = 5;  // half the height of what is seen, in metres
  float NearPlane = 0.1f;
  float FarPlane = 500;
  float Depth = 0;
  uint32_t CullingMask = AllLayers;
  CameraBackground Background = CameraBackground::Sky;
  Color BackgroundColor{0.19f, 0.3f, 0.47f, 0};
  Shared<Texture> Target;  // none: the window
  // The share of the window's width and height that is drawn before the picture is stretched. The
  // first camera decides for all.
  float Resolution = 1;

  // The enabled camera that is tagged "MainCamera", else the first that draws to the window; none
  // where there is no such camera.
  static Ref<Camera> Main();

  // Width by height; follows the picture unless it was set.
  float Aspect() const;
  void SetAspect(float aspect) { m_Aspect = aspect; }
  void ResetAspect() { m_Aspect = 0; }

  void ShowLayer(std::string_view name) { CullingMask |= LayerMask({name}); }
  void HideLayer(std::string_view name) { CullingMask &= ~LayerMask({name}); }

  // In the viewport x and y run from 0 at the lower left to 1; on the screen they are pixels. z is
  // the distance in front of the camera, negative behind it.
  Vector3 WorldToViewport(const Vector3& point) const;
  Vector3 ViewportToWorld(const Vector3& point) const;
  Vector3 WorldToScreen(const Vector3& point) const;
  Vector3 ScreenToWorld(const Vector3& point) const;
  // From the near plane on.
  Ray ScreenToRay(Vector2 pixel) const;
  Ray ViewportToRay(Vector2 point) const;

  // From the world to the cube that the graphics device shows, each axis -1..1.
  Matrix4 WorldToClip() const;
  Vector2 PictureSize() const;

  // Draws now, outside of the frame's order; without a target or a device nothing happens.
  void DrawNow();

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(FieldOfView, IsOrthographic, OrthographicSize, NearPlane, FarPlane, Depth, CullingMask,
         Background, BackgroundColor, Target)

 private:
  float m_Aspect = 0;
};

}  // namespace engine

#pragma once

#include "engine/core/Component.h"
#include "engine/core/Layers.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Color.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Ray.h"
#include "engine/reflect/Enum.h"

namespace engine {

// What fills the picture before the camera draws.
ENUM(CameraBackground, uint8_t, Sky, Color, DepthOnly, Nothing);

// Draws everything on its layers that lies in its object's forward direction, to the window or to a
// texture. Cameras draw in the order of their depth.
class Camera : public Component {
 public:
  // The vertical opening in degrees. Scenes are framed for 16:9: a narrower window shows more above
  // and below, not less at the sides.
  float FieldOfView = 60;
  bool IsOrthographic = false;
  float OrthographicSize = 5;  // half the height of the visible area, in metres
  float NearPlane = 0.1f;
  float FarPlane = 500;
  float Depth = 0;
  uint32_t CullingMask = AllLayers;
  CameraBackground Background = CameraBackground::Sky;
  Color BackgroundColor{0.19f, 0.3f, 0.47f, 0};
  Shared<Texture> Target;  // none: the window
  // The resolution as a factor of the window's width and height. The picture is then enlarged. The
  // value of the first camera applies to all.
  float Resolution = 1;

  // The enabled camera with the tag "MainCamera", or else the first one that draws to the window.
  // None if there is neither.
  static Ref<Camera> Main();

  float Aspect() const;  // width of the picture divided by its height
  // Half the width and height of what is visible at a distance of one metre, with this field of
  // view.
  Vector2 HalfView(float fieldOfView) const;
  Vector2 HalfView() const { return HalfView(FieldOfView); }

  void ShowLayer(std::string_view name) { CullingMask |= LayerMask({name}); }
  void HideLayer(std::string_view name) { CullingMask &= ~LayerMask({name}); }

  // In the viewport, x and y run from 0 at the lower left to 1. On the screen they are pixels. z is
  // the distance in front of the camera, and negative behind it.
  Vector3 WorldToViewport(const Vector3& point) const;
  Vector3 ViewportToWorld(const Vector3& point) const;
  Vector3 WorldToScreen(const Vector3& point) const;
  // The ray starts at the near plane.
  Ray ScreenToRay(Vector2 pixel) const;
  Ray ViewportToRay(Vector2 point) const;

  // From the world to clip coordinates, in which the visible range of each axis is -1..1.
  Matrix4 WorldToClip() const;
  Vector2 PictureSize() const;

  // Draws at once instead of in the Draw phase. Does nothing without a target texture or a graphics
  // device.
  void DrawNow();

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(FieldOfView, IsOrthographic, OrthographicSize, NearPlane, FarPlane, Depth, CullingMask,
         Background, BackgroundColor, Target)
};

}  // namespace engine

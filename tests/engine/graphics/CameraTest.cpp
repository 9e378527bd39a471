/*
 * Checks how a camera turns world points into viewport points and pixels and back, and which
 * camera counts as the main one. The fixture makes an application with a window of 200 by 100
 * pixels the current one. The tests then add cameras to new objects and question them directly,
 * without running a frame.
 */
#include "engine/graphics/Camera.h"

#include <gmock/gmock.h>

#include "engine/core/Application.h"
#include "engine/core/Object.h"

namespace engine {
namespace {

MATCHER_P(IsNear, expected, "") {
  return (arg - expected).Length() < 1e-3f;
}

class CameraTest : public testing::Test {
 protected:
  Ref<Camera> Add(const char* name = "Camera") {
    return Object::Create(name)->AddComponent<Camera>();
  }

  Application m_Application{{.WindowWidth = 200, .WindowHeight = 100}};
  Application::Scope m_Scope{m_Application};
};

TEST_F(CameraTest, PointsGoToTheViewportAndBack) {
  Ref<Camera> camera = Add();
  camera->FieldOfView = 90;
  camera->GetObject().SetPosition({10, 0, 0});
  camera->GetObject().SetEulerAngles({0, 90, 0});  // looks along +x
  for (const bool isOrthographic : {false, true}) {
    camera->IsOrthographic = isOrthographic;
    // The window is twice as wide as high. At a distance of 5, a field of view of 90 degrees
    // reaches 5 up and 10 sideways, so y = 5 gives 0.5 + 5 / 10 = 1. One table serves both
    // projections because the default orthographic extent must match at that distance.
    const struct {
      Vector3 World, Viewport;
    } cases[] = {{{15, 0, 0}, {0.5f, 0.5f, 5}},
                 {{15, 5, 0}, {0.5f, 1, 5}},
                 {{15, 0, -10}, {1, 0.5f, 5}},
                 {{15, -2.5f, 5}, {0.25f, 0.25f, 5}}};
    for (const auto& [world, viewport] : cases) {
      EXPECT_THAT(camera->WorldToViewport(world), IsNear(viewport));
      EXPECT_THAT(camera->ViewportToWorld(viewport), IsNear(world));
      const Vector2 pixel{viewport.x * 200, viewport.y * 100};
      const Ray ray = camera->ScreenToRay(pixel);
      // Follows the ray to the plane with the expected x. The camera looks along +x, so
      // direction.x is not zero.
      const float distance = (world.x - ray.origin.x) / ray.direction.x;
      EXPECT_THAT(ray.At(distance), IsNear(world));
    }
  }
  EXPECT_LT(camera->WorldToViewport({5, 0, 0}).z, 0) << "behind";
}

TEST_F(CameraTest, TheMainCameraIsTaggedOrDrawsToTheWindow) {
  EXPECT_FALSE(Camera::Main());
  Ref<Camera> preview = Add();
  preview->Target = New<Texture>(8, 8);
  EXPECT_FALSE(Camera::Main());
  Ref<Camera> first = Add(), tagged = Add();
  EXPECT_EQ(Camera::Main(), first);
  tagged->GetObject().SetTag("MainCamera");
  EXPECT_EQ(Camera::Main(), tagged);
  tagged->SetEnabled(false);
  EXPECT_EQ(Camera::Main(), first);
}

}  // namespace
}  // namespace engine

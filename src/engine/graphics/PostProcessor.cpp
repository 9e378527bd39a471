/*
 * Finishes a camera's picture with ambient occlusion and colour grading. Apply looks up both
 * effects in the volumes of SeenScene, has MeasureOpenness draw a picture of half size from the
 * scene's depth, and then draws the source into the target with both mixed in. The numbers reach
 * the shaders as vectors called values, so the order in the C++ lists must match the defines in
 * the shader sources.
 */
#include "engine/graphics/PostProcessor.h"

#include <GLES3/gl3.h>

#include "engine/graphics/Camera.h"
#include "engine/graphics/ImageFilter.h"
#include "engine/graphics/PostProcess.h"
#include "engine/graphics/SceneTarget.h"
#include "engine/graphics/SeenScene.h"
#include "engine/graphics/TextureOnDevice.h"

namespace engine {
namespace {

// How open the surroundings of each pixel are. Points around it that are in front of its surface
// darken it.
constexpr const char* OcclusionSource = R"(
// Near plane, far plane, half the width and half the height that are seen at a distance of 1.
#define lens values[0]
#define radius values[1].x

vec3 pointAt(vec2 place) {
  float near = lens.x, far = lens.y;
  // In the middle of the pixel that is read, or flat ground would not be flat.
  ivec2 size = textureSize(first, 0);
  ivec2 pixel = clamp(ivec2(place * vec2(size)), ivec2(0), size - 1);
  place = (vec2(pixel) + 0.5) / vec2(size);
  float d = texelFetch(first, pixel, 0).r * 2.0 - 1.0;
  float distance = 2.0 * near * far / (far + near - d * (far - near));
  return vec3((place * 2.0 - 1.0) * lens.zw * distance, distance);
}

vec4 calculate(vec2 place) {
  vec3 here = pointAt(place);
  vec3 normal = normalize(cross(dFdy(here), dFdx(here)));
  float turn = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584)))) * 6.2832;
  float closed = 0.0;
  for (float i = 0.5; i < 8.0; i += 1.0) {
    vec2 way = vec2(cos(turn), sin(turn)) * radius * i / 8.0;
    vec3 other = pointAt(place + way / (2.0 * lens.zw * here.z)) - here;
    float nearness = max(1.0 - dot(other, other) / (radius * radius), 0.0);
    closed += max(dot(normalize(other), normal) - 0.15, 0.0) * nearness;
    turn += 2.4;
  }
  // Far away, depth is too coarse to tell.
  closed *= 1.0 - smoothstep(15.0, 40.0, here.z);
  return vec4(max(1.0 - closed / 4.0, 0.0));
})";

// The four reads around the pixel smooth the grain that the turned sample pattern leaves in the
// openness. With an openness of 0.6 and an occlusion of 0.5, the colour is multiplied by 0.8.
// Contrast pivots around 0.5, so a contrast of 2 moves 0.7 to 0.9.
constexpr const char* FinishSource = R"(
#define openness second
#define occlusion values[0].x
#define grading values[1]  // brightness, contrast, saturation, warmth

vec4 calculate(vec2 place) {
  vec4 result = texture(first, place);
  vec2 pixel = 1.0 / vec2(textureSize(openness, 0));
  float open = 0.25 * (texture(openness, place + pixel * vec2(0.5, 1.0)).r +
                       texture(openness, place + pixel * vec2(-1.0, 0.5)).r +
                       texture(openness, place + pixel * vec2(-0.5, -1.0)).r +
                       texture(openness, place + pixel * vec2(1.0, -0.5)).r);
  vec3 color = result.rgb * mix(1.0, open, occlusion);
  color = (color * grading.x - 0.5) * grading.y + 0.5;
  color = mix(vec3(dot(color, vec3(0.299, 0.587, 0.114))), color, grading.z);
  color *= vec3(1.0 + grading.w * 0.15, 1.0, 1.0 - grading.w * 0.15);
  return vec4(clamp(color, 0.0, 1.0), result.a);
})";

// The setting of the last volume. None if it is missing or turned off.
template <class T>
const T* FindActive() {
  // Later volumes overwrite earlier ones, whether or not their effect is active. So an inactive
  // effect in the last volume that has one also hides an active one before it.
  const T* found = nullptr;
  for (const PostProcessVolume* volume : SeenScene::Current().Volumes()) {
    if (const Shared<T> effect = volume->Find<T>()) found = effect.Get();
  }
  return found && found->IsActive ? found : nullptr;
}

}  // namespace

PostProcessor::PostProcessor() : m_Occlusion(OcclusionSource), m_Finish(FinishSource) {}

void PostProcessor::Apply(const Camera& camera, SceneTarget& scene, const Texture& source,
                          const Texture& target) const {
  const auto* occlusion = FindActive<AmbientOcclusion>();
  Shared<Texture> openness;
  // The shader turns depth into distance with the formula of a perspective view, which does not
  // fit an orthographic camera. Measuring selects another picture to draw into, so it comes before
  // DrawInto(target).
  if (occlusion && !camera.IsOrthographic) openness = MeasureOpenness(camera, scene, *occlusion);

  const auto* grading = FindActive<ColorGrading>();
  DrawInto(target);
  BindTexture(0, &source);
  BindTexture(1, openness.Get());
  // Without occlusion the strength is 0, and 1, 1, 1, 0 is the grading that leaves a colour as it
  // is.
  m_Finish.Draw({{openness ? occlusion->Intensity : 0, 0, 0, 0},
                 grading ? Vector4{grading->Brightness, grading->Contrast, grading->Saturation,
                                   grading->Warmth}
                         : Vector4{1, 1, 1, 0}});
}

Shared<Texture> PostProcessor::MeasureOpenness(const Camera& camera, SceneTarget& scene,
                                               const AmbientOcclusion& effect) const {
  const Vector2 size = camera.PictureSize();
  // Half of each side, rounded down, makes a quarter of the pixels: 1280 by 720 becomes 640 by
  // 360.
  const Shared<Texture> result = TemporaryPicture(int(size.x) / 2, int(size.y) / 2);
  const Vector2 view = camera.HalfView();
  // Copying the depth binds other frame buffers, so the result is selected for drawing afterwards.
  scene.CopyDepth();
  DrawInto(*result);
  scene.BindDepth(0);
  m_Occlusion.Draw({{camera.NearPlane, camera.FarPlane, view.x, view.y}, {effect.Radius, 0, 0, 0}});
  return result;
}

}  // namespace engine

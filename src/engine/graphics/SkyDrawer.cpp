/*
 * Fills the background of a view with one triangle that covers the whole screen at the greatest
 * depth. Draw turns three corners of the camera's view into direction vectors, the vertex shader
 * spreads them over the triangle, and the fragment shader makes a colour from each direction. The
 * colours come from the skybox material in the render settings, or from a built-in blue without
 * one.
 */
#include "engine/graphics/SkyDrawer.h"

#include <GLES3/gl3.h>

#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/TextureOnDevice.h"

namespace engine {
namespace {

// Vertex numbers 0, 1 and 2 give (-1,-1), (3,-1) and (-1,3), so the part inside the screen covers
// it completely. A depth equal to w puts the triangle on the far plane.
constexpr const char* VertexSource = R"(
uniform vec3 corner;  // The view's corner in front of the camera.
uniform vec3 right;
uniform vec3 up;
out vec3 direction;

void main() {
  vec2 place = vec2(gl_VertexID % 2, gl_VertexID / 2) * 4.0 - 1.0;
  direction = corner + right * (place.x * 0.5 + 0.5) + up * (place.y * 0.5 + 0.5);
  gl_Position = vec4(place, 1.0, 1.0);
})";

// The direction becomes a longitude and latitude in the picture: straight along +z reads its
// centre (0.5, 0.5), straight up its top edge. Below the horizon d.y is clamped to 0, which leaves
// the horizon or fog colour alone.
constexpr const char* FragmentSource = R"(
uniform sampler2D picture;
uniform vec3 above;
uniform vec3 horizon;
uniform vec4 fogColor;  // w: 1 where there is fog
in vec3 direction;
out vec4 result;

void main() {
  vec3 d = normalize(direction);
  vec2 place = vec2(atan(d.x, d.z) / 6.2831853 + 0.5, asin(clamp(d.y, -1.0, 1.0)) / 3.1415927 + 0.5);
  vec3 low = mix(horizon, fogColor.rgb, fogColor.w);
  vec3 color = mix(low, above, smoothstep(0.0, 1.0, pow(max(d.y, 0.0), 0.55)));
  result = vec4(color * texture(picture, place).rgb, 1.0);
})";

void SetVector(int place, const Vector3& v) {
  glUniform3f(place, v.x, v.y, v.z);
}

void SetColor(int place, const Color& color) {
  glUniform3f(place, color.r, color.g, color.b);
}

}  // namespace

// m_Shader is declared first in the class, so it exists before the uniforms are looked up.
SkyDrawer::SkyDrawer()
    : m_Shader(VertexSource, FragmentSource),
      m_Corner(m_Shader.Uniform("corner")),
      m_Right(m_Shader.Uniform("right")),
      m_Up(m_Shader.Uniform("up")),
      m_Above(m_Shader.Uniform("above")),
      m_Horizon(m_Shader.Uniform("horizon")),
      m_Fog(m_Shader.Uniform("fogColor")) {}

void SkyDrawer::Draw(const Camera& camera) const {
  const RenderSettings& settings = RenderSettings::Current();
  const Material* sky = settings.Skybox.Get();
  const Vector3 position = camera.GetObject().Position();
  const Vector3 corner = camera.ViewportToWorld({0, 0, 1});
  m_Shader.Use();
  SetVector(m_Corner, corner - position);
  SetVector(m_Right, camera.ViewportToWorld({1, 0, 1}) - corner);
  SetVector(m_Up, camera.ViewportToWorld({0, 1, 1}) - corner);
  SetColor(m_Above, sky ? sky->Color : Color(0.29f, 0.56f, 0.9f));
  SetColor(m_Horizon, sky ? sky->Emission : Color(0.8f, 0.9f, 0.97f));
  const Color& fog = settings.FogColor;
  glUniform4f(m_Fog, fog.r, fog.g, fog.b, settings.Fog ? 1 : 0);
  BindTexture(0, sky ? sky->MainTexture.Get() : nullptr);
  glBindVertexArray(m_NoVertices.Id());
  // The sky must not write depth, and later drawing needs the writing back on.
  glDepthMask(GL_FALSE);
  glDisable(GL_CULL_FACE);
  glDrawArrays(GL_TRIANGLES, 0, 3);
  glDepthMask(GL_TRUE);
}

}  // namespace engine

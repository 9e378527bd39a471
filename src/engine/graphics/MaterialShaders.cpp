/*
 * Builds the shader programs of materials from pieces of GLSL text. Get picks a variant by shader
 * kind and four flags and builds its Program on first use. Opening turns the variant into #define
 * lines, which select the fitting code in Common, VertexSource and FragmentSource. FINE variants
 * compute light and fog for each pixel; the others do so for each vertex and hand the result on in
 * tint and glow.
 */
#include "engine/graphics/MaterialShaders.h"

#include <GLES3/gl3.h>

#include "engine/graphics/MatrixBuffer.h"
#include "engine/graphics/MeshOnDevice.h"

namespace engine {
namespace {

constexpr const char* Common = R"(
layout(std140) uniform Scene {
  mat4 toClip;
  vec4 eye;
  vec4 toSun;
  vec4 sunLight;
  vec4 skyLight;
  vec4 sideLight;
  vec4 groundLight;
  vec4 fogColor;
  vec4 fogRange;
  vec4 visitor;
};
uniform vec4 values[4];
#define COLOR values[0]
#define EMISSION values[1]
#define PICTURE_SCALE values[2].xy
#define PICTURE_OFFSET values[2].zw
#define BLEND values[3].x
#define SOURCE_BLEND values[3].y
#define CUTOFF values[3].z
#if defined(LIT) || defined(TOON) || defined(CUTOUT)
#define SHADED
#endif

// Pictures and screens count brightness as eyes do; light adds up in another measure.
vec3 toLight(vec3 color) { return pow(max(color, 0.0), vec3(2.2)); }
vec3 toScreen(vec3 light) { return pow(light, vec3(1.0 / 2.2)); }

vec3 ambient(vec3 normal) {
  vec3 pole = normal.y > 0.0 ? skyLight.rgb : groundLight.rgb;
  return mix(sideLight.rgb, pole, abs(normal.y));
}

float fog(vec3 worldPosition) {
  float distance = length(worldPosition - eye.xyz);
  float density = fogRange.x * distance;
  if (fogColor.w == 1.0) {
    return clamp((distance - fogRange.y) / max(fogRange.z - fogRange.y, 0.001), 0.0, 1.0);
  }
  if (fogColor.w == 3.0) density *= density;
  return fogColor.w == 0.0 ? 0.0 : 1.0 - exp(-density);
}

// Light wraps around a little, so that no side is flat.
vec3 softLight(vec3 normal) {
  return ambient(normal) + sunLight.rgb * max((dot(normal, toSun.xyz) + 0.15) / 1.15, 0.0);
}

vec3 toonLight(vec3 normal, float sun) {
  return ambient(vec3(normal.x, normal.y * 0.5, normal.z)) + sunLight.rgb * sun;
}
)";

// A matrix takes three neighbouring texels, one for each row, and LINE_LENGTH matrices share a
// line: with a length of 100, index 205 is found at x = 5 * 3 = 15, y = 2. Skinned meshes blend
// the matrices of their bones by weight; others take one matrix for each instance. Without FINE,
// glow stays apart from tint if there is a picture, because the picture is multiplied with tint
// but not with emission and fog colour.
constexpr const char* VertexSource = R"(
layout(location = PLACE_POSITION) in vec3 position;
layout(location = PLACE_NORMAL) in vec3 normal;
layout(location = PLACE_UV) in vec2 uv;
layout(location = PLACE_COLOR) in vec4 color;
layout(location = PLACE_BONES) in uvec4 bones;
layout(location = PLACE_WEIGHTS) in vec4 weights;
uniform highp sampler2D matrices;
uniform int firstMatrix;
uniform int bonesPerVertex;
#ifdef FINE
out vec3 worldPosition;
out vec3 worldNormal;
#elif defined(PICTURE)
out vec3 glow;
#endif
out vec2 pictureUv;
out vec4 tint;

mat3x4 matrixAt(int index) {
  ivec2 place = ivec2(index % LINE_LENGTH * 3, index / LINE_LENGTH);
  return mat3x4(texelFetch(matrices, place, 0), texelFetch(matrices, place + ivec2(1, 0), 0),
                texelFetch(matrices, place + ivec2(2, 0), 0));
}

void main() {
#ifndef FINE
  vec3 worldPosition, worldNormal;
#ifndef PICTURE
  vec3 glow;
#endif
#endif
#ifdef SKINNED
  mat3x4 rows = matrixAt(firstMatrix + int(bones.x)) * weights.x;
  for (int i = 1; i < bonesPerVertex; ++i) rows += matrixAt(firstMatrix + int(bones[i])) * weights[i];
#else
  mat3x4 rows = matrixAt(firstMatrix + gl_InstanceID);
#endif
  worldPosition = vec4(position, 1.0) * rows;
  // Right also where an axis is stretched more than another.
  vec3 x = rows[0].xyz, y = rows[1].xyz, z = rows[2].xyz;
  worldNormal = normal * mat3(cross(y, z), cross(z, x), cross(x, y));
#ifdef CUTOUT
  vec3 away = worldPosition - visitor.xyz;
  float nearness = visitor.w * max(0.0, 1.0 - dot(away.xz, away.xz)) * clamp(uv.y, 0.0, 1.0);
  worldPosition.xz += away.xz * nearness * 0.5;
#endif
  pictureUv = uv * PICTURE_SCALE + PICTURE_OFFSET;
  tint = color * COLOR;
#ifdef GLOW
  tint *= EMISSION;
#endif
#ifndef FINE
  glow = vec3(0.0);
#ifdef SHADED
  vec3 unit = normalize(worldNormal);
#ifdef TOON
  vec3 light = toonLight(unit, smoothstep(-0.2, 0.4, dot(unit, toSun.xyz)) * 0.85);
#else
  vec3 light = softLight(unit);
#endif
  tint.rgb *= toScreen(light);
  glow = EMISSION.rgb * 0.6;
#endif
  float haze = fog(worldPosition);
  tint.rgb *= 1.0 - haze;
#ifndef ADDITIVE
  glow = mix(glow, fogColor.rgb, haze);
#endif
#ifndef PICTURE
  tint.rgb += glow;
#endif
#endif
  gl_Position = toClip * vec4(worldPosition, 1.0);
#ifdef OUTLINE
  // All of it lies half a metre before the feet, so that flowers and kerbs hide nothing.
  vec3 feet = vec4(0.0, 0.0, 0.0, 1.0) * matrixAt(firstMatrix);
  vec4 near = toClip * vec4(feet + normalize(eye.xyz - feet) * 0.5, 1.0);
  gl_Position.z = near.z / near.w * gl_Position.w;
#endif
})";

// EXPLORED returns early and keeps its own alpha: with COLOR.a = 1, a seen value of 1 gives 0, and
// full red alone gives 1 - 0.5 = 0.5. Of the others, those that do not blend write alpha 1. TOON
// keeps its alpha if SOURCE_BLEND is 5, the value that Material::IsTransparent also tests, so both
// must change together.
constexpr const char* FragmentSource = R"(
uniform sampler2D picture;
#ifdef FINE
in vec3 worldPosition;
in vec3 worldNormal;
#elif defined(PICTURE)
in vec3 glow;
#endif
in vec2 pictureUv;
in vec4 tint;
out vec4 result;

void main() {
#ifdef PICTURE
  vec4 surface = texture(picture, pictureUv);
#else
  vec4 surface = vec4(1.0);
#endif
#ifdef EXPLORED
  float seen = mix(surface.b, surface.g, BLEND);
  result = vec4(EMISSION.rgb, COLOR.a * (1.0 - max(seen, surface.r * 0.5)));
  return;
#endif
  surface *= tint;
#ifdef CUTOUT
  if (surface.a < CUTOFF) discard;
#endif
#ifdef FINE
#ifdef SHADED
  vec3 normal = normalize(worldNormal);
#ifdef CUTOUT
  if (!gl_FrontFacing) normal = -normal;
#endif
#ifdef TOON
  float facing = dot(normal, toSun.xyz);
  float sun = smoothstep(-0.02, 0.06, facing) * 0.75 + smoothstep(0.55, 0.62, facing) * 0.12;
  vec3 light = toonLight(normal, sun);
  float edge = 1.0 - max(dot(normal, normalize(eye.xyz - worldPosition)), 0.0);
  light += skyLight.rgb * smoothstep(0.62, 0.78, edge) * (0.25 + 0.35 * max(normal.y, 0.0));
#else
  vec3 light = softLight(normal);
#endif
  surface.rgb = toScreen(toLight(surface.rgb) * light + toLight(EMISSION.rgb));
#endif
#ifdef ADDITIVE
  surface.rgb *= 1.0 - fog(worldPosition);
#else
  surface.rgb = mix(surface.rgb, fogColor.rgb, fog(worldPosition));
#endif
#elif defined(PICTURE)
  surface.rgb += glow;
#endif
  result = surface;
#if !defined(TRANSPARENT) && !defined(ADDITIVE) && !defined(GLOW)
#ifdef TOON
  if (SOURCE_BLEND != 5.0)
#endif
    result.a = 1.0;
#endif
})";

std::string Define(const std::string& name, int value) {
  return "#define " + name + " " + std::to_string(value) + "\n";
}

// The name of the kind in capitals becomes a define, such as TOON, so a renamed enum value needs
// the same change in the #ifdef lines. The defines stand before Common, which already tests them.
// Both stages get the same ones, so that their out and in variables match.
std::string Opening(const MaterialShaders::Variant& variant) {
  std::string kind = EnumText(variant.Kind);
  for (char& letter : kind) letter = char(std::toupper(letter));
  return Define(kind, 1) + (variant.IsSkinned ? Define("SKINNED", 1) : "") +
         (variant.HasPicture ? Define("PICTURE", 1) : "") +
         (variant.IsFine ? Define("FINE", 1) : "") +
         (variant.IsOutline ? Define("OUTLINE", 1) : "") +
         Define("LINE_LENGTH", MatrixBuffer::LineLength) + Define("PLACE_POSITION", PlacePosition) +
         Define("PLACE_NORMAL", PlaceNormal) + Define("PLACE_UV", PlaceUv) +
         Define("PLACE_COLOR", PlaceColor) + Define("PLACE_BONES", PlaceBones) +
         Define("PLACE_WEIGHTS", PlaceWeights) + Common;
}

}  // namespace

MaterialShaders::Program::Program(const Variant& variant)
    : Shaders(Opening(variant) + VertexSource, Opening(variant) + FragmentSource),
      Values(Shaders.Uniform("values")),
      FirstMatrix(Shaders.Uniform("firstMatrix")),
      BonesPerVertex(Shaders.Uniform("bonesPerVertex")) {
  // glUniform1i acts on the program in use, so Use comes first. The texture units stay with the
  // program and are set just once.
  Shaders.Use();
  Shaders.UseBlock("Scene", SceneBlock);
  glUniform1i(Shaders.Uniform("picture"), UnitPicture);
  glUniform1i(Shaders.Uniform("matrices"), UnitMatrices);
}

// The first request for a variant compiles it and therefore needs a current context. The reference
// stays valid afterwards, because an existing program is not replaced here.
const MaterialShaders::Program& MaterialShaders::Get(const Variant& variant) {
  std::unique_ptr<Program>& program =
      m_Programs[int(variant.Kind)][variant.IsSkinned][variant.HasPicture][variant.IsFine]
                [variant.IsOutline];
  if (!program) program = std::make_unique<Program>(variant);
  return *program;
}

}  // namespace engine

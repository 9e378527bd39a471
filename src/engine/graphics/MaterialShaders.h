#pragma once

#include <memory>

#include "engine/graphics/Material.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/math/Matrix4.h"

namespace engine {

// What all shaders know of the scene and the camera, laid out as they read it.
struct SceneValues {
  Matrix4 ToClip;
  Vector4 Eye;          // w: seconds since the start
  Vector4 ToSun;        // its direction
  Vector4 SunLight;     // this and the next three as light adds up, not as screens show it
  Vector4 SkyLight;     // from above
  Vector4 SideLight;    // from the horizon
  Vector4 GroundLight;  // from below
  Vector4 FogColor;     // w: 0 none, else as FogMode counts
  Vector4 FogRange;     // density, start, end
  Vector4 Visitor;      // "_Position": somebody whom plants make room for; w: 0 nobody
};

// The programs that draw materials, each compiled when it is first used.
class MaterialShaders {
 public:
  struct Variant {
    Shader Kind;
    bool IsSkinned;
    bool HasPicture;
    bool IsFine;  // Light and fog are worked out for each pixel, not for each vertex.
    bool IsOutline;
  };
  struct Program {
    explicit Program(const Variant& variant);
    ShaderProgram Shaders;
    int Values;
    int FirstMatrix;
    int BonesPerVertex;
  };

  const Program& Get(const Variant& variant);

  // Where textures are selected, beside those of canvases, and the scene's values.
  enum Unit { UnitPicture = 0, UnitMatrices = 2 };
  static constexpr unsigned SceneBlock = 0;

 private:
  std::unique_ptr<Program> m_Programs[16][2][2][2][2];
};

}  // namespace engine

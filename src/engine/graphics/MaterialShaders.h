#pragma once

#include <memory>

#include "engine/graphics/Material.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/math/Matrix4.h"

namespace engine {

// The values of scene and camera for all shaders. The layout must match that in the shaders.
struct SceneValues {
  Matrix4 ToClip;
  Vector4 Eye;          // w: seconds since the start
  Vector4 ToSun;        // direction to the sun
  Vector4 SunLight;     // this and the next three are linear values, not screen colours
  Vector4 SkyLight;     // from above
  Vector4 SideLight;    // from the horizon
  Vector4 GroundLight;  // from below
  Vector4 FogColor;     // w: 0 for no fog, otherwise the FogMode
  Vector4 FogRange;     // density, start, end
  Vector4 Visitor;      // "_Position", from which plants bend away; w: 0 for none
};

// The shader programs for materials. Each one is compiled on first use.
class MaterialShaders {
 public:
  struct Variant {
    Shader Kind;
    bool IsSkinned;
    bool HasPicture;
    bool IsFine;  // light and fog are calculated for each pixel and not only for each vertex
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

  // The texture units of pictures and matrices, in addition to those for canvases and scene values.
  enum Unit { UnitPicture = 0, UnitMatrices = 2 };
  static constexpr unsigned SceneBlock = 0;

 private:
  std::unique_ptr<Program> m_Programs[16][2][2][2][2];
};

}  // namespace engine

#include "engine/graphics/Material.h"

#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::Material, "Engine.Material");

namespace engine {

bool Material::IsTransparent() const {
  constexpr float sourceAlpha = 5;
  return Shader >= engine::Shader::Transparent || SourceBlend == sourceAlpha;
}

}  // namespace engine

/*
 * Decides by the order of the Shader values, so those that blend must stay at Transparent or after
 * it.
 */
#include "engine/graphics/Material.h"

#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::Material, "Engine.Material");

namespace engine {

bool Material::IsTransparent() const {
  constexpr float sourceAlpha = 5;
  const bool isFading = Shader == engine::Shader::Toon && SourceBlend == sourceAlpha;
  return isFading || Shader >= engine::Shader::Transparent;
}

}  // namespace engine

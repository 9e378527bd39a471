#pragma once

#include "engine/graphics/ShaderValues.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace engine {

// How a surface is drawn.
ENUM(Shader, uint8_t,
     Lit,          // by sun and surroundings
     Toon,         // the same in two steps, for figures
     Unlit,        // as its picture is
     Cutout,       // lit, without the parts of little alpha; seen from both sides
     Transparent,  // unlit, what lies behind shows through; seen from both sides
     Additive,     // unlit, brightens what lies behind
     Glow,         // transparent, in its emission colour
     Explored);    // black where the picture is not green, grey where red; blends from blue

// The look of a surface. Shared by all who use the same file: renderers make copies of their own.
class Material : public Asset, public ShaderValues {
 public:
  engine::Shader Shader = engine::Shader::Lit;
  Shared<Texture> MainTexture;

  // What lies behind is seen through it.
  bool IsTransparent() const;

  FIELDS(Shader, MainTexture, Color, Emission, TextureScale, TextureOffset, Blend, SourceBlend,
         Cutoff)
};

}  // namespace engine

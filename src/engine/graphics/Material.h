#pragma once

#include "engine/graphics/ShaderValues.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace engine {

// How a surface is drawn.
ENUM(Shader, uint8_t,
     Lit,          // by the sun and the ambient light
     Toon,         // like Lit but in two steps of brightness, for characters
     Unlit,        // shows the picture unchanged
     Cutout,       // lit, without the parts whose alpha is low; visible from both sides
     Transparent,  // unlit and blended with what is behind; visible from both sides
     Additive,     // unlit and added to what is behind
     Glow,         // transparent, in the emission colour
     // For the fog on the map: black where the picture is not green, grey where it is red.
     Explored);

// How a surface looks. Everybody who uses the same file shares the material. Use
// Renderer::OwnMaterial to change it for one renderer.
class Material : public Asset, public ShaderValues {
 public:
  engine::Shader Shader = engine::Shader::Lit;
  Shared<Texture> MainTexture;

  // Whether things behind the surface are visible.
  bool IsTransparent() const;

  FIELDS(Shader, MainTexture, Color, Emission, TextureScale, TextureOffset, Blend, SourceBlend,
         Cutoff)
};

}  // namespace engine

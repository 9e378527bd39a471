#pragma once

#include <cstdint>
#include <string_view>

#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/math/Vector4.h"

namespace engine {

// The values that a material passes to its shader. Each one also has the name by which shaders know
// it. Other names are ignored, and read as zero.
struct ShaderValues {
  engine::Color Color = engine::Color::White;     // "_Color"
  engine::Color Emission = engine::Color::Black;  // "_EmissionColor"; may be brighter than white
  Vector2 TextureScale{1, 1};                     // "_MainTex_ST": scale, then offset
  Vector2 TextureOffset;
  float Blend = 0;        // "_Blend": progress from one state of the picture to the next
  float SourceBlend = 1;  // "_SrcBlendTCP2": with 5, toons blend with what is behind
  float Cutoff = 0.5f;    // "_Cutoff": parts with less alpha are not drawn
  float Reserved = 0;

  void SetVector(std::string_view name, const Vector4& value);
  void SetColor(std::string_view name, const engine::Color& value);
  void SetFloat(std::string_view name, float value) { SetVector(name, {value, 0, 0, 0}); }
  Vector4 GetVector(std::string_view name) const;
  engine::Color GetColor(std::string_view name) const;
};

// Values of one renderer that replace those of its materials.
class ShaderOverrides {
 public:
  void SetVector(std::string_view name, const Vector4& value);
  void SetColor(std::string_view name, const Color& value);
  Vector4 GetVector(std::string_view name) const { return m_Values.GetVector(name); }
  Color GetColor(std::string_view name) const { return m_Values.GetColor(name); }
  void Clear() { *this = {}; }

  bool IsEmpty() const { return m_Set == 0; }
  void PutOver(ShaderValues& values) const;

 private:
  ShaderValues m_Values;
  uint32_t m_Set = 0;
};

}  // namespace engine

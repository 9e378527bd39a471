/*
 * Gives access to the fields of ShaderValues by their shader names. A table maps each name to an
 * offset and a size, and the setters and getters copy that many bytes between the field and a
 * Vector4. ShaderOverrides also remembers which names were set, so that PutOver replaces just
 * those.
 */
#include "engine/graphics/ShaderValues.h"

#include <cstddef>
#include <cstring>

namespace engine {
namespace {

struct Known {
  std::string_view Name;
  std::size_t Offset;
  std::size_t Size;
};

// The position in this table is also the bit in m_Set, so there is room for 32 entries. No size
// may exceed that of a Vector4. _MainTex_ST covers TextureScale and TextureOffset together, which
// must stay next to each other.
constexpr Known All[] = {
    {"_Color", offsetof(ShaderValues, Color), sizeof(Color)},
    {"_EmissionColor", offsetof(ShaderValues, Emission), sizeof(Color)},
    {"_MainTex_ST", offsetof(ShaderValues, TextureScale), 2 * sizeof(Vector2)},
    {"_Blend", offsetof(ShaderValues, Blend), sizeof(float)},
    {"_SrcBlendTCP2", offsetof(ShaderValues, SourceBlend), sizeof(float)},
    {"_Cutoff", offsetof(ShaderValues, Cutoff), sizeof(float)},
};

const Known* Find(std::string_view name) {
  for (const Known& known : All) {
    if (known.Name == name) return &known;
  }
  return nullptr;
}

char* Place(ShaderValues& values, const Known& known) {
  return reinterpret_cast<char*>(&values) + known.Offset;
}

const char* Place(const ShaderValues& values, const Known& known) {
  return reinterpret_cast<const char*>(&values) + known.Offset;
}

Vector4 ToVector(const Color& color) {
  return {color.r, color.g, color.b, color.a};
}

}  // namespace

void ShaderValues::SetVector(std::string_view name, const Vector4& value) {
  if (const Known* known = Find(name)) std::memcpy(Place(*this, *known), &value, known->Size);
}

void ShaderValues::SetColor(std::string_view name, const engine::Color& value) {
  SetVector(name, ToVector(value));
}

Vector4 ShaderValues::GetVector(std::string_view name) const {
  Vector4 value;
  // A field of one float fills just x, and the rest keeps its initial value.
  if (const Known* known = Find(name)) std::memcpy(&value, Place(*this, *known), known->Size);
  return value;
}

Color ShaderValues::GetColor(std::string_view name) const {
  const Vector4 value = GetVector(name);
  return {value.x, value.y, value.z, value.w};
}

void ShaderOverrides::SetVector(std::string_view name, const Vector4& value) {
  const Known* known = Find(name);
  if (known == nullptr) return;
  m_Values.SetVector(name, value);
  // _Cutoff is at position 5, so it sets the bit worth 32.
  m_Set |= 1u << (known - All);
}

void ShaderOverrides::SetColor(std::string_view name, const Color& value) {
  SetVector(name, ToVector(value));
}

void ShaderOverrides::PutOver(ShaderValues& values) const {
  for (const Known& known : All) {
    if (m_Set & 1u << (&known - All)) {
      std::memcpy(Place(values, known), Place(m_Values, known), known.Size);
    }
  }
}

}  // namespace engine

#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "engine/core/Object.h"

namespace engine {

struct ValueType;

// A place on an object, or on a component of it, that clips write to.
class AnimatedMember {
 public:
  using Numbers = std::array<float, 4>;

  // As ClipCurve names it. A part behind the name, as in "rotation.x", sets which of the numbers is
  // meant; -1 means all. Not found: not valid.
  static AnimatedMember Find(Object& object, std::string_view name, int& part);

  bool IsValid() const { return m_Kind != Kind::None; }
  bool operator==(const AnimatedMember& other) const;

  // How many numbers it holds; 0: something else, which goes by its type.
  int Width() const { return m_Width; }
  bool IsRotation() const { return m_Kind == Kind::Rotation; }
  const ValueType& Type() const { return *m_Type; }

  // Angles in degrees for a rotation.
  Numbers Read() const;
  void Write(const Numbers& numbers);
  Quaternion Rotation() const { return m_Object ? m_Object->LocalRotation() : Quaternion(); }
  void Turn(const Quaternion& rotation);
  void Copy(void* to) const;
  void Assign(const void* value);

 private:
  enum class Kind : uint8_t { None, Position, Rotation, Scale, Active, Member };

  Kind m_Kind = Kind::None;
  int m_Width = 0;
  const ValueType* m_Type = nullptr;
  Ref<Object> m_Object;
  Ref<Component> m_Component;
  void* m_Value = nullptr;  // within the component
};

}  // namespace engine

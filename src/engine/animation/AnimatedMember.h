#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "engine/core/Object.h"

namespace engine {

struct ValueType;

// A value of an object or of one of its components that clips change.
class AnimatedMember {
 public:
  using Numbers = std::array<float, 4>;

  // The name is written as in ClipCurve. If it ends in a part, as in "rotation.x", `part` becomes
  // the index of that number, and otherwise -1. The result is not valid if there is no such member.
  static AnimatedMember Find(Object& object, std::string_view name, int& part);

  bool IsValid() const { return m_Kind != Kind::None; }
  bool operator==(const AnimatedMember& other) const;

  // How many numbers the value has. 0 if it does not consist of numbers.
  int Width() const { return m_Width; }
  bool IsRotation() const { return m_Kind == Kind::Rotation; }
  const ValueType& Type() const { return *m_Type; }

  // A rotation is read as angles in degrees.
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
  void* m_Value = nullptr;  // address in the component
};

}  // namespace engine

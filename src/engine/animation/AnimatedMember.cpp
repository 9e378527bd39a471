/*
 * Resolves a dotted name to a place in an object or component once, and then reads and writes the
 * value there. Values of up to four floats go through Read and Write, others through Copy and
 * Assign, and a rotation can also be handled as a quaternion. The raw address of a component's
 * member is followed only while the reference to that component is set.
 */
#include "engine/animation/AnimatedMember.h"

#include <cstring>
#include <string>

#include "engine/reflect/Class.h"
#include "engine/reflect/Describe.h"

namespace engine {
namespace {

// The index of a part: 0 for "x" or "r", up to 3 for "w" or "a". -1 if the name is not a part.
int PartOf(std::string_view name) {
  if (name.size() != 1) return -1;
  for (std::string_view letters : {"xyzw", "rgba"}) {
    const std::size_t part = letters.find(name[0]);
    if (part != std::string_view::npos) return int(part);
  }
  return -1;
}

// Cuts "Light.Color.r" into the result "Light" and the rest "Color.r". Without a dot, the whole
// name is returned and nothing is left.
std::string_view CutFirst(std::string_view& name) {
  const std::size_t dot = name.find('.');
  const std::string_view first = name.substr(0, dot);
  name.remove_prefix(dot == std::string_view::npos ? name.size() : dot + 1);
  return first;
}

}  // namespace

AnimatedMember AnimatedMember::Find(Object& object, std::string_view name, int& part) {
  AnimatedMember found;
  found.m_Object = &object;
  const std::string_view first = CutFirst(name);
  if (first == "position" || first == "rotation" || first == "scale") {
    found.m_Kind = first == "position"   ? Kind::Position
                   : first == "rotation" ? Kind::Rotation
                                         : Kind::Scale;
    found.m_Type = &TypeOf<Vector3>();
    found.m_Width = 3;
  } else if (first == "active") {
    found.m_Kind = Kind::Active;
    found.m_Type = &TypeOf<bool>();
  } else if (const Class* wanted = Class::Find(first)) {
    const std::string_view member = CutFirst(name);
    for (Component* component : object.Components()) {
      const Class* actual = component->GetClass();
      if (actual == nullptr || !actual->IsA(wanted->Type())) continue;
      const Field* field = actual->Fields().Find(member);
      if (field == nullptr) field = actual->Fields().Find("m_" + std::string(member));
      // The first component of the wanted class decides; later ones are not searched if the field
      // is missing here.
      if (field == nullptr) break;
      found.m_Kind = Kind::Member;
      found.m_Type = field->Type;
      const ValueKind kind = field->Type->Kind;
      // `Numbers` has room for four floats, or 16 bytes. Larger values keep the width 0 and can
      // only be copied whole.
      if (kind == ValueKind::Float || (kind == ValueKind::Floats && field->Type->Size <= 16)) {
        found.m_Width = int(field->Type->Size / sizeof(float));
      }
      found.m_Component = component;
      // The field is located from the start of the whole object. A Component pointer need not
      // point there, so the cast finds it.
      found.m_Value = field->In(dynamic_cast<void*>(component));
      break;
    }
  }
  part = PartOf(name);
  // What is left of the name must be a part that the value has: "position.w" gives 3, which is not
  // below the width 3, so the result is invalid.
  if (!name.empty() && (part < 0 || part >= found.m_Width)) found.m_Kind = Kind::None;
  return found;
}

// The part is not compared, so the results for "rotation.x" and "rotation.y" on one object are
// equal.
bool AnimatedMember::operator==(const AnimatedMember& other) const {
  return m_Kind == other.m_Kind && m_Object == other.m_Object && m_Value == other.m_Value;
}

AnimatedMember::Numbers AnimatedMember::Read() const {
  Numbers numbers{};
  if (!m_Object) return numbers;
  const auto put = [&](const Vector3& v) { numbers = {v.x, v.y, v.z}; };
  if (m_Kind == Kind::Position) put(m_Object->LocalPosition());
  if (m_Kind == Kind::Rotation) put(m_Object->LocalEulerAngles());
  if (m_Kind == Kind::Scale) put(m_Object->LocalScale());
  if (m_Component) std::memcpy(numbers.data(), m_Value, m_Width * sizeof(float));
  return numbers;
}

void AnimatedMember::Write(const Numbers& numbers) {
  if (!m_Object) return;
  const Vector3 vector(numbers[0], numbers[1], numbers[2]);
  if (m_Kind == Kind::Position) m_Object->SetLocalPosition(vector);
  if (m_Kind == Kind::Rotation) m_Object->SetLocalEulerAngles(vector);
  if (m_Kind == Kind::Scale) m_Object->SetLocalScale(vector);
  // Equal bytes are not written again, so OnAnimated is called only when something has changed.
  // With the width 0 nothing is compared, and the method returns here.
  if (!m_Component || std::memcmp(m_Value, numbers.data(), m_Width * sizeof(float)) == 0) return;
  std::memcpy(m_Value, numbers.data(), m_Width * sizeof(float));
  m_Component->OnAnimated();
}

void AnimatedMember::Turn(const Quaternion& rotation) {
  if (m_Object) m_Object->SetLocalRotation(rotation);
}

void AnimatedMember::Copy(void* to) const {
  if (m_Kind == Kind::Active && m_Object) *static_cast<bool*>(to) = m_Object->IsActive();
  if (m_Component) m_Type->Assign(to, m_Value);
}

void AnimatedMember::Assign(const void* value) {
  if (m_Component) {
    m_Type->Assign(m_Value, value);
    m_Component->OnAnimated();
  } else if (m_Kind == Kind::Active && m_Object) {
    m_Object->SetActive(*static_cast<const bool*>(value));
  }
}

}  // namespace engine

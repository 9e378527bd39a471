#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/TimedTexts.h"
#include "engine/math/AnimationCurve.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace engine {

class Object;

// The values of one member over time. The member belongs to an object or to one of its components:
//   <Curve On="Hips/Spine" Member="rotation.x" Keys="0: 4; 0.4: 10; 0.8: 4"/>
class ClipCurve {
 public:
  // Smooth interpolates without kinks, and never goes beyond the values of the keys.
  MEMBER_ENUM(Way, uint8_t, Smooth, Linear, Step);

  // The path or the name of an object below the one that plays the clip. If empty, that object
  // itself.
  std::string On;
  // Either position, rotation or scale (relative to the parent), or active, or a listed member of a
  // component such as "Image.Color". An ending such as ".x" or ".r" selects one part of it.
  std::string Member;
  std::string Keys;
  Way Between = Way::Smooth;
  bool IsRelative = false;  // added to the value of the member at rest
  FIELDS(On, Member, Keys, Between, IsRelative)

  // Parses the keys. In a loop, the last key is followed by the first.
  void Prepare(float loopLength, std::string_view where);
  float LastTime() const { return m_Keys.empty() ? 0 : m_Keys.back().Time; }

  // How many numbers a key has. 0 if keys are not numbers.
  int Width() const { return int(m_Parts.size()); }
  void Evaluate(float time, float* values) const;
  // The index of the key that applies at this time, for values that are not interpolated.
  std::size_t KeyAt(float time) const;
  const std::vector<TimedText>& KeyTexts() const { return m_Keys; }
  // Logs, once, that the object does not have the member.
  void ReportMissing(const Object& object, std::string_view where) const;

 private:
  std::vector<TimedText> m_Keys;
  std::vector<AnimationCurve> m_Parts;
  mutable bool m_IsReported = false;
};

}  // namespace engine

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

// One value over time, of one member of an object or of a component on it:
//   <Curve On="Hips/Spine" Member="rotation.x" Keys="0: 4; 0.4: 10; 0.8: 4"/>
class ClipCurve {
 public:
  // Smooth runs through its keys without a kink and turns at them, never beyond.
  MEMBER_ENUM(Way, uint8_t, Smooth, Linear, Step);

  // The object, by path or name alone, below the one that the clip plays on; empty: that one
  // itself.
  std::string On;
  // position, rotation, scale (all within the parent), active, or "Image.Color" for a component's
  // listed member; ".x" behind it, or ".r", means that part of it alone.
  std::string Member;
  std::string Keys;
  Way Between = Way::Smooth;
  bool IsRelative = false;  // adds to where the member rests
  FIELDS(On, Member, Keys, Between, IsRelative)

  // Reads the keys. In a loop, the last one leads on to the first.
  void Prepare(float loopLength, std::string_view where);
  float LastTime() const { return m_Keys.empty() ? 0 : m_Keys.back().Time; }

  // How many numbers a key holds; 0 where they are no numbers.
  int Width() const { return int(m_Parts.size()); }
  void Evaluate(float time, float* values) const;
  // The key that holds at this time, for values that do not flow.
  std::size_t KeyAt(float time) const;
  const std::vector<TimedText>& KeyTexts() const { return m_Keys; }
  // Logs, once, that the object has nothing that the keys could move.
  void ReportMissing(const Object& object, std::string_view where) const;

 private:
  std::vector<TimedText> m_Keys;
  std::vector<AnimationCurve> m_Parts;
  mutable bool m_IsReported = false;
};

}  // namespace engine

#pragma once

#include <cstdint>
#include <vector>

namespace engine {

// A smooth curve through keys, as a value over time.
class AnimationCurve {
 public:
  struct Key {
    float time = 0.0f;
    float value = 0.0f;
    // The slopes before and after the key. An infinite slope keeps the value until the next key.
    float inTangent = 0.0f;
    float outTangent = 0.0f;
  };
  // What applies before the first key and after the last one.
  enum class Wrap : uint8_t { Clamp, Loop, PingPong };

  AnimationCurve() = default;
  explicit AnimationCurve(std::vector<Key> keys, Wrap before = Wrap::Clamp,
                          Wrap behind = Wrap::Clamp);
  static AnimationCurve Linear(float startTime, float start, float endTime, float end);
  // A curve that is flat at both ends.
  static AnimationCurve EaseInOut(float startTime, float start, float endTime, float end);

  // 0 if there are no keys.
  float Evaluate(float time) const;
  const std::vector<Key>& Keys() const { return m_Keys; }

 private:
  float WrapTime(float time) const;

  // Sorted by time.
  std::vector<Key> m_Keys;
  Wrap m_Before = Wrap::Clamp;
  Wrap m_Behind = Wrap::Clamp;
};

}  // namespace engine

#pragma once

#include <cstdint>
#include <vector>

namespace engine {

// A value over time that runs smoothly through its keys.
class AnimationCurve {
 public:
  struct Key {
    float time = 0.0f;
    float value = 0.0f;
    // Slopes before and behind the key. An infinite one holds the value until the next key.
    float inTangent = 0.0f;
    float outTangent = 0.0f;
  };
  // What lies before the first key and behind the last one.
  enum class Wrap : uint8_t { Clamp, Loop, PingPong };

  AnimationCurve() = default;
  explicit AnimationCurve(std::vector<Key> keys, Wrap before = Wrap::Clamp,
                          Wrap behind = Wrap::Clamp);
  static AnimationCurve Linear(float startTime, float start, float endTime, float end);
  // Flat at both ends.
  static AnimationCurve EaseInOut(float startTime, float start, float endTime, float end);

  // 0 without keys.
  float Evaluate(float time) const;
  const std::vector<Key>& Keys() const { return m_Keys; }

 private:
  float WrapTime(float time) const;

  // In order of time.
  std::vector<Key> m_Keys;
  Wrap m_Before = Wrap::Clamp;
  Wrap m_Behind = Wrap::Clamp;
};

}  // namespace engine

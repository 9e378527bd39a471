#pragma once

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

  AnimationCurve() = default;
  explicit AnimationCurve(std::vector<Key> keys);
  // A curve that is flat at both ends.
  static AnimationCurve EaseInOut(float startTime, float start, float endTime, float end);

  // Beyond its ends, the curve keeps their values. 0 if there are no keys.
  float Evaluate(float time) const;

 private:
  // Sorted by time.
  std::vector<Key> m_Keys;
};

}  // namespace engine

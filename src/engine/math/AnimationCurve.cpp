/*
 * Finds the two keys around a time by binary search and blends their values and slopes with a
 * cubic Hermite polynomial.
 */
#include "engine/math/AnimationCurve.h"

#include "engine/math/Mathf.h"

namespace engine {

AnimationCurve::AnimationCurve(std::vector<Key> keys) : m_Keys(std::move(keys)) {
  // Evaluate's search needs this order. Keys with equal times keep the order given, so at exactly
  // that time the last of them wins.
  std::stable_sort(m_Keys.begin(), m_Keys.end(),
                   [](const Key& a, const Key& b) { return a.time < b.time; });
}

AnimationCurve AnimationCurve::EaseInOut(float startTime, float start, float endTime, float end) {
  return AnimationCurve{{{startTime, start}, {endTime, end}}};
}

float AnimationCurve::Evaluate(float time) const {
  if (m_Keys.empty()) return 0.0f;
  const auto next = std::upper_bound(m_Keys.begin(), m_Keys.end(), time,
                                     [](float t, const Key& key) { return t < key.time; });
  if (next == m_Keys.begin()) return next->value;
  const Key& from = next[-1];
  if (next == m_Keys.end()) return from.value;

  // This must come before the blend, where an infinite slope times zero would give NaN.
  if (std::isinf(from.outTangent) || std::isinf(next->inTangent)) return from.value;
  // Above 0, because from.time <= time < next->time.
  const float duration = next->time - from.time;
  const float t = (time - from.time) / duration;
  const float rest = 1.0f - t;
  return rest * rest * ((1.0f + 2.0f * t) * from.value + t * duration * from.outTangent) +
         t * t * ((3.0f - 2.0f * t) * next->value - rest * duration * next->inTangent);
}

}  // namespace engine

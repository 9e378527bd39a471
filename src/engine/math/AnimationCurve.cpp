#include "engine/math/AnimationCurve.h"

#include "engine/math/Mathf.h"

namespace engine {

AnimationCurve::AnimationCurve(std::vector<Key> keys, Wrap before, Wrap behind)
    : m_Keys(std::move(keys)), m_Before(before), m_Behind(behind) {
  std::stable_sort(m_Keys.begin(), m_Keys.end(),
                   [](const Key& a, const Key& b) { return a.time < b.time; });
}

AnimationCurve AnimationCurve::Linear(float startTime, float start, float endTime, float end) {
  const float slope = endTime == startTime ? 0.0f : (end - start) / (endTime - startTime);
  return AnimationCurve{{{startTime, start, slope, slope}, {endTime, end, slope, slope}}};
}

AnimationCurve AnimationCurve::EaseInOut(float startTime, float start, float endTime, float end) {
  return AnimationCurve{{{startTime, start}, {endTime, end}}};
}

float AnimationCurve::Evaluate(float time) const {
  if (m_Keys.empty()) return 0.0f;
  time = WrapTime(time);
  const auto next = std::upper_bound(m_Keys.begin(), m_Keys.end(), time,
                                     [](float t, const Key& key) { return t < key.time; });
  if (next == m_Keys.begin()) return next->value;
  const Key& from = next[-1];
  if (next == m_Keys.end()) return from.value;

  if (std::isinf(from.outTangent) || std::isinf(next->inTangent)) return from.value;
  const float duration = next->time - from.time;
  const float t = (time - from.time) / duration;
  const float rest = 1.0f - t;
  return rest * rest * ((1.0f + 2.0f * t) * from.value + t * duration * from.outTangent) +
         t * t * ((3.0f - 2.0f * t) * next->value - rest * duration * next->inTangent);
}

float AnimationCurve::WrapTime(float time) const {
  const float start = m_Keys.front().time;
  const float length = m_Keys.back().time - start;
  if (length == 0.0f || (time >= start && time <= start + length)) return time;
  switch (time < start ? m_Before : m_Behind) {
    case Wrap::Loop:
      return start + Repeat(time - start, length);
    case Wrap::PingPong:
      return start + PingPong(time - start, length);
    default:
      return time;
  }
}

}  // namespace engine

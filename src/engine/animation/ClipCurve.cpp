/*
 * Turns the key texts of a clip's curve into one animation curve per number, with slopes that suit
 * the chosen interpolation. Prepare must run before the other methods give useful results. If the
 * keys are not numbers, or do not fit together, there are no curves and Width is 0, but the texts
 * remain available through KeyAt and KeyTexts.
 */
#include "engine/animation/ClipCurve.h"

#include <algorithm>
#include <limits>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/math/Color.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"

namespace engine {

REGISTER_RECORD(ClipCurve);

namespace {

// Parses "1, 2, 3" or "#ff8800". Empty if the text is neither.
std::vector<float> ParseNumbers(std::string_view text) {
  // A color gives four numbers, including alpha.
  if (text.starts_with('#')) {
    const auto color = Color::TryParseHtml(text);
    return color ? std::vector<float>{color->r, color->g, color->b, color->a}
                 : std::vector<float>();
  }
  std::vector<float> numbers;
  for (std::string_view part : Split(text, ",")) {
    const auto number = TryParseFloat(part);
    if (!number) return {};
    numbers.push_back(*number);
  }
  return numbers;
}

using Key = AnimationCurve::Key;

// Needs at least one key, because the index of the last one is computed by subtraction.
void SetSlopes(std::vector<Key>& keys, ClipCurve::Way between, float loopLength) {
  const std::size_t last = keys.size() - 1;
  const auto rise = [&](std::size_t key) {  // difference between this key and the next
    const float seconds = keys[key + 1].time - keys[key].time;
    // Keys at the same time would lead to a division by zero.
    return seconds > 0 ? (keys[key + 1].value - keys[key].value) / seconds : 0.0f;
  };
  // The ends are joined smoothly only if the first and last values agree and the keys span the
  // whole loop, to within a millisecond.
  const bool isClosed = loopLength > 0 && Approximately(keys[0].value, keys[last].value) &&
                        std::fabs(keys[last].time - keys[0].time - loopLength) < 1e-3f;
  for (std::size_t i = 0; i <= last; ++i) {
    const bool isEnd = i == 0 || i == last;
    if (between == ClipCurve::Way::Step) {
      keys[i].outTangent = std::numeric_limits<float>::infinity();
    } else if (between == ClipCurve::Way::Linear) {
      if (i > 0) keys[i].inTangent = rise(i - 1);
      if (i < last) keys[i].outTangent = rise(i);
    } else if (last > 0 && (!isEnd || isClosed)) {
      // At the ends of a closed curve, the neighbours are the last and the first section. A single
      // key has no section, hence the test for last > 0.
      const float before = rise(isEnd ? last - 1 : i - 1);
      const float behind = rise(isEnd ? 0 : i);
      // The slope is 0 at turning points. Elsewhere it is limited, so that the curve does not go
      // beyond a key.
      if (before * behind <= 0) continue;
      // With slopes of 2 before and 20 behind, the mean is 11 but the limit is 6, so the key gets
      // 6.
      const float limit = 3 * std::min(std::fabs(before), std::fabs(behind));
      keys[i].inTangent = keys[i].outTangent = Clamp((before + behind) / 2, -limit, limit);
    }
  }
}

}  // namespace

void ClipCurve::Prepare(float loopLength, std::string_view where) {
  m_Keys = ParseTimedTexts(Keys, std::string(where) + ", " + On + " " + Member);
  m_Parts.clear();
  std::vector<std::vector<Key>> parts;
  for (const TimedText& key : m_Keys) {
    const std::vector<float> numbers = ParseNumbers(key.Text);
    if (parts.empty()) parts.resize(numbers.size());
    // The first key sets the width. Returning here drops the parts collected so far, so a curve is
    // never left with only some of its keys.
    if (numbers.empty() || numbers.size() != parts.size() || numbers.size() > 4) return;
    for (std::size_t i = 0; i < parts.size(); ++i) parts[i].push_back({key.Time, numbers[i]});
  }
  for (std::vector<Key>& keys : parts) {
    SetSlopes(keys, Between, loopLength);
    m_Parts.emplace_back(std::move(keys));
  }
}

// The caller provides room for Width() numbers.
void ClipCurve::Evaluate(float time, float* values) const {
  for (const AnimationCurve& part : m_Parts) *values++ = part.Evaluate(time);
}

// With keys at 0, 0.4 and 0.8, the time 0.5 gives 1. Times before the first key give 0, and so
// does an empty list, so check for keys before using the index.
std::size_t ClipCurve::KeyAt(float time) const {
  std::size_t key = 0;
  while (key + 1 < m_Keys.size() && m_Keys[key + 1].Time <= time) ++key;
  return key;
}

void ClipCurve::ReportMissing(const Object& object, std::string_view where) const {
  if (std::exchange(m_IsReported, true)) return;
  LogWarning(std::string(where) + ": " + object.Path() + " has no " + On + " " + Member +
             " for the keys \"" + Keys + "\"");
}

}  // namespace engine

/*
 * Reads the parameter list and the transition conditions of an animator from text, and tests
 * conditions against values. Both parsers split at commas, skip empty parts and log what they
 * cannot read. They differ in what follows: a bad parameter is dropped, while a bad condition
 * stays in the result as an entry without a parameter.
 */
#include "engine/animation/AnimatorParameter.h"

#include "engine/core/Log.h"
#include "engine/text/Hash.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

// Returns the text up to the first blank and leaves the trimmed rest in the argument, which is
// empty after the last word.
std::string_view CutWord(std::string_view& text) {
  const std::size_t blank = text.find(' ');
  const std::string_view word = text.substr(0, blank);
  text = blank == std::string_view::npos ? "" : Trim(text.substr(blank));
  return word;
}

// Parses a number, or a boolean as 1 or 0.
std::optional<double> ParseValue(std::string_view text) {
  if (text == "true") return 1;
  if (text == "false") return 0;
  return TryParseDouble(text);
}

// "speed above 0.5" is cut into the name "speed", the test "above" and the value 0.5. Words are
// separated by blanks only, so "state=2" is taken as one name.
std::optional<AnimatorCondition> ParseCondition(std::string_view text,
                                                const std::vector<AnimatorParameter>& parameters) {
  using Test = AnimatorCondition::Test;
  AnimatorCondition condition;
  if (text.starts_with('!')) {
    condition.Wanted = Test::False;
    text.remove_prefix(1);
  }
  const std::string_view name = CutWord(text);
  for (std::size_t i = 0; i < parameters.size(); ++i) {
    if (parameters[i].Name == name) condition.Parameter = int(i);
  }
  if (condition.Parameter < 0) return std::nullopt;
  // A name alone tests for true, or for false after "!".
  if (text.empty()) return condition;
  const std::string_view test = CutWord(text);
  const auto value = ParseValue(text);
  // "!" cannot be combined with a comparison, since both would set Wanted.
  if (!value || condition.Wanted == Test::False) return std::nullopt;
  condition.Value = *value;
  if (test == "=") {
    condition.Wanted = Test::Equal;
  } else if (test == "!=") {
    condition.Wanted = Test::Unequal;
  } else if (test == "above") {
    condition.Wanted = Test::Above;
  } else if (test == "below") {
    condition.Wanted = Test::Below;
  } else {
    return std::nullopt;
  }
  return condition;
}

}  // namespace

// The cast makes large checksums negative. Hashes that are passed in directly must be converted in
// the same way to match.
AnimatorKey::AnimatorKey(std::string_view name) : Hash(int32_t(Crc32(name))) {}

std::vector<AnimatorParameter> ParseAnimatorParameters(std::string_view text,
                                                       std::string_view where) {
  std::vector<AnimatorParameter> all;
  for (std::string_view part : Split(text, ",")) {
    part = Trim(part);
    if (part.empty()) continue;
    const std::size_t equals = part.find('=');
    std::string_view name = Trim(part.substr(0, equals));
    // For "float speed = 1", the name is "float speed" up to here. Cutting off the kind leaves
    // "speed".
    const auto kind = ParseEnum<AnimatorParameterKind>(CutWord(name));
    const auto start = equals == std::string_view::npos ? std::optional<double>(0)
                                                        : ParseValue(Trim(part.substr(equals + 1)));
    if (!kind || name.empty() || !start) {
      LogError(std::string(where) + ": \"" + std::string(part) + "\" is no parameter");
      continue;
    }
    all.push_back({std::string(name), AnimatorKey(name).Hash, *kind, *start});
  }
  return all;
}

// True and False ignore the Value field. The comparisons are exact, without a tolerance.
bool AnimatorCondition::IsMet(double value) const {
  switch (Wanted) {
    case Test::True:
      return value != 0;
    case Test::False:
      return value == 0;
    case Test::Equal:
      return value == Value;
    case Test::Unequal:
      return value != Value;
    case Test::Above:
      return value > Value;
    case Test::Below:
      return value < Value;
  }
  return false;
}

std::vector<AnimatorCondition> ParseAnimatorConditions(
    std::string_view text, const std::vector<AnimatorParameter>& parameters,
    std::string_view where) {
  std::vector<AnimatorCondition> all;
  for (std::string_view part : Split(text, ",")) {
    part = Trim(part);
    if (part.empty()) continue;
    if (const auto condition = ParseCondition(part, parameters)) {
      all.push_back(*condition);
    } else {
      LogError(std::string(where) + ": \"" + std::string(part) + "\" is no condition");
      // The index -1 makes AnimatorController::Complete reject the whole transition. Without this
      // entry, the transition would open on its remaining conditions alone.
      all.push_back({-1});
    }
  }
  return all;
}

}  // namespace engine

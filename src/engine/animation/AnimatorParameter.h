#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/reflect/Enum.h"

namespace engine {

ENUM(AnimatorParameterKind, uint8_t, Float, Int, Bool, Trigger);

// A value that the game passes to an animator, by name or by the hash of the name, which is faster.
struct AnimatorParameter {
  std::string Name;
  int32_t Hash = 0;
  AnimatorParameterKind Kind = AnimatorParameterKind::Float;
  double Start = 0;  // initial value
};

// The name of a parameter, as text or as its hash.
struct AnimatorKey {
  int32_t Hash;

  AnimatorKey(int32_t hash) : Hash(hash) {}
  AnimatorKey(std::string_view name);
  AnimatorKey(const char* name) : AnimatorKey(std::string_view(name)) {}
  AnimatorKey(const std::string& name) : AnimatorKey(std::string_view(name)) {}
};

// Parses text such as "float speed = 1, bool running, trigger attack".
std::vector<AnimatorParameter> ParseAnimatorParameters(std::string_view text,
                                                       std::string_view where);

// One part of a condition such as "running, !dead, speed above 0.5, state = 2".
struct AnimatorCondition {
  enum class Test : uint8_t { True, False, Equal, Unequal, Above, Below };

  int Parameter = -1;
  Test Wanted = Test::True;
  double Value = 0;

  bool IsMet(double value) const;
};

std::vector<AnimatorCondition> ParseAnimatorConditions(
    std::string_view text, const std::vector<AnimatorParameter>& parameters,
    std::string_view where);

}  // namespace engine

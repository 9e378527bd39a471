#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/reflect/Enum.h"

namespace engine {

ENUM(AnimatorParameterKind, uint8_t, Float, Int, Bool, Trigger);

// What the game tells an animator by name or, quicker, by the name's hash.
struct AnimatorParameter {
  std::string Name;
  int32_t Hash = 0;
  AnimatorParameterKind Kind = AnimatorParameterKind::Float;
  double Start = 0;  // the value at first
};

// The name of a parameter, as text or as its hash.
struct AnimatorKey {
  int32_t Hash;

  AnimatorKey(int32_t hash) : Hash(hash) {}
  AnimatorKey(std::string_view name);
  AnimatorKey(const char* name) : AnimatorKey(std::string_view(name)) {}
  AnimatorKey(const std::string& name) : AnimatorKey(std::string_view(name)) {}
};

// "float speed = 1, bool running, trigger attack"
std::vector<AnimatorParameter> ParseAnimatorParameters(std::string_view text,
                                                       std::string_view where);

// One part of "running, !dead, speed above 0.5, state = 2".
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

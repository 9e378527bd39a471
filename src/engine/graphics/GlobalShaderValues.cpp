/*
 * Keeps named vectors in a list that is searched from front to back, so each name occurs once.
 */
#include "engine/graphics/GlobalShaderValues.h"

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Application.h"

namespace engine {
namespace {

struct GlobalValues : std::vector<std::pair<std::string, Vector4>> {};

// The result points into the list and holds only until the next new name, because appending may
// move the entries.
Vector4* Find(std::string_view name) {
  for (auto& [known, value] : Local<GlobalValues>()) {
    if (known == name) return &value;
  }
  return nullptr;
}

}  // namespace

void SetGlobalShaderVector(std::string_view name, const Vector4& value) {
  if (Vector4* known = Find(name)) {
    *known = value;
  } else {
    Local<GlobalValues>().emplace_back(name, value);
  }
}

Vector4 GetGlobalShaderVector(std::string_view name) {
  const Vector4* known = Find(name);
  return known ? *known : Vector4();
}

}  // namespace engine

#pragma once

#include <stdexcept>
#include <string>

#include "engine/core/Object.h"

namespace framework {

// Returns the part of a screen with this name, even if it is hidden.
template <class T>
engine::Ref<T> PartOf(const engine::Component& screen, std::string_view name) {
  for (const engine::Ref<T>& part : screen.GetObject().GetComponentsInChildren<T>(true)) {
    if (part->GetObject().Name() == name) return part;
  }
  throw std::runtime_error("the screen has no " + std::string(name));
}

}  // namespace framework

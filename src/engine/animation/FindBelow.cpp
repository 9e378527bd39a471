/*
 * Looks up an object below a root, first as a path and then by name.
 */
#include "engine/animation/FindBelow.h"

namespace engine {
namespace {

// Searches depth first: everything below one child comes before the next child. The name of the
// root itself is not compared.
Object* FindNamed(const Object& root, std::string_view name) {
  for (Object* child : root.Children()) {
    if (child->Name() == name) return child;
    if (Object* found = FindNamed(*child, name)) return found;
  }
  return nullptr;
}

}  // namespace

Ref<Object> FindBelow(Object& root, std::string_view pathOrName) {
  if (pathOrName.empty()) return &root;
  if (Ref<Object> found = root.Find(pathOrName)) return found;
  return FindNamed(root, pathOrName);
}

}  // namespace engine

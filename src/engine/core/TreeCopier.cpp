/*
 * Builds a copy in two passes. CopyObjects creates the objects and components from the top down
 * and records each original with its copy; CopyOutside then copies the members, once all the
 * copies exist. The Object::Copy functions put the result under its parent while it is inactive,
 * place it and set its active state last, so it does not become active at a wrong position.
 */
#include "engine/core/TreeCopier.h"

#include <set>
#include <typeindex>
#include <vector>

#include "engine/core/Application.h"
#include "engine/core/Demangle.h"
#include "engine/core/Log.h"
#include "engine/reflect/Class.h"
#include "engine/reflect/ValueCopier.h"

namespace engine {
namespace {

struct CopiedComponent {
  const Class* Type;
  Component* Original;
  Component* Copy;
};

struct CopiedTree {
  ValueCopier Values;
  std::vector<CopiedComponent> Components;
};

struct UnknownClasses {
  std::set<std::type_index> Reported;
};

void Report(const Component& component) {
  const std::type_info& type = typeid(component);
  // insert gives false for a type that is in the set already, so each type is logged once.
  if (!Local<UnknownClasses>().Reported.insert(type).second) return;
  LogError("a copy leaves out " + Demangle(type) + ", which is not registered, on " +
           component.GetObject().Path());
}

void CopyComponents(const Object& original, Object& copy, CopiedTree& tree) {
  for (Component* component : original.Components()) {
    if (component->IsDestroyed()) continue;
    const Class* type = component->GetClass();
    Component* added = type != nullptr ? copy.AddComponent(*type).Get() : nullptr;
    // Recorded for a left-out component too, with null as its copy.
    tree.Values.Replace(*component, added);
    if (added == nullptr) {
      Report(*component);
      continue;
    }
    added->SetEnabled(component->IsEnabled());
    tree.Components.push_back({type, component, added});
  }
}

Object& CopyObjects(const Object& original, const Ref<Object>& parent, CopiedTree& tree) {
  Object& copy = *Object::CreateTemplate(original.Name(), parent);
  tree.Values.Replace(original, &copy);
  copy.SetTag(original.Tag());
  copy.SetLayer(original.Layer());
  copy.SetLocalPosition(original.LocalPosition());
  copy.SetLocalRotation(original.LocalRotation());
  copy.SetLocalScale(original.LocalScale());
  CopyComponents(original, copy, tree);
  for (const Object* child : original.Children()) {
    // The active state is set once the child's own tree is built.
    if (!child->IsDestroyed()) CopyObjects(*child, &copy, tree).SetActive(child->IsActive());
  }
  return copy;
}

// Creates the copy at its new place, still inactive.
Object& CopyTo(const Object& original, const Ref<Object>& parent) {
  Object& copy = *TreeCopier::CopyOutside(original);
  // Comes before SetParent, so that the copy of an active original is not active in its new place
  // too early.
  copy.SetActive(false);
  copy.SetParent(parent, false);
  return copy;
}

}  // namespace

Ref<Object> TreeCopier::CopyOutside(const Object& original) {
  CopiedTree tree;
  Object& copy = CopyObjects(original, nullptr, tree);
  copy.SetActive(original.IsActive());
  // A component of the root may refer to one on a child, which is created later, so this waits for
  // the whole tree.
  for (const CopiedComponent& component : tree.Components) {
    // The cast to void* gives the start of the complete object, even where Component is not its
    // first base.
    tree.Values.CopyMembers(*component.Type, dynamic_cast<void*>(component.Copy),
                            dynamic_cast<void*>(component.Original));
  }
  return &copy;
}

Ref<Object> Object::Copy(Ref<Object> original, Ref<Object> parent, bool keepWorldPlacement) {
  Ref<Object> copy = &CopyTo(*original, parent);
  if (keepWorldPlacement) {
    // CopyTo has set the parent already, so the world values are converted for the new parent.
    copy->KeepWorldPlacement(original->Position(), original->Rotation(), original->LossyScale());
  }
  copy->SetActive(original->IsActive());
  return copy;
}

Ref<Object> Object::Copy(Ref<Object> original, const Vector3& position, const Quaternion& rotation,
                         Ref<Object> parent) {
  Ref<Object> copy = &CopyTo(*original, parent);
  copy->SetPlacement(position, rotation);
  copy->SetActive(original->IsActive());
  return copy;
}

Ref<Object> Object::CopyInactive(Ref<Object> original, Ref<Object> parent) {
  return &CopyTo(*original, parent);
}

}  // namespace engine

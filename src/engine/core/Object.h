#pragma once

#include <climits>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Hooks.h"
#include "engine/core/Transform.h"

namespace engine {

class Scene;

// A named thing with a place, components and ordered children. Lives in a scene, or in none: then
// it is a template, to be copied, on which no hook runs.
class Object final : public Transform {
 public:
  static Ref<Object> Create(std::string name, Ref<Object> parent = nullptr);
  // An object outside every scene.
  static Ref<Object> CreateTemplate(std::string name, Ref<Object> parent = nullptr);
  // A deep copy; references within the tree point into the copy. The original may be a template
  // or a live object. An active copy has run its creation and enable hooks on return.
  static Ref<Object> Copy(Ref<Object> original, Ref<Object> parent = nullptr,
                          bool keepWorldPlacement = false);
  static Ref<Object> Copy(Ref<Object> original, const Vector3& position, const Quaternion& rotation,
                          Ref<Object> parent = nullptr);
  // A copy whose own flag is off: nothing on it has run yet.
  static Ref<Object> CopyInactive(Ref<Object> original, Ref<Object> parent = nullptr);

  const std::string& Name() const { return m_Name; }
  void SetName(std::string name) { m_Name = std::move(name); }
  const std::string& Tag() const { return m_Tag; }
  void SetTag(std::string tag) { m_Tag = std::move(tag); }
  int Layer() const { return m_Layer; }
  void SetLayer(int layer, bool withChildren = false);

  bool IsActive() const { return m_IsActive; }  // its own flag
  bool IsActiveInScene() const { return m_IsActiveInScene; }
  void SetActive(bool isActive);

  // Marks; the object answers until the frame's last step.
  void Destroy();
  void Destroy(float afterSeconds);
  void DestroyNow();
  bool IsDestroyed() const { return m_IsDestroyed; }

  Ref<Object> Parent() const { return m_Parent; }
  // None moves the object to the top level of its scene.
  void SetParent(Ref<Object> parent, bool keepWorldPlacement = true);
  std::size_t ChildCount() const { return m_Children.size(); }
  Ref<Object> Child(std::size_t index) const;  // throws std::out_of_range
  const std::vector<Object*>& Children() const { return m_Children; }
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling() { SetSiblingIndex(INT_MAX); }
  bool IsBelow(const Object& ancestor) const;  // true for itself
  // A descendant by path "A/B", inactive ones included.
  Ref<Object> Find(std::string_view path) const;
  // Differs after a change of the objects in this tree, their order, layers or active state, or of
  // the components that they have or that are enabled.
  uint32_t TreeVersion() const { return m_TreeVersion; }
  // "/Root/A/B", for logs.
  std::string Path() const;

  template <class T>
  Ref<T> AddComponent() {
    auto component = std::make_unique<T>();
    T* raw = component.get();
    Attach(std::move(component), HooksOf<T>());
    return raw;
  }
  // By registered class, or by its full or short name; none (and logged) where there is none.
  Ref<Component> AddComponent(const Class& componentClass);
  Ref<Component> AddComponent(std::string_view className);
  template <class T>
  Ref<T> GetComponent() const;
  template <class T>
  Ref<T> GetOrAddComponent();
  // Depth first, this object first.
  template <class T>
  Ref<T> GetComponentInChildren(bool withInactive = false) const;
  template <class T>
  Ref<T> GetComponentInParent(bool withInactive = false) const;
  template <class T>
  std::vector<Ref<T>> GetComponents() const;
  template <class T>
  std::vector<Ref<T>> GetComponentsInChildren(bool withInactive = false) const;
  const std::vector<Component*>& Components() const { return m_Components; }

  Scene* GetScene() const { return m_Scene; }
  // The object, now at the top level, survives scene changes.
  void KeepAcrossScenes();

 protected:
  const Transform* ParentTransform() const override { return m_Parent; }
  void ForEachChildTransform(void (*visit)(Transform&)) override;

 private:
  friend class Component;
  friend class ObjectWorld;
  friend class Scenes;
  friend class TreeCopier;

  explicit Object(std::string name) : m_Name(std::move(name)) {}
  void Attach(std::unique_ptr<Component> component, uint32_t hooks);
  void Detach(Component& component);
  void TreeChanged();
  void EnterScene(Scene* scene);
  // The list that this object stands in; none for a template's root.
  std::vector<Object*>* Siblings() const;
  // Leaves parent and scene, and ends the memory of all below.
  void Free();
  void Leave();

  std::string m_Name;
  std::string m_Tag;
  int m_Layer = 0;
  uint32_t m_TreeVersion = 0;
  bool m_IsActive = true;
  bool m_IsActiveInScene = false;
  bool m_IsDestroyed = false;
  bool m_IsEnding = false;
  Scene* m_Scene = nullptr;
  Object* m_Parent = nullptr;
  std::vector<Object*> m_Children;
  std::vector<Component*> m_Components;
};

template <class T>
Ref<T> Object::GetComponent() const {
  for (Component* component : m_Components) {
    if (T* found = dynamic_cast<T*>(component)) return found;
  }
  return nullptr;
}

template <class T>
Ref<T> Object::GetOrAddComponent() {
  if (Ref<T> found = GetComponent<T>()) return found;
  return AddComponent<T>();
}

template <class T>
Ref<T> Object::GetComponentInChildren(bool withInactive) const {
  if (!withInactive && !m_IsActiveInScene) return nullptr;
  if (Ref<T> found = GetComponent<T>()) return found;
  for (Object* child : m_Children) {
    if (Ref<T> found = child->GetComponentInChildren<T>(withInactive)) return found;
  }
  return nullptr;
}

template <class T>
Ref<T> Object::GetComponentInParent(bool withInactive) const {
  for (const Object* object = this; object != nullptr; object = object->m_Parent) {
    if (!withInactive && !object->m_IsActiveInScene) continue;
    if (Ref<T> found = object->GetComponent<T>()) return found;
  }
  return nullptr;
}

template <class T>
std::vector<Ref<T>> Object::GetComponents() const {
  std::vector<Ref<T>> all;
  for (Component* component : m_Components) {
    if (T* found = dynamic_cast<T*>(component)) all.push_back(found);
  }
  return all;
}

template <class T>
std::vector<Ref<T>> Object::GetComponentsInChildren(bool withInactive) const {
  std::vector<Ref<T>> all;
  auto visit = [&](auto& self, const Object& object) -> void {
    if (!withInactive && !object.m_IsActiveInScene) return;
    for (Ref<T>& found : object.GetComponents<T>()) all.push_back(found);
    for (const Object* child : object.m_Children) self(self, *child);
  };
  visit(visit, *this);
  return all;
}

}  // namespace engine

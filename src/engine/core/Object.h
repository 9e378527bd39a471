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

// An object with a name, a position, components and children. It belongs to a scene or, as a
// template, to none. Templates are only copied, and their hooks never run.
class Object final : public Transform {
 public:
  static Ref<Object> Create(std::string name, Ref<Object> parent = nullptr);
  // Creates an object outside every scene.
  static Ref<Object> CreateTemplate(std::string name, Ref<Object> parent = nullptr);
  // Copies the object with all its children and components. References between them refer to the
  // copies. The original may be a template or a live object. If the copy is active, its creation
  // and enable hooks have run when this returns.
  static Ref<Object> Copy(Ref<Object> original, Ref<Object> parent = nullptr,
                          bool keepWorldPlacement = false);
  static Ref<Object> Copy(Ref<Object> original, const Vector3& position, const Quaternion& rotation,
                          Ref<Object> parent = nullptr);
  // Copies the object but leaves the copy inactive, so none of its hooks have run.
  static Ref<Object> CopyInactive(Ref<Object> original, Ref<Object> parent = nullptr);

  const std::string& Name() const { return m_Name; }
  void SetName(std::string name) { m_Name = std::move(name); }
  const std::string& Tag() const { return m_Tag; }
  void SetTag(std::string tag) { m_Tag = std::move(tag); }
  int Layer() const { return m_Layer; }
  void SetLayer(int layer, bool withChildren = false);

  bool IsActive() const { return m_IsActive; }  // its own state, without that of its parents
  bool IsActiveInScene() const { return m_IsActiveInScene; }
  void SetActive(bool isActive);

  // The object is destroyed at the end of the frame, and stays usable until then.
  void Destroy();
  void Destroy(float afterSeconds);
  void DestroyNow();
  bool IsDestroyed() const { return m_IsDestroyed; }

  Ref<Object> Parent() const { return m_Parent; }
  // Without a parent, the object moves to the top level of its scene.
  void SetParent(Ref<Object> parent, bool keepWorldPlacement = true);
  std::size_t ChildCount() const { return m_Children.size(); }
  Ref<Object> Child(std::size_t index) const;  // throws std::out_of_range
  const std::vector<Object*>& Children() const { return m_Children; }
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling() { SetSiblingIndex(INT_MAX); }
  bool IsBelow(const Object& ancestor) const;  // also true for itself
  // Finds a child by its path "A/B", even if it is inactive.
  Ref<Object> Find(std::string_view path) const;
  // Changes whenever objects in this tree or their components are added, removed, moved, enabled or
  // disabled, or when a layer changes.
  uint32_t TreeVersion() const { return m_TreeVersion; }
  // The path from the top level, such as "/Root/A/B", for logs.
  std::string Path() const;

  template <class T>
  Ref<T> AddComponent() {
    auto component = std::make_unique<T>();
    T* raw = component.get();
    Attach(std::move(component), HooksOf<T>());
    return raw;
  }
  // Adds a component by its registered class, or by the full or short name of the class. None if
  // there is no such class, which is logged.
  Ref<Component> AddComponent(const Class& componentClass);
  Ref<Component> AddComponent(std::string_view className);
  template <class T>
  Ref<T> GetComponent() const;
  template <class T>
  Ref<T> GetOrAddComponent();
  // Searches this object first, and then the children depth-first.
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
  // Moves the object to the top level, and keeps it when the scene changes.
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
  // The list that contains this object. None for the root of a template.
  std::vector<Object*>* Siblings() const;
  // Removes the object from its parent and scene, and frees it with all its children.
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

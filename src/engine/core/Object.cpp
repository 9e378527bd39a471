/*
 * Keeps the tree of objects and their components consistent. An object is listed among the
 * children of its parent or the roots of its scene; the root of a template is in neither list.
 * Moves go through Leave and then EnterScene, because Leave finds the old list through the parent
 * and scene that are still set. TreeChanged counts each change up to the root, and ObjectWorld is
 * told about changes of activity, placement in the tree and destruction. Free takes down a whole
 * subtree.
 */
#include "engine/core/Object.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Glide.h"
#include "engine/core/Log.h"
#include "engine/core/ObjectWorld.h"
#include "engine/core/RoutineRunner.h"
#include "engine/core/Scene.h"
#include "engine/reflect/Class.h"

namespace engine {
namespace {

Routine DestroyLater(Ref<Object> object, float seconds) {
  co_await Seconds(seconds);
  // The reference is empty if the object has gone during the wait.
  if (object) object->Destroy();
}

}  // namespace

Ref<Object> Object::Create(std::string name, Ref<Object> parent) {
  Object* object = new Object(std::move(name));
  // Even without a parent this call is needed, as it puts the new object into the active scene.
  object->SetParent(parent, false);
  return object;
}

Ref<Object> Object::CreateTemplate(std::string name, Ref<Object> parent) {
  Object* object = new Object(std::move(name));
  // Without a parent, SetParent would put the template into the active scene.
  if (parent) object->SetParent(parent, false);
  return object;
}

void Object::SetLayer(int layer, bool withChildren) {
  if (m_Layer != layer) TreeChanged();
  m_Layer = layer;
  if (!withChildren) return;
  for (Object* child : m_Children) child->SetLayer(layer, true);
}

void Object::SetActive(bool isActive) {
  if (m_IsActive == isActive || m_IsEnding) return;
  m_IsActive = isActive;
  ObjectWorld::Current().Refresh(*this);
}

void Object::Destroy() {
  // Marks the object in the world only once, however often this is called.
  if (m_IsDestroyed) return;
  m_IsDestroyed = true;
  ObjectWorld::Current().MarkDestroyed(*this);
}

void Object::Destroy(float afterSeconds) {
  ObjectWorld::Current().Keeper().StartRoutine(DestroyLater(this, afterSeconds));
}

void Object::DestroyNow() {
  ObjectWorld::Current().End(*this);
}

void Object::SetParent(Ref<Object> newParent, bool keepWorldPlacement) {
  if (m_IsEnding) return;
  Object* parent = newParent.Get();
  // An object without parent and scene goes on even if the new parent is none, because it still
  // has to enter a scene.
  if (parent == m_Parent && (parent != nullptr || m_Scene != nullptr)) return;
  // IsBelow is also true for the object itself. A cycle would make the walks up the tree endless.
  if (parent != nullptr && parent->IsBelow(*this)) {
    throw std::invalid_argument("cannot put " + Path() + " below itself");
  }
  // Read these before leaving, while they still depend on the old parent.
  const Vector3 position = Position();
  const Quaternion rotation = Rotation();
  const Vector3 scale = LossyScale();
  Scene* scene = parent ? parent->m_Scene : m_Scene ? m_Scene : &Scenes::Current().Active();
  Leave();
  m_Parent = parent;
  if (parent != nullptr) parent->m_Children.push_back(this);
  // Leave has counted the change for the old ancestors, and this counts it for the new ones.
  TreeChanged();
  EnterScene(scene);
  PlacementChanged();
  Glide::Appear(*this);
  if (keepWorldPlacement) KeepWorldPlacement(position, rotation, scale);
  ObjectWorld::Current().Refresh(*this);
}

Ref<Object> Object::Child(std::size_t index) const {
  return m_Children.at(index);
}

int Object::SiblingIndex() const {
  const std::vector<Object*>* siblings = Siblings();
  if (siblings == nullptr) return 0;
  return int(std::find(siblings->begin(), siblings->end(), this) - siblings->begin());
}

void Object::SetSiblingIndex(int index) {
  std::vector<Object*>* siblings = Siblings();
  if (siblings == nullptr) return;
  const auto now = std::find(siblings->begin(), siblings->end(), this);
  // The clamp lets INT_MAX mean the last place. In A B C D, moving B to 3 rotates B C D to the
  // left and gives A C D B. Moving D to 1 rotates B C D to the right and gives A D B C.
  const auto wanted = siblings->begin() + std::clamp(index, 0, int(siblings->size()) - 1);
  if (wanted < now) {
    std::rotate(wanted, now, now + 1);
  } else {
    std::rotate(now, now + 1, wanted + 1);
  }
  TreeChanged();
}

bool Object::IsBelow(const Object& ancestor) const {
  for (const Object* object = this; object != nullptr; object = object->m_Parent) {
    if (object == &ancestor) return true;
  }
  return false;
}

Ref<Object> Object::Find(std::string_view path) const {
  const std::size_t slash = path.find('/');
  const std::string_view name = path.substr(0, slash);
  for (Object* child : m_Children) {
    if (child->m_Name != name) continue;
    if (slash == std::string_view::npos) return child;
    // If the rest of the path is not below this child, the search goes on, since a later sibling
    // may have the same name.
    if (Ref<Object> found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

std::string Object::Path() const {
  return (m_Parent ? m_Parent->Path() : std::string()) + "/" + m_Name;
}

Ref<Component> Object::AddComponent(const Class& componentClass) {
  std::unique_ptr<Component> component = componentClass.Create<Component>();
  if (!component) {
    LogError(std::string(componentClass.FullName()) + " is not a component that can be created");
    return nullptr;
  }
  Component* raw = component.get();
  Attach(std::move(component), componentClass.Hooks());
  return raw;
}

Ref<Component> Object::AddComponent(std::string_view className) {
  if (const Class* found = Class::Find(className)) return AddComponent(*found);
  LogError("there is no class " + std::string(className) + " to add to " + Path());
  return nullptr;
}

void Object::KeepAcrossScenes() {
  // Does nothing if the object is already at the top level. Either way it is then in the root list
  // of its scene, which Leave must clear before the scene changes.
  SetParent(nullptr);
  Leave();
  EnterScene(&ObjectWorld::Current().KeptScene());
}

void Object::ForEachChildTransform(void (*visit)(Transform&)) {
  for (Object* child : m_Children) visit(*child);
}

void Object::Attach(std::unique_ptr<Component> component, uint32_t hooks) {
  if (Slot()->Target != this) ThrowNone(typeid(Object));
  // From here on, the object's list holds the component as a plain pointer, until Detach or Free
  // takes it out.
  Component& added = *component.release();
  added.m_Object = this;
  Pin();
  added.m_Hooks = hooks;
  ObjectWorld::Current().Register(added);
  m_Components.push_back(&added);
  // Interface rectangles control the position of their object from the start, even in templates.
  if (Placer* placer = dynamic_cast<Placer*>(&added)) SetPlacer(placer);
  TreeChanged();
  ObjectWorld::Current().Refresh(added);
}

void Object::Detach(Component& component) {
  std::erase(m_Components, &component);
  if (GetPlacer() != nullptr && GetPlacer() == dynamic_cast<Placer*>(&component)) {
    SetPlacer(nullptr);
  }
  TreeChanged();
}

void Object::TreeChanged() {
  // Includes all ancestors, so a root's version also shows changes far below it. The number can
  // wrap around, so compare it only for equality.
  for (Object* object = this; object != nullptr; object = object->m_Parent) ++object->m_TreeVersion;
}

void Object::EnterScene(Scene* scene) {
  // This comes before the early return because Leave has removed the object from the roots even if
  // its scene stays the same.
  if (m_Parent == nullptr && scene != nullptr) scene->m_Roots.push_back(this);
  if (m_Scene == scene) return;
  const auto enter = [scene](auto& self, Object& object) -> void {
    object.m_Scene = scene;
    for (Object* child : object.m_Children) self(self, *child);
  };
  enter(enter, *this);
}

void Object::Leave() {
  // Must come before the parent is cleared, or the old ancestors would not notice the change.
  TreeChanged();
  if (std::vector<Object*>* siblings = Siblings()) std::erase(*siblings, this);
  m_Parent = nullptr;
}

std::vector<Object*>* Object::Siblings() const {
  if (m_Parent != nullptr) return &m_Parent->m_Children;
  return m_Scene != nullptr ? &m_Scene->m_Roots : nullptr;
}

void Object::Free() {
  Leave();
  ObjectWorld& world = ObjectWorld::Current();
  const auto free = [&world](auto& self, Object& object) -> void {
    // The lists are emptied before their members are freed, so the object no longer points to them
    // meanwhile.
    for (Object* child : std::exchange(object.m_Children, {})) self(self, *child);
    for (Component* component : std::exchange(object.m_Components, {})) {
      component->m_IsRunning = false;
      component->m_IsDestroyed = true;
      world.KeepMemory(*component);
      component->Discard();
    }
    object.SetPlacer(nullptr);
    object.m_Parent = nullptr;
    object.m_Scene = nullptr;
    // From now on, SetParent and SetActive do nothing, and the next flag does the same for
    // Destroy.
    object.m_IsEnding = true;
    object.m_IsDestroyed = true;
    world.KeepMemory(object);
    object.Discard();
  };
  free(free, *this);
}

}  // namespace engine

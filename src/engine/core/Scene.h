#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// A loaded group of objects that comes and goes together.
class Scene {
 public:
  explicit Scene(std::string name) : m_Name(std::move(name)) {}

  const std::string& Name() const { return m_Name; }
  // The objects at the top level, in order.
  const std::vector<Object*>& Roots() const { return m_Roots; }

 private:
  friend class Object;

  std::string m_Name;
  std::vector<Object*> m_Roots;
};

enum class SceneMode { Single, Additive };

// An asynchronous load or unload; wait for it with co_await.
class SceneOperation {
 public:
  bool IsDone() const { return m_IsDone; }
  bool HasFailed() const { return m_HasFailed; }
  float Progress() const { return m_IsDone ? 1.0f : 0.0f; }

 private:
  friend class Scenes;
  bool m_IsDone = false;
  bool m_HasFailed = false;
};

// The scenes of the current application. Loading is never finished inside the call; the objects
// exist, and their creation hooks have run, before the operation is done. Names ignore letter case.
class Scenes {
 public:
  Event<Scene&, SceneMode> Loaded;
  Event<const Scene&> Unloaded;         // its objects are gone
  Event<Scene*, Scene&> ActiveChanged;  // old (none if it is gone), new

  Scenes();
  static Scenes& Current();

  // A scene file below the content folders, by path without ending. Single takes the place of all
  // others but the kept objects.
  std::shared_ptr<SceneOperation> Load(std::string path, SceneMode mode = SceneMode::Additive);
  // The same from text that is already at hand.
  std::shared_ptr<SceneOperation> LoadText(std::string name, std::string text, SceneMode mode);
  std::shared_ptr<SceneOperation> Unload(std::string name);

  // Only true once loading has ended.
  bool IsLoaded(std::string_view name) const { return Find(name) != nullptr; }
  Scene* Find(std::string_view name) const;
  // Where new objects without a parent go.
  Scene& Active() const { return *m_Active; }
  void SetActive(Scene& scene);
  const std::vector<std::unique_ptr<Scene>>& All() const { return m_Scenes; }

 private:
  void Open(std::string name, std::vector<Ref<Object>> roots, SceneMode mode);
  void Close(Scene& scene);

  std::vector<std::unique_ptr<Scene>> m_Scenes;
  Scene* m_Active = nullptr;
};

// Every object at the top level of a scene, kept ones first.
std::vector<Object*> AllRoots();
// An active object by name, or by path "Root/A/B".
Ref<Object> FindObject(std::string_view path);
Ref<Object> FindObjectWithTag(std::string_view tag);

// The first component of a type over all loaded scenes and the kept objects.
template <class T>
Ref<T> FindFirst(bool withInactive = false) {
  for (Object* root : AllRoots()) {
    if (Ref<T> found = root->GetComponentInChildren<T>(withInactive)) return found;
  }
  return nullptr;
}

template <class T>
std::vector<Ref<T>> FindAll(bool withInactive = false) {
  std::vector<Ref<T>> all;
  for (Object* root : AllRoots()) {
    for (Ref<T>& found : root->GetComponentsInChildren<T>(withInactive)) all.push_back(found);
  }
  return all;
}

}  // namespace engine

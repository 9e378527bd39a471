#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// A group of objects that are loaded and unloaded together.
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

// The loading or unloading of a scene. Wait for it with co_await.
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

// The scenes of the current application. Loading always takes at least until the next frame. When
// it is done, all objects exist and their creation hooks have run. Names ignore letter case.
class Scenes {
 public:
  Event<Scene&, SceneMode> Loaded;
  Event<const Scene&> Unloaded;         // its objects no longer exist
  Event<Scene*, Scene&> ActiveChanged;  // old scene (none if it was unloaded) and new scene

  Scenes();
  static Scenes& Current();

  // Loads a scene file. The path is relative to the content folders, without extension. With
  // SceneMode::Single, all other scenes are unloaded. Objects with KeepAcrossScenes stay.
  std::shared_ptr<SceneOperation> Load(std::string path, SceneMode mode = SceneMode::Additive);
  // Loads a scene from a text instead of a file.
  std::shared_ptr<SceneOperation> LoadText(std::string name, std::string text, SceneMode mode);
  std::shared_ptr<SceneOperation> Unload(std::string name);

  // True only after loading has ended.
  bool IsLoaded(std::string_view name) const { return Find(name) != nullptr; }
  Scene* Find(std::string_view name) const;
  // The scene that gets new objects without a parent.
  Scene& Active() const { return *m_Active; }
  void SetActive(Scene& scene);
  const std::vector<std::unique_ptr<Scene>>& All() const { return m_Scenes; }

 private:
  void Open(std::string name, std::vector<Ref<Object>> roots, SceneMode mode);
  void Close(Scene& scene);

  std::vector<std::unique_ptr<Scene>> m_Scenes;
  Scene* m_Active = nullptr;
};

// The top-level objects of all scenes. Those with KeepAcrossScenes come first.
std::vector<Object*> AllRoots();
// Finds an active object by its name, or by its path "Root/A/B".
Ref<Object> FindObject(std::string_view path);

// The first component of this type in all loaded scenes, including kept objects.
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

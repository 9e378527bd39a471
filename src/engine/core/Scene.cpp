/*
 * Opens, closes and searches the scenes of the application. Load, LoadText and Unload post their
 * work and return an operation that tells when it is done and whether it failed. Open puts the
 * objects into a new scene and then runs their hooks through ObjectWorld::Refresh; Close destroys
 * the objects before the scene. After construction there is at least one scene, and m_Active
 * points to one of them.
 */
#include "engine/core/Scene.h"

#include <algorithm>

#include "engine/content/Assets.h"
#include "engine/content/TemplateReader.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/ObjectWorld.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

// The first result of the test on an active object, searched depth-first.
template <class Test>
Ref<Object> SearchActive(const Test& test) {
  // The lambda receives itself as an argument, because it cannot name itself for the recursion.
  const auto search = [&](auto& self, Object& object) -> Ref<Object> {
    // The children of an inactive object are inactive too, so the whole subtree is skipped.
    if (!object.IsActiveInScene()) return nullptr;
    if (const Ref<Object> found = test(object)) return found;
    for (Object* child : object.Children()) {
      if (const Ref<Object> found = self(self, *child)) return found;
    }
    return nullptr;
  };
  for (Object* root : AllRoots()) {
    if (const Ref<Object> found = search(search, *root)) return found;
  }
  return nullptr;
}

}  // namespace

Scenes::Scenes() {
  m_Scenes.push_back(std::make_unique<Scene>("start"));
  m_Active = m_Scenes.back().get();
}

Scenes& Scenes::Current() {
  return Local<Scenes>();
}

std::shared_ptr<SceneOperation> Scenes::Load(std::string path, SceneMode mode) {
  auto operation = std::make_shared<SceneOperation>();
  Application::Current().Post([this, operation, path = std::move(path), mode] {
    std::string text;
    const std::string file = path + ".xml";
    if (!Assets::Current().ReadFile(file, text)) {
      LogError("there is no scene " + path);
      operation->m_HasFailed = true;
    } else if (auto roots = ReadObjects(file, text); roots.empty()) {
      operation->m_HasFailed = true;
    } else {
      Open(path, std::move(roots), mode);
    }
    // Set after a failure as well, so that whoever waits for the operation continues.
    operation->m_IsDone = true;
  });
  return operation;
}

std::shared_ptr<SceneOperation> Scenes::LoadText(std::string name, std::string text,
                                                 SceneMode mode) {
  auto operation = std::make_shared<SceneOperation>();
  Application::Current().Post(
      [this, operation, name = std::move(name), text = std::move(text), mode] {
        if (auto roots = ReadObjects(name, text); roots.empty()) {
          // A text without any root object counts as a failure, and the open scenes stay as they
          // are.
          operation->m_HasFailed = true;
        } else {
          Open(name, std::move(roots), mode);
        }
        operation->m_IsDone = true;
      });
  return operation;
}

std::shared_ptr<SceneOperation> Scenes::Unload(std::string name) {
  auto operation = std::make_shared<SceneOperation>();
  Application::Current().Post([this, operation, name = std::move(name)] {
    if (Scene* scene = Find(name)) {
      Close(*scene);
    } else {
      operation->m_HasFailed = true;
    }
    operation->m_IsDone = true;
  });
  return operation;
}

Scene* Scenes::Find(std::string_view name) const {
  for (const auto& scene : m_Scenes) {
    // If several scenes have the same name, the one opened first is found.
    if (EqualsIgnoreCase(scene->Name(), name)) return scene.get();
  }
  return nullptr;
}

void Scenes::SetActive(Scene& scene) {
  if (m_Active == &scene) return;
  // Changed before the event, so that its receivers already see the new scene as active.
  Scene* old = std::exchange(m_Active, &scene);
  ActiveChanged(old, scene);
}

void Scenes::Open(std::string name, std::vector<Ref<Object>> roots, SceneMode mode) {
  m_Scenes.push_back(std::make_unique<Scene>(std::move(name)));
  // The reference stays valid when m_Scenes grows, because the vector holds pointers.
  Scene& scene = *m_Scenes.back();
  if (mode == SceneMode::Single) {
    // Activated before the older scenes are closed, so Close need not choose another active scene.
    // They are closed from the front until the new one is first.
    SetActive(scene);
    while (m_Scenes.front().get() != &scene) Close(*m_Scenes.front());
  }
  // All objects are in the scene before the first creation hook searches for another one.
  for (const Ref<Object>& root : roots) root->EnterScene(&scene);
  for (const Ref<Object>& root : roots) {
    // The hooks of an earlier root may have destroyed this one.
    if (root) ObjectWorld::Current().Refresh(*root);
  }
  Loaded(scene, mode);
}

void Scenes::Close(Scene& scene) {
  while (!scene.Roots().empty()) scene.Roots().back()->DestroyNow();
  // Searched only after the objects are gone, because their hooks may have changed m_Scenes.
  const auto found = std::find_if(m_Scenes.begin(), m_Scenes.end(),
                                  [&](const auto& other) { return other.get() == &scene; });
  // Keeps the scene alive beyond its removal, since Unloaded still receives it.
  const std::unique_ptr<Scene> closed = std::move(*found);
  m_Scenes.erase(found);
  if (m_Scenes.empty()) m_Scenes.push_back(std::make_unique<Scene>("empty"));
  if (m_Active == &scene) {
    // The scene opened last takes over. The event gets no old scene, because that one is closing.
    m_Active = m_Scenes.back().get();
    ActiveChanged(nullptr, *m_Active);
  }
  Unloaded(*closed);
}

std::vector<Object*> AllRoots() {
  // A copy, so callers may destroy objects while they go through it. The kept roots must come
  // first: TellAll and EndAll rely on that to handle them last.
  std::vector<Object*> roots = ObjectWorld::Current().KeptScene().Roots();
  for (const auto& scene : Scenes::Current().All()) {
    roots.insert(roots.end(), scene->Roots().begin(), scene->Roots().end());
  }
  return roots;
}

Ref<Object> FindObject(std::string_view path) {
  if (path.starts_with('/')) path.remove_prefix(1);
  const std::size_t slash = path.find('/');
  // For "/Door/Handle/Knob", each active object named "Door", at any depth, is asked for
  // "Handle/Knob". If the result is missing or inactive, the search goes on with the next "Door".
  return SearchActive([&](Object& object) -> Ref<Object> {
    if (object.Name() != path.substr(0, slash)) return nullptr;
    if (slash == std::string_view::npos) return &object;
    const Ref<Object> found = object.Find(path.substr(slash + 1));
    return found && found->IsActiveInScene() ? found : nullptr;
  });
}

}  // namespace engine

#pragma once

#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/SceneStreamer.h"

namespace presentation {

// Loads the sections of a map around the followed object, one at a time and the nearest first, and
// unloads distant ones. A section is a scene named "<name>_x<column>_z<row>".
class SectionStreamer : public framework::SceneStreamer {
 public:
  std::string Path;  // The folder of the scenes, with a closing slash.
  std::vector<std::string> Names;
  float SectionSize = 40;  // these three are in metres
  float LoadingRange = 28;
  float UnloadingRange = 44;

  engine::Ref<engine::Object> Player;
  bool IsStreaming = false;

  // The share of the sections within the loading range that are loaded. 0 while it follows nobody.
  float LoadingProgress() const override;
  bool IsInitialized() const override { return LoadingProgress() >= 1; }
  void UnloadAllScenes();

  void OnCreate() override;
  void OnUpdate() override;

  FIELDS(BASE(SceneStreamer), Path, Names, SectionSize, LoadingRange, UnloadingRange)

 protected:
  // Must call `done` once, even after an error or after this streamer was destroyed.
  virtual void LoadSceneAsync(const std::string& sceneName, std::function<void()> done) = 0;
  virtual void UnloadSceneAsync(const std::string& sceneName) = 0;

 private:
  struct Section {
    std::string Name;
    engine::Vector3 Center;
    bool IsLoaded = false;
  };

  float DistanceTo(const Section& section) const;
  void Load(Section& section);
  void Unload(Section& section);

  std::vector<Section> m_Sections;
  bool m_IsLoading = false;
};

}  // namespace presentation

#pragma once

#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/SceneStreamer.h"

namespace presentation {

// Keeps the sections of a map loaded that lie around a followed object, the nearest first and one
// at a time. A section is a scene named "<name>_x<column>_z<row>".
class SectionStreamer : public framework::SceneStreamer {
 public:
  std::string Path;  // The folder of the scenes, with a closing slash.
  std::vector<std::string> Names;
  float SectionSize = 40;  // These three are metres.
  float LoadingRange = 28;
  float UnloadingRange = 44;

  engine::Ref<engine::Object> Player;
  bool IsStreaming = false;

  // Counts the sections within the loading range; 0 until the streamer follows somebody.
  float LoadingProgress() const override;
  bool IsInitialized() const override { return LoadingProgress() >= 1; }
  void UnloadAllScenes();

  void OnCreate() override;
  void OnUpdate() override;

  FIELDS(BASE(SceneStreamer), Path, Names, SectionSize, LoadingRange, UnloadingRange)

 protected:
  // Must call `done` once, also after a failure and after this streamer has gone.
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

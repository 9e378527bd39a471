#pragma once

#include <string>

#include "presentation/map/SectionStreamer.h"

namespace presentation {

// Loads a map's sections through the resource service, so that patches can replace them. If the
// device has a bundle for a section, it is used instead of the built-in content.
class VornStreamer : public SectionStreamer {
 public:
  std::string GetAssetBundleNameFromScene(const std::string& sceneName) const;
  bool IsInCollection(const std::string& sceneName) const;

  FIELDS(BASE(SectionStreamer))

 protected:
  void LoadSceneAsync(const std::string& sceneName, std::function<void()> done) override;
  void UnloadSceneAsync(const std::string& sceneName) override;
};

}  // namespace presentation

#pragma once

#include <string>

#include "presentation/map/SectionStreamer.h"

namespace presentation {

// Streams a map's sections through the resource service, so that patches can replace them. A
// section comes from its own bundle if the device has that, and otherwise from the packed content.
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

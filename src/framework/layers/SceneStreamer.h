#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace ui {
class UILoadingStreamer;
}

namespace framework {

// Base class of the components that stream a map in sections during play.
class SceneStreamer : public engine::Component {
 public:
  bool ShowsLoadingScreen = false;
  engine::Ref<ui::UILoadingStreamer> LoadingStreamer;  // Shows the progress.

  virtual float LoadingProgress() const { return 1; }  // from 0 to 1
  virtual bool IsInitialized() const { return true; }  // True once the first sections are loaded.

  FIELDS(ShowsLoadingScreen)
};

}  // namespace framework

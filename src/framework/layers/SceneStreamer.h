#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace ui {
class UILoadingStreamer;
}

namespace framework {

// Base of what loads a map in sections while the game goes on.
class SceneStreamer : public engine::Component {
 public:
  bool ShowsLoadingScreen = false;
  engine::Ref<ui::UILoadingStreamer> LoadingStreamer;  // shows how far it is

  virtual float LoadingProgress() const { return 1; }  // from 0 to 1
  virtual bool IsInitialized() const { return true; }  // the sections of the beginning are there

  FIELDS(ShowsLoadingScreen)
};

}  // namespace framework

#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
}

namespace framework {
class SceneStreamer;
}

namespace ui {

class LoadingScreenController;

// Shows the loading screen with its progress while a map's sections are loaded.
class UILoadingStreamer : public engine::Component {
 public:
  std::vector<engine::Ref<framework::SceneStreamer>> streamers;
  engine::Ref<engine::Image> progressImg;
  float waitTime = 2;  // s, between the last section and the end of the loading screen
  engine::Event<> onDone;

  void StartLoading();
  // Shows it again, for a player who was moved far away.
  void Show();
  engine::Routine TurnOff();

  void OnUpdate() override;

  FIELDS(streamers, progressImg, waitTime, onDone)

 private:
  void BeginAnew();
  void ShowProgress(float ratio);
  static LoadingScreenController& LoadingScreen();

  bool isLoadedStreamers = false;
  bool m_IsDone = false;
};

}  // namespace ui

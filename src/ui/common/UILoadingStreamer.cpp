/*
 * Adds up the progress of the map's streamers on each update and shows it on the loading screen.
 * When all are initialized and loaded, onDone fires once and TurnOff closes the screen after
 * waitTime. StartLoading must come first, because progress is not counted before it; Show only
 * starts the display anew.
 */
#include "ui/common/UILoadingStreamer.h"

#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/SceneStreamer.h"
#include "framework/layers/VornControllerSystem.h"
#include "ui/common/LoadingScreenController.h"

namespace ui {

REGISTER_CLASS(UILoadingStreamer, "Zarn.Vorn.Ui.UILoadingStreamer");

void UILoadingStreamer::StartLoading() {
  for (const auto& streamer : streamers) {
    streamer->LoadingStreamer = this;
    streamer->ShowsLoadingScreen = true;
  }
  // Stays false without streamers, so OnUpdate never divides by a count of zero.
  isLoadedStreamers = !streamers.empty();
  if (streamers.empty()) engine::LogWarning("No streamer Attached");
  BeginAnew();
}

void UILoadingStreamer::Show() {
  BeginAnew();
  GetObject().SetActive(true);
}

void UILoadingStreamer::BeginAnew() {
  StopAllRoutines();  // a previous TurnOff would close this loading screen too
  m_IsDone = false;
  ShowProgress(0);
}

engine::Routine UILoadingStreamer::TurnOff() {
  co_await engine::Seconds(waitTime);
  LoadingScreen().SetIsActiveLoadingScreen(false);
  // Without this, the next OnUpdate would switch the loading screen on again.
  GetObject().SetActive(false);
}

void UILoadingStreamer::OnUpdate() {
  LoadingScreen().SetIsActiveLoadingScreen(true);
  if (!isLoadedStreamers || m_IsDone) return;
  float sum = 0;
  bool isInitialized = true;
  for (const auto& streamer : streamers) {
    sum += streamer->LoadingProgress();
    isInitialized = isInitialized && streamer->IsInitialized();
  }
  // With four streamers at 1, 1, 1 and 0.5, the bar shows 3.5 / 4 = 0.875; the end needs a sum of
  // at least 3.996.
  const float count = float(streamers.size());
  ShowProgress(sum / count);
  // Because of rounding, the sum of many parts may stay just below the total.
  if (!isInitialized || sum < count * 0.999f) return;
  // Keeps the updates during waitTime from firing onDone again.
  m_IsDone = true;
  onDone();
  StartRoutine(TurnOff());
}

void UILoadingStreamer::ShowProgress(float ratio) {
  if (progressImg) progressImg->SetFillAmount(ratio);
  LoadingScreen().SetFill(ratio);
}

LoadingScreenController& UILoadingStreamer::LoadingScreen() {
  const auto layers = framework::ZarnFramework::GetSystem<framework::VornControllerSystem>();
  return *layers->LoadingScreen().As<LoadingScreenController>();
}

}  // namespace ui

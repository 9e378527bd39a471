/*
 * Shows a patch download that is already running and analyzes the patch again if the download
 * ended with errors. WatchPatch copies the progress to the screen once per frame, then either
 * reports to analytics or hands over to Analyze. Analyze repeats until a pass has no error and
 * then initializes the manifest for the present platform.
 */
#include "tutorial/match/PatchWatch.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnAssetBundleContentOperation.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/patches/ZarnPatcherPlatform.h"
#include "online/patches/ZarnPatcherSystem.h"
#include "ui/common/VornLayerDownload.h"

namespace tutorial {

using engine::Routine;
using framework::ZarnFramework;
using online::ZarnPatcherSystem;

namespace {

constexpr float LongestPause = 30;  // seconds

Routine Analyze(engine::Ref<ZarnPatcherSystem> patcher) {
  // The pause doubles after each failure: 1, 2, 4, 8 and 16 seconds, then 30 instead of 32. The
  // number of attempts has no limit.
  for (float pause = 1;; pause = std::min(pause * 2, LongestPause)) {
    // Each attempt gets its own progress, so an error of the one before is not taken for a new
    // one.
    const auto analysis = ZarnPatcherSystem::Progress::New();
    co_await patcher->AnalyzePatch(analysis);
    if (!analysis->error) break;
    engine::LogWarning("Error occured when analyzing patch: " + analysis->errorMsg);
    co_await engine::UnscaledSeconds(pause);
  }
  // Reached only after an analysis without error.
  co_await ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->InitManifest(
      online::ZarnPatcherPlatform::GetPlatformOS(
          framework::ZarnFrameWorkStatic::Current().PlatformRuntime));
  engine::LogMessage(patcher->NeedUpdate ? "New patch available" : "All contents are up-to-date");
}

}  // namespace

Routine WatchPatch(engine::Ref<ui::VornLayerDownload> screen) {
  const auto patcher = ZarnFramework::GetSystem<ZarnPatcherSystem>();
  const ZarnPatcherSystem::Progress download = patcher->DownloadInfo();
  // If no download is running, the routine ends here without showing the screen or analyzing
  // anything.
  if (!screen || !patcher->NeedUpdate || !download || !download->Downloading) co_return;
  screen->DialogShow();
  while (download->Downloading) {
    screen->SetCurrentPercent(download->DownloadedPercent);
    screen->SetText(download->DownloadMesssage);
    co_await engine::NextFrame();
  }
  screen->DialogHide();
  // The error count is read after the download has stopped. Zero ends the routine with the report,
  // and one or more leads to the new analysis.
  if (download->errorCount < 1)
    co_return online::VornGameAnalytics::Patch(float(engine::Time::Now()));
  engine::LogWarning("Error has occurred: " + download->errorMsg);
  co_await Analyze(patcher);
}

}  // namespace tutorial

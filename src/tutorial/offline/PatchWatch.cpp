/*
 * Keeps a content download going beside the game. DownloadPatch loops until the patcher needs no
 * update, starts a download if none is running, and leaves the waiting to WatchPatch. After a
 * failure, WatchPatch has the patch analyzed again before the loop decides whether to go on. The
 * patcher system holds all the state, so a download that was started elsewhere can be followed
 * too.
 */
#include "tutorial/offline/PatchWatch.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnAssetBundleContentOperation.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/patches/ZarnPatcherPlatform.h"
#include "online/patches/ZarnPatcherSystem.h"

namespace tutorial {

using engine::Routine;
using framework::ZarnFramework;
using online::VornGameAnalytics;
using Progress = online::ZarnPatcherSystem::Progress;

namespace {

// The pause between two attempts, in seconds. It doubles each time, up to the longest.
constexpr float FirstPause = 1;
constexpr float LongestPause = 30;

// Starting from 1, the pauses are 1, 2, 4, 8, 16 and then 30, because 32 is over the limit.
float After(float pause) {
  return std::min(pause * 2, LongestPause);
}

online::ZarnPatcherSystem& Patcher() {
  return *ZarnFramework::GetSystem<online::ZarnPatcherSystem>();
}

bool IsDownloading() {
  return Patcher().DownloadInfo() && Patcher().DownloadInfo()->Downloading;
}

// Each attempt gets a new Progress, so an old error is not read again. The manifest is initialized
// only after an analysis has succeeded.
Routine DoAnalyzePatch() {
  for (float pause = FirstPause;; pause = After(pause)) {
    const auto analysis = Progress::New();
    co_await Patcher().AnalyzePatch(analysis);
    if (!analysis->error) break;
    engine::LogWarning("Error occured when analyzing patch: " + analysis->errorMsg);
    co_await engine::UnscaledSeconds(pause);
  }
  co_await ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->InitManifest(
      online::ZarnPatcherPlatform::GetPlatformOS(
          framework::ZarnFrameWorkStatic::Current().PlatformRuntime));
  engine::LogMessage(Patcher().NeedUpdate ? "New patch available" : "All contents are up-to-date");
}

}  // namespace

Routine WatchPatch(ShowDownload show) {
  if (!Patcher().NeedUpdate || !IsDownloading()) co_return;
  // The handle is kept, because the error message is read from it after the loop.
  const Progress download = Patcher().DownloadInfo();
  while (download->Downloading) {
    show(*download);
    co_await engine::NextFrame();
  }
  if (!Patcher().NeedUpdate) co_return VornGameAnalytics::Patch(float(engine::Time::Now()));
  engine::LogWarning("Error has occurred: " + download->errorMsg);
  co_await DoAnalyzePatch();
}

Routine DownloadPatch(ShowDownload show) {
  for (float pause = FirstPause; Patcher().NeedUpdate; pause = After(pause)) {
    if (!IsDownloading()) {
      VornGameAnalytics::PatchStartTime() = float(engine::Time::Now());
      // This is not awaited, since WatchPatch follows it. If the download is not marked as running
      // by then, WatchPatch returns at once and the loop checks again after the pause.
      Patcher().PatchDownload(Progress::New());
    }
    co_await WatchPatch(show);
    if (Patcher().NeedUpdate) co_await engine::UnscaledSeconds(pause);
  }
}

}  // namespace tutorial

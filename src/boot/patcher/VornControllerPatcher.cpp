/*
 * Drives the content update from analysis through download to the next layer, with one path for
 * the server and one for players. Both share the record in m_DownloadInfo, which the patcher
 * system fills while routines wait on it and OnUpdate copies it to the progress bar. On the player
 * path, Initialize creates the screens and Continue then picks the entry point from the patcher's
 * state, so the layer can be left and opened again during a download. Each route ends in
 * OnFinishDownloading, or in a forced restart if the config asks for one.
 */
#include "boot/patcher/VornControllerPatcher.h"

#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/resources/ZarnAssetBundleContentOperation.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "framework/sound/VornSoundSystem.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/patches/ZarnPatcherPlatform.h"
#include "ui/common/OpenLayer.h"
#include "ui/common/VornLayerButton.h"
#include "ui/common/VornLayerConfirmPopup.h"
#include "ui/common/VornLayerDownload.h"
#include "ui/common/VornLayerErrorPanel.h"
#include "ui/common/VornLayerSlideShow.h"

namespace boot {

using engine::Routine;
using enum framework::ScreenOption;
using framework::ZarnFramework;

REGISTER_CLASS(VornControllerPatcher, "Zarn.Vorn.Controller.VornControllerPatcher");

namespace {

constexpr const char* MiniGameLayer = "Scene/Controller/OfflineBattle/VornControllerMiniGame";
constexpr double ServerRetrySeconds = 1;

// The server test comes first, so a process that is both server and local gets the server layer.
std::string NextLayer() {
  if (framework::IsServer()) {
    return "Scene/Controller/BattleGround/Server/VornControllerBattleGroundServer";
  }
  return framework::IsLocal()
             ? "Scene/Controller/BattleGround/Client/VornControllerBattleGroundPlayerClient"
             : ui::HallLayer;
}

}  // namespace

Routine VornControllerPatcher::Initialize() {
  co_await engine::Until(
      [] { return bool(ZarnFramework::GetSystem<framework::VornSoundSystem>()); });
  m_PatcherSystem = ZarnFramework::GetSystem<online::ZarnPatcherSystem>();
  m_PatcherSystem->MaxThread = data::GameConfigModel::I().DownloadThread;
  ZarnFramework::GetSystem<framework::VornSoundSystem>()->PlayAudio(
      framework::SoundType::Background, TitleSound, true);
  if (framework::IsServer()) {
    co_await PatchServer();
  } else {
    // Continue uses the download bar straight away, so the screens must be ready before it runs.
    co_await CreateScreens();
    Continue();
  }
}

Routine VornControllerPatcher::Shutdown() {
  m_Screens.DeleteAll();
  co_return;
}

void VornControllerPatcher::OnUpdate() {
  // The bar is missing on the server, and on a client until CreateScreens has made it.
  if (!m_LayerDownload) return;
  m_LayerDownload->SetCurrentPercent(m_DownloadInfo->DownloadedPercent);
  m_LayerDownload->SetText(m_DownloadInfo->DownloadMesssage);
}

void VornControllerPatcher::AnalyzePatch() {
  StartRoutine(DoAnalyzePatch());
}

void VornControllerPatcher::DownloadPatch() {
  StartRoutine(DoDownloadPatch());
}

Routine VornControllerPatcher::PatchServer() {
  StartDownload();
  for (;;) {
    // The lambda holds its own reference to the record, because m_DownloadInfo is pointed at a new
    // one by each analysis and each download.
    const auto hasEnded = [info = m_DownloadInfo] { return !info->Downloading; };
    co_await engine::Until(hasEnded);
    if (m_DownloadInfo->errorCount == 0) break;
    // Analyses again until one succeeds, pausing before each try. Every analysis makes a new
    // record, so the condition tests the latest result. If nothing is missing after that, the loop
    // ends without another download.
    do {
      co_await engine::Seconds(ServerRetrySeconds);
      co_await Analyze();
    } while (m_DownloadInfo->error);
    if (!m_PatcherSystem->NeedUpdate) break;
    StartDownload();
  }
  co_await OnFinishDownloading();
}

Routine VornControllerPatcher::CreateScreens() {
  m_Screens.Add("Patcher/VornLayerPatcherDownload", Shown, m_LayerDownload,
                [](auto& bar) { bar.SetIsShowing(false); });
  m_Screens.Add("Patcher/VornLayerSlideShow", Shown, m_LayerSlideShow, [](auto& slides) {
    slides.StartAutoSlide(data::GameConfigModel::I().SlideShowDelay);
  });
  m_Screens.Add("MiniGame/VornLayerMinigameButton", Shown, m_MinigameButton, [this](auto& button) {
    button.OnButtonClick = {this, &VornControllerPatcher::PlayMiniGame};
  });
  co_await m_Screens.UntilReady();
}

// The order of the tests matters. A running download is only followed, not started again. If no
// update is needed, bytes downloaded earlier still lead through OnPatched and its possible
// restart. Otherwise a percentage above 0 resumes without asking, 0 percent with a known amount
// asks the player first, and a record with neither is analysed.
void VornControllerPatcher::Continue() {
  const online::ZarnPatcherSystem::Progress known = m_PatcherSystem->DownloadInfo();
  if (known) m_DownloadInfo = known;
  if (m_DownloadInfo->Downloading) {
    m_LayerDownload->SetIsShowing(true);
    StartRoutine(WaitForFinishDownloading());
  } else if (!m_PatcherSystem->NeedUpdate) {
    StartRoutine(m_DownloadInfo->DownloadedByte > 0 ? OnPatched() : OnFinishDownloading());
  } else if (m_DownloadInfo->DownloadedPercent > 0) {
    DownloadPatch();
  } else if (m_DownloadInfo->DownloadedAmount > 0) {
    StartRoutine(ShowNewPatchDialog());
  } else {
    AnalyzePatch();
  }
}

// Starts with a fresh record, so an old error cannot linger. A failure is only logged here;
// callers must check the error field before they trust NeedUpdate.
Routine VornControllerPatcher::Analyze() {
  m_DownloadInfo = engine::New<online::ZarnPatcherDownload>();
  co_await m_PatcherSystem->AnalyzePatch(m_DownloadInfo);
  if (m_DownloadInfo->error) {
    engine::LogError("Error occured when analyzing patch: " + m_DownloadInfo->errorMsg);
    co_return;
  }
  engine::LogMessage(m_PatcherSystem->NeedUpdate ? "New patch available"
                                                 : "All contents are up-to-date");
}

void VornControllerPatcher::StartDownload() {
  // Errors of an earlier run must not count against this one.
  auto info = engine::New<online::ZarnPatcherDownload>(*m_DownloadInfo);
  // The copy keeps the results of the analysis, while anyone still holding the old record sees it
  // unchanged.
  info->errorCount = 0;
  info->errorMsg.clear();
  m_DownloadInfo = info;
  online::VornGameAnalytics::PatchStartTime() = float(engine::Time::Now());
  m_PatcherSystem->PatchDownload(m_DownloadInfo);
}

Routine VornControllerPatcher::DoAnalyzePatch() {
  m_LayerDownload->SetIsShowing(true);
  co_await Analyze();
  if (m_DownloadInfo->error) {
    ShowErrorDialog();
  } else if (m_PatcherSystem->NeedUpdate) {
    co_await ShowNewPatchDialog();
  } else {
    co_await OnFinishDownloading();
  }
}

Routine VornControllerPatcher::DoDownloadPatch() {
  StartDownload();
  m_LayerDownload->SetIsShowing(true);
  co_await WaitForFinishDownloading();
}

// Gives up at the first error, unlike PatchServer, which lets the run end before it counts errors.
Routine VornControllerPatcher::WaitForFinishDownloading() {
  co_await engine::Until(
      [info = m_DownloadInfo] { return !info->Downloading || info->errorCount > 0; });
  if (m_DownloadInfo->errorCount > 0) {
    // Other files may still be on their way, and the retry offered next begins with a new
    // analysis.
    m_PatcherSystem->StopPatchDownload();
    co_return ShowErrorDialog();
  }
  online::VornGameAnalytics::Patch(float(engine::Time::Now()));
  co_await OnPatched();
}

// Reached only when content has been downloaded, so players who were already up to date are not
// made to restart.
Routine VornControllerPatcher::OnPatched() {
  return data::GameConfigModel::I().RestartAfterPatch ? ShowForceCloseDialog()
                                                      : OnFinishDownloading();
}

Routine VornControllerPatcher::OnFinishDownloading() {
  // The patch may have replaced the bundle manifest too.
  co_await ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->InitManifest(
      online::ZarnPatcherPlatform::GetPlatformOS(
          framework::ZarnFrameWorkStatic::Current().PlatformRuntime));
  co_await engine::Seconds(2);
  if (!framework::IsServer() && !framework::IsLocal()) {
    ZarnFramework::GetSystem<framework::VornControllerSystem>()->SetIsAllowAdsLoadingScreen(false);
  }
  Leave(NextLayer());
}

// The popup is created on the first call and reused afterwards, for instance when a retry finds
// the update again.
Routine VornControllerPatcher::ShowNewPatchDialog() {
  if (!m_ConfirmPopup) {
    m_Screens.Add("Common/VornLayerConfirmPopup", Hidden, m_ConfirmPopup);
    co_await m_Screens.UntilReady();
  }
  m_ConfirmPopup->SetDownloadAmount(float(m_DownloadInfo->DownloadedAmount));
  m_ConfirmPopup->OnConfirm = {this, &VornControllerPatcher::DownloadPatch};
  m_ConfirmPopup->SetPrimaryText(data::LocalizeSystem::Get("DOWNLOADING_PATCH_REQUIRED"));
  m_ConfirmPopup->SetConfirmText(data::LocalizeSystem::Get("DOWNLOAD"));
  m_ConfirmPopup->SetForceConfirm(true);
  m_ConfirmPopup->DialogShow();
}

// Retry goes back to the analysis rather than straight to the download; DoAnalyzePatch then shows
// the bar again.
void VornControllerPatcher::ShowErrorDialog() {
  m_LayerDownload->SetIsShowing(false);
  ui::VornLayerErrorPanel::Tell(
      data::LocalizeSystem::Get("ERROR"), data::LocalizeSystem::Get("ERROR_LOADING_PATCH"),
      {this, &VornControllerPatcher::AnalyzePatch}, data::LocalizeSystem::Get("RETRY"));
}

Routine VornControllerPatcher::ShowForceCloseDialog() {
  m_Screens.Add("Common/VornLayerErrorPanel", Hidden | Stays, m_ErrorPanel);
  co_await m_Screens.UntilReady();
  m_ErrorPanel->SetTitle(data::LocalizeSystem::Get("RESTART_TITLE"));
  m_ErrorPanel->SetMessage(data::LocalizeSystem::Get("RESTART_MESSAGE"));
  m_ErrorPanel->SetConfirm(data::LocalizeSystem::Get("RESTART"));
  m_ErrorPanel->OnButtonClicked = [] { ZarnFramework::I().ApplicationQuit(); };
  m_ErrorPanel->DialogShow();
  co_await AutoRestartGame();
}

// The plain caption stays for 3 seconds, then counts 3, 2, 1 at one second each, so the game quits
// after about 6 seconds unless the button is pressed sooner.
Routine VornControllerPatcher::AutoRestartGame() {
  co_await engine::Seconds(3);
  for (int left = 3; left > 0; --left) {
    m_ErrorPanel->SetConfirm(engine::Format("{0} {1}", data::LocalizeSystem::Get("RESTART"), left));
    co_await engine::Seconds(1);
  }
  ZarnFramework::I().ApplicationQuit();
}

void VornControllerPatcher::PlayMiniGame() {
  StopAllRoutines();  // Stops following the download until the player comes back.
  Leave(MiniGameLayer);
}

// The flag is not set back, so only the first call on this layer opens anything, whatever target a
// later one names.
void VornControllerPatcher::Leave(const std::string& layer) {
  // A press on the mini game may come while the next layer is already being loaded.
  if (std::exchange(m_IsLeaving, true)) return;
  ui::OpenLayer(layer);
}

}  // namespace boot

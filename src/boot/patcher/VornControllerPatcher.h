#pragma once

#include "engine/audio/AudioClip.h"
#include "framework/layers/ScreenSet.h"
#include "framework/layers/ZarnBaseLayer.h"
#include "online/patches/ZarnPatcherSystem.h"

namespace ui {
class VornLayerButton;
class VornLayerConfirmPopup;
class VornLayerDownload;
class VornLayerErrorPanel;
class VornLayerSlideShow;
}  // namespace ui

namespace boot {

// Brings the downloaded content up to date, and then opens the next layer: the match on the battle
// server, the community hall on a phone. Players see pictures and the progress. The download
// continues while they play the mini-game.
class VornControllerPatcher : public framework::ZarnBaseLayer {
 public:
  engine::Shared<engine::AudioClip> TitleSound;

  void AnalyzePatch();
  void DownloadPatch();

  engine::Routine Initialize() override;
  engine::Routine Shutdown() override;
  void OnUpdate() override;

  FIELDS(BASE(ZarnBaseLayer), TitleSound)

 private:
  // The battle server has no player to ask, so it retries until every file has arrived.
  engine::Routine PatchServer();
  engine::Routine CreateScreens();
  // Takes the next step according to the patcher's current state.
  void Continue();

  engine::Routine Analyze();
  void StartDownload();
  engine::Routine DoAnalyzePatch();
  engine::Routine DoDownloadPatch();
  engine::Routine WaitForFinishDownloading();
  // Goes on after a download, which may have been complete before this layer opened.
  engine::Routine OnPatched();
  engine::Routine OnFinishDownloading();

  engine::Routine ShowNewPatchDialog();
  void ShowErrorDialog();
  engine::Routine ShowForceCloseDialog();
  engine::Routine AutoRestartGame();

  void PlayMiniGame();
  void Leave(const std::string& layer);

  engine::Ref<online::ZarnPatcherSystem> m_PatcherSystem;
  online::ZarnPatcherSystem::Progress m_DownloadInfo = engine::New<online::ZarnPatcherDownload>();
  framework::ScreenSet m_Screens;
  engine::Ref<ui::VornLayerDownload> m_LayerDownload;
  engine::Ref<ui::VornLayerSlideShow> m_LayerSlideShow;
  engine::Ref<ui::VornLayerButton> m_MinigameButton;
  engine::Ref<ui::VornLayerConfirmPopup> m_ConfirmPopup;
  engine::Ref<ui::VornLayerErrorPanel> m_ErrorPanel;  // Counts down to a restart.
  bool m_IsLeaving = false;
};

}  // namespace boot

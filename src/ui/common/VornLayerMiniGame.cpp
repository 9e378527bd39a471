/*
 * Runs the display of a mini-game that is played during a download. Init wires the buttons and
 * stores the score thresholds, and UpdateScore then compares each new score with them to light up
 * rewards. OnFinishDownloading swaps the back button for the start button.
 */
#include "ui/common/VornLayerMiniGame.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/common/VornLayerDownload.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_RECORD(MiniGameRewardUI);
REGISTER_CLASS(VornLayerMiniGame, "Zarn.Vorn.Layer.VornLayerMiniGame");

void VornLayerMiniGame::Init(std::vector<int32_t> rewardScoreList,
                             const std::vector<int32_t>& rewardAmountList, int32_t score,
                             const engine::Callback<>& onPatchDownloadScreen) {
  for (const auto& button : {m_BackButton, m_StartGameButton}) {
    // Init may be called again, and without the removal one click would run the action twice.
    button->OnClick.RemoveAll(this);
    button->OnClick.Add(this, onPatchDownloadScreen);
    SetShown(button, button == m_BackButton);
  }
  m_KillCountText->Text = data::LocalizeSystem::Get("KILL_COUNT");
  // Must be stored before the next two calls, which both read it.
  m_RewardScoreList = std::move(rewardScoreList);
  SetRewardUI(rewardAmountList);
  UpdateScore(score);
}

void VornLayerMiniGame::UpdateScore(int32_t score) {
  m_ScoreText->Text = AmountText(score);
  UpdateReward(score);
}

engine::Routine VornLayerMiniGame::OnFinishDownloading(
    engine::Ref<VornLayerDownload> layerPatchDownload) {
  SetShown(m_BackButton, false);
  if (layerPatchDownload) layerPatchDownload->SetIsShowing(false);
  SetShown(m_StartGameButton, true);
  // Whoever awaits this routine continues after the buttons have been switched, not in the same
  // frame.
  co_await engine::NextFrame();
}

void VornLayerMiniGame::SetRewardUI(const std::vector<int32_t>& rewardAmountList) {
  // The number of slots comes from the template. Surplus list entries are ignored, and a slot
  // without an entry keeps its text.
  for (std::size_t i = 0; i < m_MiniGameRewardUI.size(); ++i) {
    const MiniGameRewardUI& slot = m_MiniGameRewardUI[i];
    if (i < m_RewardScoreList.size()) {
      SetText(slot.RewardKillCountText, AmountText(m_RewardScoreList[i]));
    }
    if (i < rewardAmountList.size()) {
      SetText(slot.RewardAmountText, AmountText(rewardAmountList[i]));
    }
  }
}

void VornLayerMiniGame::UpdateReward(int32_t score) {
  for (std::size_t i = 0; i < m_MiniGameRewardUI.size(); ++i) {
    // With thresholds 10 and 50, a score of 30 lights the first slot only. A slot without a
    // threshold is never reached and stays at m_RewardMinAlpha.
    const bool isReached = i < m_RewardScoreList.size() && score >= m_RewardScoreList[i];
    if (const auto group = m_MiniGameRewardUI[i].RewardCanvasGroup) {
      group->Alpha = isReached ? 1 : m_RewardMinAlpha;
    }
  }
}

}  // namespace ui

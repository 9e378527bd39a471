#pragma once

#include <vector>

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
class CanvasGroup;
class Image;
class Label;
}  // namespace engine

namespace ui {

class VornLayerDownload;

// One reward of the mini-game. A template may omit any of its parts.
struct MiniGameRewardUI {
  engine::Ref<engine::Label> RewardKillCountText;
  engine::Ref<engine::Image> RewardIcon;
  engine::Ref<engine::Label> RewardAmountText;
  engine::Ref<engine::CanvasGroup> RewardCanvasGroup;
  FIELDS(RewardKillCountText, RewardIcon, RewardAmountText, RewardCanvasGroup)
};

// The score of the mini-game, the rewards that are highlighted as it rises, and the exit.
class VornLayerMiniGame : public framework::ZarnBaseDialog {
 public:
  // The lists may differ in length. The callback is the action of both buttons.
  void Init(std::vector<int32_t> rewardScoreList, const std::vector<int32_t>& rewardAmountList,
            int32_t score, const engine::Callback<>& onPatchDownloadScreen);
  void UpdateScore(int32_t score);
  // Replaces the back button and the progress of the download, which may be none, by the start
  // button.
  engine::Routine OnFinishDownloading(engine::Ref<VornLayerDownload> layerPatchDownload);

  FIELDS(BASE(ZarnBaseDialog), m_KillCountText, m_ScoreText, m_MiniGameRewardUI, m_RewardMinAlpha,
         m_StartGameButton, m_BackButton)

 private:
  void SetRewardUI(const std::vector<int32_t>& rewardAmountList);
  void UpdateReward(int32_t score);

  engine::Ref<engine::Label> m_KillCountText;
  engine::Ref<engine::Label> m_ScoreText;
  std::vector<MiniGameRewardUI> m_MiniGameRewardUI;
  float m_RewardMinAlpha = 0;  // opacity of rewards that were not reached
  engine::Ref<engine::Button> m_StartGameButton;
  engine::Ref<engine::Button> m_BackButton;
  std::vector<int32_t> m_RewardScoreList;
};

}  // namespace ui

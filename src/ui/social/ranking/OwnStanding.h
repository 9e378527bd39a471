#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
namespace net {
struct UserLeaderboardDetail;
}

namespace ui {

// The player's own rank, tier, rating and scores, next to the leaderboard.
class OwnStanding : public engine::Component {
 public:
  void Show(const net::UserLeaderboardDetail& own);
  // 0 if the player is not on the leaderboard.
  void SetPlace(int32_t place);
  void ClearText();

  FIELDS(m_BattleRatingValueText, SelfRankingText, SelfRankingClassNameText, SelfRankingImage,
         SelfWinrateText, SelfOverallText, SelfSurvivalText, SelfCombatText, SelfExplorationText)

 private:
  void ShowScores(const net::UserLeaderboardDetail& own) const;

  engine::Ref<engine::Label> m_BattleRatingValueText;
  engine::Ref<engine::Label> SelfRankingText;
  engine::Ref<engine::Label> SelfRankingClassNameText;
  engine::Ref<engine::Image> SelfRankingImage;
  engine::Ref<engine::Label> SelfWinrateText;
  engine::Ref<engine::Label> SelfOverallText;
  engine::Ref<engine::Label> SelfSurvivalText;
  engine::Ref<engine::Label> SelfCombatText;
  engine::Ref<engine::Label> SelfExplorationText;
};

}  // namespace ui

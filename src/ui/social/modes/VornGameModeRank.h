#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace data {
struct RankTier;
}
namespace engine {
class Image;
class Label;
class RectTransform;
class Sprite;
}  // namespace engine
namespace net {
struct GameModeRankDataResponse;
}

namespace ui {

// One dot on the bar of the ranked summary.
class GameModeRankingPercent : public engine::Component {
 public:
  void SetIcon(bool isOn);
  FIELDS(m_TurnOnImage)

 private:
  engine::Ref<engine::Object> m_TurnOnImage;
};

// The player's progress in the ranked season: the tier and the progress to the next one, or the
// number of placement matches.
class VornGameModeRank : public engine::Component {
 public:
  engine::Callback<> OnGuideButton;

  // Without a tier, the player is shown as unranked. Icon and badge may be none.
  void Init(const net::GameModeRankDataResponse& rankedDetail,
            const engine::Shared<data::RankTier>& rankTier, engine::Shared<engine::Sprite> icon,
            const engine::Ref<engine::Object>& badge);
  void OpenGuide() { OnGuideButton(); }

  FIELDS(m_SeasonText, m_EndOfseasonText, m_VictoryRecentText, m_RankingInSeason, m_Winrate,
         m_RankingIcon, m_RankingNametext, m_RankingPoint, m_ExpBar, m_PointList, m_NotiImg)
  OPERATIONS(&VornGameModeRank::OpenGuide)

 private:
  void ShowRating(int32_t mmr, const data::RankTier& tier);
  // Highlights the dots up to this one, and fills the bar beyond it by a share from 0 to 1.
  void ShowProgress(int32_t dot, float beyond);

  engine::Ref<engine::Label> m_SeasonText;
  engine::Ref<engine::Label> m_EndOfseasonText;
  engine::Ref<engine::Label> m_VictoryRecentText;
  engine::Ref<engine::Label> m_RankingInSeason;
  engine::Ref<engine::Label> m_Winrate;
  engine::Ref<engine::Image> m_RankingIcon;
  engine::Ref<engine::Label> m_RankingNametext;
  engine::Ref<engine::Label> m_RankingPoint;
  engine::Ref<engine::RectTransform> m_ExpBar;
  std::vector<engine::Ref<GameModeRankingPercent>> m_PointList;
  engine::Ref<engine::Object> m_NotiImg;
  engine::Ref<engine::Object> m_Effect;
};

}  // namespace ui

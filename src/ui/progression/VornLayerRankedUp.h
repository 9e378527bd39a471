#pragma once

#include <vector>

#include "engine/math/Color.h"
#include "framework/layers/ZarnBaseDialog.h"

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
struct LevelUpApResponse;
struct UserScore;
}  // namespace net

namespace ui {

class VornRankedTemplateManager;

// Tells of a change of the ranked tier: first the old badge gives way to the new one, then a bar
// shows where the rating lies within the new tier.
class VornLayerRankedUp : public framework::ZarnBaseDialog {
 public:
  // From before the match; none where the hall has not known the player then.
  engine::Shared<net::UserScore> PreviousUserScore;

  // Call it when the screen is shown. The response names the tier before the change.
  void ShowLevelUp(const net::LevelUpApResponse& response);
  void ShareRank();

  FIELDS(BASE(ZarnBaseDialog), m_RankUpHeaderList, m_UpOrDownSpriteList, m_RankUpImage,
         m_RankNameText, m_RankMMRText, m_RankUpTextColor, m_RankDownTextColor, m_UpOrDownTextList,
         m_RankedEffect, m_ContentUI, m_CinematicTime, m_RankUpSliderRect, m_SliderbarWidth)
  OPERATIONS(&VornLayerRankedUp::ShareRank, &VornLayerRankedUp::DialogHide)

 private:
  void ShowArt(const engine::Shared<data::RankTier>& before,
               const engine::Shared<data::RankTier>& after, bool isFall);
  void ShowFigures(const data::RankTier& tier, int32_t mmr, bool isFall);
  // From and to which rating, within the tier.
  engine::Routine MoveMMRSlider(engine::Shared<data::RankTier> tier, int32_t from, int32_t to);
  engine::Routine Share();

  // Each pair is for a rise and a fall.
  std::vector<engine::Ref<engine::Object>> m_RankUpHeaderList;
  std::vector<engine::Shared<engine::Sprite>> m_UpOrDownSpriteList;
  engine::Ref<engine::Image> m_RankUpImage;
  engine::Ref<engine::Label> m_RankNameText;
  engine::Ref<engine::Label> m_RankMMRText;
  engine::Color m_RankUpTextColor;
  engine::Color m_RankDownTextColor;
  std::vector<engine::Ref<engine::Label>> m_UpOrDownTextList;  // the tier's least and most points
  // For a rise into a top-level tier, a rise into a sub-tier, and a fall.
  std::vector<engine::Ref<VornRankedTemplateManager>> m_RankedEffect;
  engine::Ref<engine::Object> m_ContentUI;
  float m_CinematicTime = 5;  // seconds of the art alone
  engine::Ref<engine::RectTransform> m_RankUpSliderRect;
  float m_SliderbarWidth = 500;
};

}  // namespace ui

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

// Shows a change of the ranked tier. First the new badge replaces the old one. Then a bar shows the
// position of the rating in the new tier.
class VornLayerRankedUp : public framework::ZarnBaseDialog {
 public:
  // The score before the match. None if the hall did not know it.
  engine::Shared<net::UserScore> PreviousUserScore;

  // Call it when the screen is shown. The response contains the previous tier.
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
  // Moves the slider between two ratings in the tier.
  engine::Routine MoveMMRSlider(engine::Shared<data::RankTier> tier, int32_t from, int32_t to);

  // In these lists, the first entry is for a rise and the second for a fall.
  std::vector<engine::Ref<engine::Object>> m_RankUpHeaderList;
  std::vector<engine::Shared<engine::Sprite>> m_UpOrDownSpriteList;
  engine::Ref<engine::Image> m_RankUpImage;
  engine::Ref<engine::Label> m_RankNameText;
  engine::Ref<engine::Label> m_RankMMRText;
  engine::Color m_RankUpTextColor;
  engine::Color m_RankDownTextColor;
  // Lowest and highest rating of the tier.
  std::vector<engine::Ref<engine::Label>> m_UpOrDownTextList;
  // For a rise to a new class, a rise within a class, and a fall.
  std::vector<engine::Ref<VornRankedTemplateManager>> m_RankedEffect;
  engine::Ref<engine::Object> m_ContentUI;
  float m_CinematicTime = 5;  // seconds in which only the badges are shown
  engine::Ref<engine::RectTransform> m_RankUpSliderRect;
  float m_SliderbarWidth = 500;
};

}  // namespace ui

/*
 * Fills the row of one rank from its table entry. The texts and the two yes-or-no pictures are set
 * at once, while the badge is loaded in the background and appears when its asset arrives.
 */
#include "ui/social/behaviour/BehaviorRankUI.h"

#include "data/catalogue/VornBehaviorRankObject.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "ui/widgets/Elements.h"

namespace ui {

using data::VornBehaviorRankObject;
using engine::Format;

REGISTER_CLASS(BehaviorRankUI, "Zarn.Vorn.Layer.BehaviorRating.BehaviorRankUI");

void BehaviorRankUI::Init(const data::BehaviorRank& rank, int32_t ratingTo) {
  LoadBadge(rank.AssetPath);
  // A rank from 80 with an upper limit of 100 reads "80%-100%".
  SetText(m_BehaviorRating, Format("{0}%-{1}%", rank.RatingFrom, ratingTo));
  SetText(m_DailyRatingRecovery, Format("{0}%", rank.DailyRecoveryRate));
  ShowSprite(m_ModelStudentReward, GetSprite(rank.IsGetReward));
  ShowSprite(m_RankedMode, GetSprite(rank.IsPlayRankMode));
  SetText(m_Exp, Format("{0}%", rank.XpCalculateRate));
  SetText(m_Description, rank.Description);
}

void BehaviorRankUI::LoadBadge(const std::string& path) {
  const auto resources = framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>();
  // The callback holds the image reference itself and not this component, because it may run after
  // Init() has returned.
  resources->Loader()->StartLoadAssetBundleAssetAsync<VornBehaviorRankObject>(
      path, true, [icon = m_Icon](engine::Shared<VornBehaviorRankObject> badge) {
        // Without an image or a sprite, the badge stays as the template has it.
        if (!icon || !badge || !badge->MediumSprite) return;
        icon->Sprite = badge->MediumSprite;
        icon->SetNaturalSize();
      });
}

}  // namespace ui

/*
 * Shows one tier as an emblem with its name, its points and an optional effect. Init fills the
 * element and can be called again for another tier, while SetNone blanks the emblem and the texts
 * when there is no tier to show.
 */
#include "ui/social/ranking/RankTierUI.h"

#include "data/localize/LocalizeSystem.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/social/ranking/RankedLevelChanger.h"
#include "ui/social/ranking/VornLeaderboardManager.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(RankTierUI, "Zarn.Vorn.Leaderboard.RankTierUI");

void RankTierUI::Init(const data::RankTier& tier, const engine::Shared<engine::Sprite>& sprite,
                      const engine::Ref<engine::Object>& effect) {
  // Tier 30 still shows the result of ClassNameOf, while tier 31 shows its whole name.
  ClassName->Text =
      tier.Tier < TOP_CLASS_TIER ? VornLeaderboardManager::ClassNameOf(tier.Name) : tier.Name;
  // A description in the table takes precedence over the text made from the lowest rating.
  ClassPoint->Text = tier.Description.empty() ? AmountText(tier.MinPoint) + "+" : tier.Description;
  m_BattleRatingLabel->Text = data::LocalizeSystem::Get("BATTLE_RATING");
  RankIcon->Sprite = sprite;
  // The old copy must go before a new one is placed, or the effects would pile up with each call.
  if (m_Effect) m_Effect->Destroy();
  m_Effect = PlaceRankEffect(effect, RankIcon->GetObject(), sprite);
  SetShown(RankIcon, bool(sprite));
}

void RankTierUI::SetNone() {
  RankIcon->Sprite = nullptr;
  SetShown(RankIcon, false);
  for (const auto& text : {ClassName, ClassPoint, m_BattleRatingLabel}) text->Text.clear();
}

}  // namespace ui

/*
 * Swaps the two rank effects of the pop-up: Init destroys what the last call placed, then puts the
 * old tier at the first anchor and the new tier at the second.
 */
#include "ui/social/ranking/VornRankedTemplateManager.h"

#include "battle/actors/inventory/ItemPictures.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "ui/social/ranking/RankedLevelChanger.h"

namespace ui {

using battle::ItemPictures;

REGISTER_CLASS(VornRankedTemplateManager, "Zarn.Vorn.Leaderboard.VornRankedTemplateManager");

void VornRankedTemplateManager::Init(const engine::Shared<data::RankTier>& before,
                                     const engine::Shared<data::RankTier>& after) {
  // The exchange empties m_Placed before the new effects are added, so a later Init does not meet
  // destroyed ones again.
  for (const auto& art : std::exchange(m_Placed, {})) {
    if (art) art->Destroy();
  }
  Place(before, *RankedPos.at(0));
  Place(after, *RankedPos.at(1));
}

void VornRankedTemplateManager::Place(const engine::Shared<data::RankTier>& tier,
                                      engine::Object& anchor) {
  if (!tier) return;
  m_Placed.push_back(PlaceRankEffect(ItemPictures::GetRankedEffect(tier->AssetPath), anchor,
                                     ItemPictures::GetRankedLevel(tier->AssetPath)));
}

}  // namespace ui

/*
 * Fills the dialog once from the database and then only shows it. Ranks go into a fixed array of
 * rows from the template, while kinds of behaviour get as many pooled rows as the table needs.
 * Both lists are sorted from the highest value down, and the rank ranges depend on that order.
 */
#include "ui/social/behaviour/VornLayerBehaviorRating.h"

#include <algorithm>
#include <functional>

#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "framework/resources/VornObjectPool.h"
#include "ui/social/behaviour/BehaviorPenaltyUI.h"
#include "ui/social/behaviour/BehaviorRankUI.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

REGISTER_CLASS(VornLayerBehaviorRating, "Zarn.Vorn.Layer.BehaviorRating.VornLayerBehaviorRating");

namespace {

// Rows with equal values keep the table's order.
template <class Row>
std::vector<engine::Shared<Row>> HighestFirst(int32_t Row::*column) {
  std::vector<engine::Shared<Row>> rows;
  framework::ZarnFramework::GetSystem<data::DatabaseSystem>()->ForEachRow<Row>(
      [&](const engine::Shared<Row>& row) { rows.push_back(row); });
  std::ranges::stable_sort(rows, std::greater(), [&](const auto& row) { return (*row).*column; });
  return rows;
}

}  // namespace

void VornLayerBehaviorRating::Init() {
  // The flag is set before the work, so a second call returns here and adds no duplicate penalty
  // rows.
  if (std::exchange(m_IsInit, true)) return;
  SetupRank();
  SetupPenalty();
  m_CloseButton->SetOnPointerUp({this, &VornLayerBehaviorRating::DialogHide});
}

void VornLayerBehaviorRating::Open() {
  m_System->CommandChangeSort(DialogType(), DialogSort());
  DialogShow();
}

void VornLayerBehaviorRating::SetupRank() {
  const auto bands = HighestFirst(&data::BehaviorRank::RatingFrom);
  for (std::size_t i = 0; i < m_BehaviorRankUIArray.size(); ++i) {
    // Spare rows of the template are hidden, and ranks beyond the last row are not shown.
    SetShown(m_BehaviorRankUIArray[i], i < bands.size());
    if (i >= bands.size()) continue;
    // The table has only lower limits, so the upper one comes from the rank above. Limits of 80,
    // 50 and 0 give 80-100, 50-80 and 0-50.
    m_BehaviorRankUIArray[i]->Init(*bands[i],
                                   i == 0 ? MAX_BEHAVIOR_RATING : bands[i - 1]->RatingFrom);
  }
}

void VornLayerBehaviorRating::SetupPenalty() {
  for (const auto& penalty : HighestFirst(&data::BehaviorPenalty::PointChange)) {
    // A change of 0 goes to the bad list, where it comes before the negative values.
    const auto& pool =
        penalty->PointChange > 0 ? m_GoodBehaviorPenaltyObjectPool : m_BadBehaviorPenaltyObjectPool;
    BehaviorPenaltyUI& row = *pool->GetObject<BehaviorPenaltyUI>();
    row.GetObject().SetParent(&pool->Component::GetObject(), false);
    row.Init(*penalty);
  }
}

}  // namespace ui

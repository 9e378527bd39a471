/*
 * Fills one row with a behaviour's name and its signed point change.
 */
#include "ui/social/behaviour/BehaviorPenaltyUI.h"

#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(BehaviorPenaltyUI, "Zarn.Vorn.Layer.BehaviorRating.BehaviorPenaltyUI");

void BehaviorPenaltyUI::Init(const data::BehaviorPenalty& penalty) {
  SetText(m_Description, penalty.Name);
  // The sections are for positive, negative and zero values: 5 gives "+5", -3 gives "-3".
  SetText(m_PointChange, engine::Format("{0:+#;-#;0}", penalty.PointChange));
}

}  // namespace ui

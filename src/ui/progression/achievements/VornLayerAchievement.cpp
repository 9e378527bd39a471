/*
 * Splits the achievements between two pages by their sub-type and passes claims from both pages to
 * one callback. Initialize fills the pages from scratch, while UpdateAchievement adds a following
 * achievement and lets both pages regroup. OnCreate connects the callbacks, so claims go nowhere
 * before it has run.
 */
#include "ui/progression/achievements/VornLayerAchievement.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Toggle.h"

namespace ui::achievements {
namespace {

// Decides the page in both Initialize and UpdateAchievement. A new collection sub-type has to be
// added here, or its achievements land on the general page.
bool IsCollection(const data::Achievement& row) {
  using enum data::AchievementSubType;
  return row.SubType == Collection || row.SubType == CollectionMonster ||
         row.SubType == CollectionCard || row.SubType == CollectionMaterial;
}

}  // namespace

REGISTER_CLASS(VornLayerAchievement, "Zarn.Vorn.Layer.Achievements.VornLayerAchievement");

void VornLayerAchievement::OnCreate() {
  ZarnBaseDialog::OnCreate();
  for (const auto& page : {m_General, m_Collection}) {
    page->OnCollectingReward = [self = engine::Ref(this)](const std::vector<int32_t>& ids) {
      // Claiming all on a page sends several ids, and OnCollectingReward is called once for each.
      for (const int32_t id : ids) self->OnCollectingReward(id);
    };
  }
}

void VornLayerAchievement::Initialize(
    const std::vector<economy::UserAchievementRef>& userAchievements,
    const economy::AchievementRows& achievementDict) {
  std::vector<book::Step> general, collection;
  for (const auto& record : userAchievements) {
    const economy::AchievementRow* row = achievementDict.Find(record->AchievementId);
    // A record whose id is not in the table is left out.
    if (row != nullptr) (IsCollection(**row) ? collection : general).push_back({record, *row});
  }
  m_General->Initialize(std::move(general));
  m_Collection->Initialize(std::move(collection));
}

void VornLayerAchievement::Reset() {
  for (const auto& page : {m_General, m_Collection}) page->Reset();
  m_DefaultTab->SetOn(true);
}

void VornLayerAchievement::UpdateAchievement(const economy::UserAchievementRef&,
                                             const economy::UserAchievementRef& next,
                                             const economy::AchievementRow& row) {
  if (!row || row->Type != data::AchievementType::Achievement) return;
  if (next) (IsCollection(*row) ? m_Collection : m_General)->Add({next, row});
  // Both pages regroup even without a next achievement, since records they already hold may have
  // changed their status.
  m_General->UpdateAchievement();
  m_Collection->UpdateAchievement();
}

}  // namespace ui::achievements

/*
 * Distributes achievement records to the pages of the book by their subtype and forwards the
 * pages' claims to the owner. OnCreate connects the pages, Initialize fills them all, and
 * UpdateAchievement later brings in single changes. The tab list is the only link between a
 * subtype, its page and its toggle.
 */
#include "ui/progression/book/VornLayerStudentBook.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace ui::book {

REGISTER_RECORD(BookTab);
REGISTER_CLASS(VornLayerStudentBook, "Zarn.Vorn.Layer.StudentBook.VornLayerStudentBook");

void VornLayerStudentBook::OnCreate() {
  ZarnBaseDialog::OnCreate();
  for (const BookTab& tab : m_Tabs) {
    // The lambda reads the book's callback only when a page calls it, so the owner can still set
    // it after OnCreate.
    tab.Page->OnCollectingReward = [self = engine::Ref(this)](const std::vector<int32_t>& ids) {
      self->OnCollectingReward(ids);
    };
  }
}

void VornLayerStudentBook::Initialize(
    const std::vector<economy::UserAchievementRef>& userAchievements,
    const economy::AchievementRows& achievementDict) {
  for (const BookTab& tab : m_Tabs) {
    std::vector<Step> steps;
    for (const auto& record : userAchievements) {
      const economy::AchievementRow* row = achievementDict.Find(record->AchievementId);
      // Records without a row are skipped, and the rest keep their order.
      if (row != nullptr && (*row)->SubType == tab.SubType) steps.push_back({record, *row});
    }
    tab.Page->Initialize(std::move(steps));
    tab.Toggle->IsInteractable = !tab.Page->IsEmpty();
  }
}

void VornLayerStudentBook::Reset() {
  for (const BookTab& tab : m_Tabs) tab.Page->Reset();
  // Needs at least one tab.
  m_Tabs.front().Toggle->SetOn(true);
}

void VornLayerStudentBook::UpdateAchievement(const economy::UserAchievementRef&,
                                             const economy::UserAchievementRef& next,
                                             const economy::AchievementRow& row) {
  if (!row || row->Type != data::AchievementType::Achievement) return;
  for (const BookTab& tab : m_Tabs) {
    // Only the page with the matching subtype gets the step, and it gets it before the refresh
    // that every page receives.
    if (next && tab.SubType == row->SubType) tab.Page->Add({next, row});
    tab.Page->UpdateAchievement();
  }
}

void VornLayerStudentBook::OnTabToggle(std::string localizeKey) {
  TitleMenu->Text = data::LocalizeSystem::Get(localizeKey);
}

}  // namespace ui::book

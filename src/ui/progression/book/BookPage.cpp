/*
 * Keeps a page's steps, groups them into topics and remembers the chosen topic. Changes to the
 * data go through UpdateAchievement, which regroups the steps and refreshes the marks; the lists
 * themselves are drawn by Show in the late update.
 */
#include "ui/progression/book/BookPage.h"

#include <algorithm>

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "ui/widgets/Elements.h"

namespace ui::book {

REGISTER_CLASS(BookPage, "Zarn.Vorn.Layer.StudentBook.BookPage");

void BookPage::Initialize(std::vector<Step> steps) {
  m_Steps = std::move(steps);
  UpdateAchievement();
}

void BookPage::Reset() {
  Choose(m_Topics.empty() ? "" : m_Topics.front().Name);
}

void BookPage::Add(const Step& step) {
  const bool isKnown =
      std::ranges::count(m_Steps, step.UserAchievement, &Step::UserAchievement) > 0;
  // The topics stay as they are until UpdateAchievement is called.
  if (!isKnown) m_Steps.push_back(step);
}

void BookPage::UpdateAchievement() {
  m_Topics = Topic::GroupOf(m_Steps);
  const bool hasNews = std::ranges::any_of(m_Topics, &Topic::HasNews);
  // The button is optional, so a page may do without it.
  if (m_ClaimAllButton) m_ClaimAllButton->IsInteractable = hasNews;
  SetShown(m_MenuNotification, hasNews);
  SetShown(m_EmptyHint, IsEmpty());
  Changed();
}

void BookPage::ClaimAll() {
  std::vector<int32_t> ids;
  for (const Topic& topic : m_Topics)
    std::ranges::copy(topic.GetAlreadyForClaims(), std::back_inserter(ids));
  if (!ids.empty()) OnCollectingReward(ids);
}

void BookPage::OnLateUpdate() {
  // Several changes within a frame cause one redraw. The flag is cleared first, so a change made
  // during Show is kept for the next update.
  if (std::exchange(m_HasChanged, false)) Show();
}

const Topic* BookPage::Chosen() const {
  // The choice is stored as a name because regrouping replaces the topics and would invalidate a
  // pointer. An unknown or empty name yields no topic.
  const auto chosen = std::ranges::find(m_Topics, m_ChosenTopic, &Topic::Name);
  return chosen == m_Topics.end() ? nullptr : &*chosen;
}

void BookPage::Choose(const std::string& topic) {
  m_ChosenTopic = topic;
  Changed();
}

}  // namespace ui::book

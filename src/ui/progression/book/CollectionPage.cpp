/*
 * Draws what the collections have in common: the grid of cells, the hint for an empty grid, and
 * the title and next star of the chosen topic. Derived pages supply the topics through Listed and
 * add their own details in ShowDetail, which runs last and may overwrite the title. A press on a
 * cell leads back to Choose.
 */
#include "ui/progression/book/CollectionPage.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "ui/progression/book/CollectionUI.h"
#include "ui/progression/book/NextStar.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui::book {
namespace {

constexpr std::size_t CellsPerFrame = 6;

}  // namespace

REGISTER_CLASS(CollectionPage, "Zarn.Vorn.Layer.StudentBook.CollectionPage");

void CollectionPage::OnCreate() {
  if (!m_NextStar) return;
  // Reads OnCollectingReward when the reward is collected, so a handler that is assigned to the
  // page after OnCreate is still called.
  m_NextStar->OnCollecting = [self = engine::Ref(this)](const std::vector<int32_t>& ids) {
    self->OnCollectingReward(ids);
  };
}

void CollectionPage::Show() {
  const Topic* chosen = Chosen();
  const std::string chosenName = chosen ? chosen->Name : "";
  std::vector<Topic> listed = Listed();
  SetShown(m_NoMatchHint, listed.empty());
  m_CellCount = std::max(m_CellCount, CellsPerFrame);
  // Shows a long list in portions and marks the page again until all cells are there. With 20
  // topics, successive runs show 6, 12, 18 and then 20 cells. Listed returned a copy, so cutting
  // it leaves the topics of the page intact.
  if (m_CellCount < listed.size()) {
    listed.resize(m_CellCount);
    m_CellCount += CellsPerFrame;
    Changed();
  }
  m_TopicPool->Show<CollectionUI>(listed, [&](CollectionUI& cell, const Topic& topic) {
    cell.OnToggled = [self = engine::Ref(this)](const std::string& name) { self->Choose(name); };
    cell.Initialize(topic, topic.Name == chosenName);
  });
  // Without a choice, the title and the details keep their former content.
  if (chosen == nullptr) return;
  m_TitleName->Text = chosen->Name;
  if (m_NextStar) m_NextStar->Show(*chosen);
  ShowDetail(*chosen);
}

}  // namespace ui::book

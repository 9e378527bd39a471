/*
 * Fills a pool with one image for each step of a topic.
 */
#include "ui/progression/book/StarRow.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui::book {

REGISTER_CLASS(StarRow, "Zarn.Vorn.Layer.StudentBook.StarRow");

void StarRow::Show(const Topic& topic) const {
  m_StarPool->Show<engine::Image>(topic.Steps, [this](engine::Image& star, const Step& step) {
    // A finished step counts as reached even before its reward is claimed, so both states use
    // sprite 1.
    const bool isReached = !step.IsIn(net::UserAchievementStatus::Inprogress);
    star.Sprite = ElementAt(m_StarSprites, isReached ? 1 : 0);
  });
}

}  // namespace ui::book

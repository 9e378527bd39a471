/*
 * Finds the category of a guide page, and its index there, from a table of first pages that must
 * stay sorted.
 */
#include "ui/common/guides/GuideCategory.h"

#include <algorithm>
#include <array>

namespace ui {
namespace {

// One entry per category.
constexpr std::array FirstPages = {GuideSubCategory::BattleIntroduction,
                                   GuideSubCategory::NoviceGuide, GuideSubCategory::Fencer,
                                   GuideSubCategory::FittingRoom};

}  // namespace

GuideCategory CategoryOf(GuideSubCategory subCategory) {
  // Healer is 17; the first larger entry is FittingRoom at index 3, so the category is 2,
  // Department.
  return GuideCategory(std::ranges::upper_bound(FirstPages, subCategory) - FirstPages.begin() - 1);
}

int PageOf(GuideCategory category, GuideSubCategory subCategory) {
  const auto index = std::size_t(category);
  // The glossary has no entry.
  return index < FirstPages.size() ? int(subCategory) - int(FirstPages[index]) : 0;
}

}  // namespace ui

/*
 * Joins day, translated month and year into one text, in the same order for all languages.
 */
#include "ui/progression/Dates.h"

#include <array>

#include "data/localize/LocalizeSystem.h"
#include "engine/text/Format.h"

namespace ui {

std::string DateText(const engine::DateTime& date, std::string_view yearPattern) {
  static constexpr std::array Months{"MONTH_JAN", "MONTH_FEB", "MONTH_MAR", "MONTH_APR",
                                     "MONTH_MAY", "MONTH_JUN", "MONTH_JUL", "MONTH_AUG",
                                     "MONTH_SEP", "MONTH_OCT", "MONTH_NOV", "MONTH_DEC"};
  // The month counts from 1 but the array from 0: November, month 11, reads index 10.
  return engine::Format("{0} {1} {2}", date.ToText("dd"),
                        data::LocalizeSystem::Get(Months.at(std::size_t(date.Month()) - 1)),
                        date.ToText(yearPattern));
}

}  // namespace ui

#include "Term.h"

namespace peer {
namespace {

constexpr int MonthsOfTerm = 6;

engine::DateTime StartOf(int term) {
  return *engine::DateTime::FromCalendar(term / 2, 1 + term % 2 * MonthsOfTerm, 1);
}

Term Numbered(int term) {
  return {StartOf(term), StartOf(term + 1).AddSeconds(-1)};
}

int NumberOf(const engine::DateTime& day) {
  return 2 * day.Year() + (day.Month() - 1) / MonthsOfTerm;
}

}  // namespace

Term Term::Of(const engine::DateTime& day) {
  return Numbered(NumberOf(day));
}

Term Term::Later(int terms) const {
  return Numbered(NumberOf(Start) + terms);
}

}  // namespace peer

#include "Term.h"

namespace peer {
namespace {

constexpr int MonthsOfTerm = 6;
constexpr int FirstSeason = (12 * 2026 + 12) / MonthsOfTerm;  // it began in December 2026

// Returns the number of the term in which the day lies.
int NumberOf(const engine::DateTime& day) {
  return (12 * day.Year() + day.Month()) / MonthsOfTerm;
}

engine::DateTime StartOf(int term) {
  const int month = term * MonthsOfTerm - 1;  // 0 is January of the year 0
  return *engine::DateTime::FromCalendar(month / 12, month % 12 + 1, 1);
}

Term Numbered(int term) {
  return {StartOf(term), StartOf(term + 1).AddSeconds(-1)};
}

}  // namespace

Term Term::Of(const engine::DateTime& day) {
  return Numbered(NumberOf(day));
}

Term Term::Later(int terms) const {
  return Numbered(NumberOf(Start) + terms);
}

int Term::Number() const {
  return NumberOf(Start) - FirstSeason + 1;
}

}  // namespace peer

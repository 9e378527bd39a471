/*
 * Shows a booster that lasts until a time on the server's clock, for a number of matches, or both.
 * Each setter stores its limit and shows or hides the whole object. A click starts a routine that
 * opens the bubble and renews its text every second until the time is up or the booster ends.
 */
#include "ui/widgets/rewards/ProfileBooster.h"

#include "data/cache/ServerTime.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

struct Unit {
  int32_t Seconds;
  const char* Key;
};
// Must run from large to small, because RemainingTimeText takes the first unit that fits and the
// entry after it.
constexpr Unit Units[] = {{86400, "DAY"}, {3600, "HOUR"}, {60, "MINUTE"}, {1, "SECOND"}};

std::string Counted(int32_t number, const char* key) {
  return std::to_string(number) + data::LocalizeSystem::Get(key);
}

}  // namespace

REGISTER_CLASS(ProfileBooster, "Zarn.Vorn.Ui.ProfileBooster");

bool ProfileBooster::SetRemainingTime(int32_t endUnixSeconds) {
  m_EndsAt = endUnixSeconds;
  return ShowIfActive();
}

bool ProfileBooster::SetRemainingMatch(int32_t match) {
  m_RemainingMatch = match;
  return ShowIfActive();
}

bool ProfileBooster::IsBoosterActive() const {
  return m_EndsAt > data::ServerTime() || m_RemainingMatch > 0;
}

void ProfileBooster::OnClickItme() {
  // An older countdown would otherwise close the bubble too early.
  StopAllRoutines();
  StartRoutine(CoolDownTurnOff());
}

void ProfileBooster::HideMessage() {
  StopAllRoutines();
  SetShown(m_MessageObj, false);
}

std::string ProfileBooster::RemainingTimeText(int32_t seconds) {
  for (std::size_t i = 0; i + 1 < std::size(Units); ++i) {
    const Unit& large = Units[i];
    const Unit& small = Units[i + 1];
    if (seconds < large.Seconds) continue;
    // 93784 seconds are 1 day, and the remaining 7384 seconds are 2 hours. Smaller rests are
    // dropped.
    return Counted(seconds / large.Seconds, large.Key) + " " +
           Counted(seconds % large.Seconds / small.Seconds, small.Key);
  }
  return Counted(seconds, "SECOND");
}

bool ProfileBooster::ShowIfActive() {
  const bool isActive = IsBoosterActive();
  GetObject().SetActive(isActive);
  return isActive;
}

engine::Routine ProfileBooster::CoolDownTurnOff() {
  m_MessageObj->SetActive(true);
  // Checks again every second, so a booster that ends meanwhile also hides its icon.
  for (int32_t left = m_ShowTime; left > 0 && ShowIfActive(); --left) {
    m_MessageText->Text = Message();
    co_await engine::Seconds(1);
  }
  m_MessageObj->SetActive(false);
}

std::string ProfileBooster::Message() const {
  const int64_t seconds = m_EndsAt - data::ServerTime();
  // An end that has passed is left out, so that only the matches are named.
  std::string text = seconds > 0 ? RemainingTimeText(int32_t(seconds)) : "";
  if (m_RemainingMatch > 0) text += (text.empty() ? "" : " ") + Counted(m_RemainingMatch, "MATCH");
  return text;
}

}  // namespace ui

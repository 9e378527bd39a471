/*
 * Shows one quest with its reward, its progress, the controls that its status permits and the time
 * left. Initialize stores the record and works out the end once, and the other methods draw from
 * these. ShowCountdown can be called repeatedly as time passes, and writes the text only when the
 * number of seconds has changed.
 */
#include "ui/progression/quests/AchievementUI.h"

#include "data/cache/ServerTime.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/progression/AchievementRewards.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui::quests {

using data::AchievementSubType;
using Status = net::UserAchievementStatus;

namespace {

constexpr int64_t SecondsPerDay = 24 * 60 * 60;
constexpr int64_t DaysToMonday = 3;  // 1 January 1970 was a Thursday

// Returns when a quest ends that began together with all others of its duration. Their periods are
// counted in days, and begin on a Monday.
int64_t EndOf(const data::Achievement& row, const engine::DateTime& endOfDay) {
  // Durations under a day count as one day, which also keeps the remainder below from dividing by
  // zero.
  const int64_t days = std::max<int64_t>(row.DurationTime / SecondsPerDay, 1);
  // The server's midnight, which is within half a day of that in UTC. The player's own may be on
  // another day.
  const int64_t tomorrow = (endOfDay.ToUnixSeconds() + SecondsPerDay / 2) / SecondsPerDay;
  // Day 0 was a Thursday, so adding 3 makes Mondays divisible by 7. For a weekly quest and a
  // midnight that begins Thursday, 8 January 1970, which is day 7, (7 + 3) % 7 is 3. The end is
  // then 4 days later, on Monday the 12th. With one day the remainder is 0 and the quest ends at
  // endOfDay.
  const int64_t passed = (tomorrow + DaysToMonday) % days;
  return endOfDay.ToUnixSeconds() + (passed == 0 ? 0 : days - passed) * SecondsPerDay;
}

}  // namespace

REGISTER_CLASS(AchievementUI, "Zarn.Vorn.Layer.Achievements.AchievementUI");

void AchievementUI::Initialize(const Record& record, const economy::AchievementRow& row,
                               const engine::DateTime& resetTime) {
  m_UserAchievement = record;
  m_ResetTime = EndOf(*row, resetTime);
  // The countdown is never negative, so -1 forces ShowCountdown to write the text for the new
  // quest.
  m_ShownSeconds = -1;
  m_Title->Text = row->Name;
  m_Description->Text = row->Description;
  m_Picture.Load(m_Icon, row->AssetPath);
  ShowPay(*m_RewardPool, PayOf(*row));
  SetProgress(*row);
  SetStatus(row->SubType);
  ShowCountdown();
}

void AchievementUI::SetProgress(const data::Achievement& row) {
  // Avoids a division by zero; the text below still shows the amount from the table.
  const float target = float(std::max(row.ConditionAmount, 1));
  m_ProgressBar->SetFillAmount(float(m_UserAchievement->Progress) / target);
  m_Progress->Text =
      engine::Format("{0:n0} / {1:n0}", m_UserAchievement->Progress, row.ConditionAmount);
}

void AchievementUI::SetStatus(AchievementSubType subType) {
  const Status status = m_UserAchievement->Status;
  // A locked quest offers the premium button in place of claiming or changing, so at most one of
  // the three buttons is visible.
  const bool isLocked = economy::IsForVipsOnly(*m_UserAchievement);
  const bool hasEnd =
      !isLocked && (subType == AchievementSubType::Daily || subType == AchievementSubType::Weekly ||
                    subType == AchievementSubType::Limited);
  SetShown(m_PremiumButton, isLocked && status != Status::Claimed);
  SetShown(m_ResetIn, hasEnd && status == Status::Inprogress);
  SetShown(m_Status, hasEnd && status != Status::Claimed);
  SetShown(m_ClaimButton, !isLocked && status == Status::Finished);
  SetShown(m_ChangeButton,
           !isLocked && status == Status::Inprogress && subType == AchievementSubType::Sub);
  SetShown(m_Clear, status == Status::Claimed);
  m_CanvasGroup->Alpha = status == Status::Claimed ? 0.5F : 1;
}

void AchievementUI::ShowCountdown() {
  // Stays at 0 once the end has passed.
  const int64_t seconds = std::max<int64_t>(m_ResetTime - data::ServerTime(), 0);
  if (std::exchange(m_ShownSeconds, seconds) != seconds) m_Status->Text = CountdownText(seconds);
}

std::string AchievementUI::CountdownText(int64_t seconds) {
  constexpr std::pair<int64_t, const char*> Units[] = {
      {86400, "DAY"}, {3600, "HOUR"}, {60, "MINUTE"}, {1, "SECOND"}};
  std::string text;
  int shown = 0;
  for (const auto& [length, key] : Units) {
    // Skips leading units that would be zero, but not the seconds, so 0 still gives a text. Later
    // zeros are kept: 3605 seconds become 1 hour, 0 minutes and 5 seconds.
    if (shown == 0 && seconds < length && length > 1) continue;
    // Three units at most: 90061 seconds are shown as 1 day, 1 hour and 1 minute, without the last
    // second.
    if (++shown > 3) break;
    if (!text.empty()) text += ' ';
    text += std::to_string(seconds / length) + data::LocalizeSystem::Get(key);
    seconds %= length;
  }
  return text;
}

}  // namespace ui::quests

/*
 * Decides when the login calendars open and passes claimed rewards to the hall. Two flags carry
 * the state: m_IsFree says that OnFree has run, and m_IsDue that an opening is pending. OnFree or
 * a change of day sets m_IsDue, and OnUpdate uses it up once neither the stage nor a covering
 * screen is in the way. Calendars are taken from the user cache, after loading and whenever the
 * manager reports them.
 */
#include "hall/features/DailyLoginFeature.h"

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "hall/features/AchievementFeature.h"
#include "hall/features/NewDayFeature.h"
#include "ui/progression/daily/VornLayerDailyLogin.h"

namespace hall {

using economy::VornDailyLoginManager;
using Screen = ui::VornLayerDailyLogin;

REGISTER_CLASS(DailyLoginFeature, "Zarn.Vorn.Hall.DailyLoginFeature");

void DailyLoginFeature::OpenCalendar(int32_t dailyId) {
  if (!m_LayerDailyLogin->OpenCalendar(dailyId)) {
    GetHall().Messages.ShowMessagePopUp(data::LocalizeSystem::Get("CALENDAR_OVER"));
  }
}

void DailyLoginFeature::Start() {
  m_Manager.emplace();
  GetHall().Watch(*m_Manager);
}

void DailyLoginFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerDailyLogin", framework::Hidden | framework::Covering,
              m_LayerDailyLogin);
}

void DailyLoginFeature::Connect() {
  Screen& screen = *m_LayerDailyLogin;
  screen.OnClaim = {&*m_Manager, &VornDailyLoginManager::OnClaimDailyRewardRequest};
  screen.BalanceOf = [&money = GetHall().Money](auto currency) { return money.AmountOf(currency); };
  m_Manager->OnSetClaimReward.Add(&screen, &Screen::SetClaimReward);
  m_Manager->OnReceived.Add(this, &DailyLoginFeature::OnReceived);
  m_Manager->OnCalendars.Add(this, &DailyLoginFeature::OnCalendars);
  // A new day only asks for fresh calendars here; the opening becomes due when they arrive and
  // OnCalendars sees the changed day.
  GetHall().Get<NewDayFeature>().OnNewDay.Add(this, [this] { m_Manager->RequestCalendars(); });
}

void DailyLoginFeature::OnLoaded(bool) {
  OnCalendars();
}

void DailyLoginFeature::OnFree(bool hasSkippedTour) {
  m_IsFree = true;
  m_IsDue = !hasSkippedTour;
  if (hasSkippedTour) TakeFirstLook();  // they count as seen for today
}

void DailyLoginFeature::OnUpdate() {
  const bool isTaken = GetHall().Stage.IsOpen() || GetHall().Screens.IsCovered();
  // The order matters: while something else is open the flag is not touched, so the opening waits.
  // Otherwise the exchange clears it, and the calendars are tried once rather than on every
  // update.
  if (isTaken || !std::exchange(m_IsDue, false)) return;
  // TakeFirstLook is called only if the screen is limited to once per day, so without that limit
  // no look is used up here.
  if (!m_LayerDailyLogin->ShowOncePerDay || TakeFirstLook()) m_LayerDailyLogin->StartDailyLogin();
}

engine::DateTime DailyLoginFeature::Today() const {
  return GetHall().Get<AchievementFeature>().Manager().Today();
}

bool DailyLoginFeature::TakeFirstLook() const {
  return VornDailyLoginManager::TakeFirstLook(Today());
}

void DailyLoginFeature::OnCalendars() {
  m_LayerDailyLogin->SetCalendars(data::UserCache()->CurrentCharacterFullData()->UserDailyList);
  const int32_t today = Today().Day();
  // With 14 stored and today 15, this stores 15 and yields true; a second call on the same day
  // yields false.
  const bool isNewDay = std::exchange(data::UserCache()->LoginDay, today) != today;
  // Before OnFree the new day is recorded but nothing becomes due, as OnFree decides that itself.
  // The |= keeps an opening that is already pending.
  m_IsDue |= isNewDay && m_IsFree;
}

void DailyLoginFeature::OnReceived(const net::ClaimDailyRewardResponse& response) {
  GetHall().Goods.Receive({.Inventory = response.UserInventory,
                           .Balances = response.Currencys,
                           .Announce = economy::Toasts::SumOfKind,
                           .Shown = economy::ToastAmount::Gain});
  m_LayerDailyLogin->CloseRetroPopup();
}

}  // namespace hall

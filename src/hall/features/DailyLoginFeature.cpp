#include "hall/features/DailyLoginFeature.h"

#include "data/cache/ServerTime.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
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
  GetHall().Get<NewDayFeature>().OnNewDay.Add(this, [this] { m_Manager->RequestCalendars(true); });
}

void DailyLoginFeature::OnLoaded(bool) {
  OnCalendars(false);
}

void DailyLoginFeature::OnFree(bool hasSkippedTour) {
  m_IsDue = !hasSkippedTour;
  if (hasSkippedTour) TakeFirstLook();  // they count as seen for today
}

void DailyLoginFeature::OnUpdate() {
  const bool isTaken = GetHall().Stage.IsOpen() || GetHall().Screens.IsCovered();
  if (isTaken || !std::exchange(m_IsDue, false)) return;
  if (!m_LayerDailyLogin->ShowOncePerDay || TakeFirstLook()) m_LayerDailyLogin->StartDailyLogin();
}

bool DailyLoginFeature::TakeFirstLook() {
  return VornDailyLoginManager::TakeFirstLook(data::LocalServerTime());
}

void DailyLoginFeature::OnCalendars(bool isNewDay) {
  m_LayerDailyLogin->SetCalendars(data::UserCache()->CurrentCharacterFullData()->UserDailyList);
  m_IsDue |= isNewDay;
}

void DailyLoginFeature::OnReceived(const net::ClaimDailyRewardResponse& response) {
  GetHall().Goods.Receive({.Inventory = response.UserInventory,
                           .Balances = response.Currencys,
                           .Announce = economy::Toasts::SumOfKind,
                           .Shown = economy::ToastAmount::Gain});
  m_LayerDailyLogin->CloseRetroPopup();
}

}  // namespace hall

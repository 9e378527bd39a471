#include "hall/features/DailyLoginFeature.h"

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "hall/features/NewDayFeature.h"
#include "social/rooms/CustomModeManager.h"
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
  GetHall().Get<NewDayFeature>().OnNewDay.Add(this, [this](const engine::DateTime& today) {
    m_Today = today;
    m_Manager->RequestCalendars(true);
  });
  GetHall().Hud.OnViewChanged.Add(this, [this](bool isParty) {
    if (isParty) m_LayerDailyLogin->DialogHide();
  });
  auto& rooms = social::CustomModeManager::I();
  const auto makeWay = [this](auto&&...) { m_LayerDailyLogin->DialogHide(); };
  rooms.OnCustomRoomCreated.Add(this, makeWay);
  rooms.OnCustomRoomJoined.Add(this, makeWay);
}

void DailyLoginFeature::OnLoaded(bool isReconnect) {
  if (isReconnect) m_Manager->Reset();
  OnCalendars(false);
}

void DailyLoginFeature::OnFree(bool hasSkippedTour) {
  if (hasSkippedTour) return;
  Begin(engine::DateTime::FromUnixSeconds(engine::Time::UnixSeconds()).ToLocal());
}

void DailyLoginFeature::Begin(const engine::DateTime& today) {
  const bool isTaken = GetHall().Stage.IsOpen() || GetHall().Screens.IsCovered();
  if (isTaken) return;
  if (!m_LayerDailyLogin->ShowOncePerDay || VornDailyLoginManager::TakeFirstLook(today)) {
    m_LayerDailyLogin->StartDailyLogin();
  }
}

void DailyLoginFeature::OnCalendars(bool isNewDay) {
  m_LayerDailyLogin->SetCalendars(data::UserCache()->CurrentCharacterFullData()->UserDailyList);
  if (isNewDay) Begin(m_Today);
}

void DailyLoginFeature::OnReceived(const net::ClaimDailyRewardResponse& response) {
  GetHall().Goods.Receive({.Inventory = response.UserInventory,
                           .Balances = response.Currencys,
                           .Announce = economy::Toasts::SumOfKind,
                           .Shown = economy::ToastAmount::Gain});
  m_LayerDailyLogin->CloseRetroPopup();
}

}  // namespace hall

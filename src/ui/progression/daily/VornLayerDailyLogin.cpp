/*
 * Shows the player's login calendars on one screen, a single panel at a time. StartDailyLogin
 * leads, with or without an advertisement, to OpenDailyLogin, which walks through the list with
 * m_Next; closing a panel opens the next calendar or hides the screen. OpenCalendar shows one
 * calendar outside this walk. Claims go out through OnClaim and are recorded in the list by
 * SetClaimReward. SetCalendars has to come first, since until then the list is empty and nothing
 * can open.
 */
#include "ui/progression/daily/VornLayerDailyLogin.h"

#include <algorithm>

#include "data/config/GameConfigModel.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "ui/common/ads/VornAdsManager.h"
#include "ui/progression/daily/DailyLoginPanel.h"

namespace ui {
namespace {

using economy::DailyClaim;
using engine::Shared;

constexpr float SecondsToSee = 2;  // a reward that was claimed

// A calendar that follows the real date opens every day. One that counts logins only opens while
// today's reward can be claimed.
bool WantsToBeSeen(const net::UserDaily& daily) {
  if (engine::ParseEnum<data::DailyLoginType>(daily.DailyType) == data::DailyLoginType::Actual)
    return true;
  // CurrentDay counts from 1 and the list from 0, so on day 3 entry 2 is tested. Day 0 gives -1,
  // and that, like a day past the end, keeps the calendar closed.
  const int today = daily.CurrentDay - 1;
  return today >= 0 && today < daily.ClaimDailyList.Count() && !daily.ClaimDailyList[today];
}

// Whether the player can still get something, also by paying for a missed day.
bool HasMore(const net::UserDaily& daily) {
  const auto days = daily.ClaimDailyList.Items().begin();
  // Today and the days before it are searched, later ones are not: on day 3 of 7, entries 0 to 2.
  // The clamp keeps the range inside the list for a day that is negative or past the end.
  const int past = std::clamp(daily.CurrentDay, 0, daily.ClaimDailyList.Count());
  return std::find(days, days + past, false) != days + past ||
         std::ranges::any_of(daily.BonusDailyList, [&](const auto& bonus) {
           return bonus && !bonus->IsClaimed && bonus->ClaimRequire <= daily.ClaimedAmount;
         });
}

}  // namespace

REGISTER_CLASS(VornLayerDailyLogin, "Zarn.Vorn.Layer.DailyLogin.VornLayerDailyLogin");

void VornLayerDailyLogin::OnCreate() {
  ZarnBaseDialog::OnCreate();
  for (const auto& panel : {m_NewUserPanel, m_WeeklyPanel, m_MonthlyPanel}) {
    panel->OnClaim = [this](const DailyClaim& claim) { OnClaim(claim); };
    panel->OnRetro = {this, &VornLayerDailyLogin::AskForRetro};
    panel->OnClose = {this, &VornLayerDailyLogin::ClosePanel};
  }
}

void VornLayerDailyLogin::SetCalendars(const Calendars& calendars) {
  m_UserDailyList = calendars ? calendars : Calendars::New();
  std::erase(m_UserDailyList.Items(), nullptr);
  // The lobby sends an empty list as none.
  for (const auto& daily : m_UserDailyList) {
    if (!daily->ClaimDailyList) daily->ClaimDailyList = daily->ClaimDailyList.New();
    if (!daily->BonusDailyList) daily->BonusDailyList = daily->BonusDailyList.New();
  }
  if (const auto shown = m_ShownId != 0 ? Find(m_ShownId) : nullptr)
    PanelOf(m_ShownId)->SetPanel(shown);
}

void VornLayerDailyLogin::StartDailyLogin() {
  if (!data::GameConfigModel::I().IsEnableAds) return OpenDailyLogin();
  Open();
  VornAdsManager& ads = VornAdsManager::I();
  // Here the calendars open only if no advertisement was shown; after one, OnCloseAds opens them.
  ads.OnResponseAds = [&ads, self = engine::Ref(this)](bool isShown, const std::string&) {
    if (isShown) return ads.TrackImpressionAds();
    ads.CloseAds(self->DialogType());
    self->OpenDailyLogin();
  };
  ads.OnCloseAds = {this, &VornLayerDailyLogin::OpenDailyLogin};
  ads.RequestAds(DialogType(), AdsPlacement::FeatureBanner, m_FeatureBannerMockupAds);
}

bool VornLayerDailyLogin::OpenCalendar(int32_t dailyId) {
  const auto daily = Find(dailyId);
  if (!daily || !PanelOf(dailyId)) return false;
  // Ends the walk, so that closing this calendar hides the screen instead of opening another.
  // SetClaimReward also reads it and does not close a calendar that was opened this way.
  m_Next = -1;
  Show(daily);
  // Brings the calendar in front of the events screen, which stays open.
  m_System->CommandChangeSort(DialogType(), DialogSort());
  return true;
}

void VornLayerDailyLogin::SetClaimReward(const DailyClaim& claim) {
  const auto daily = Find(claim.DailyId);
  if (!daily) return;
  if (claim.IsBonus) {
    for (const auto& bonus : daily->BonusDailyList) {
      // For a bonus, ClaimId is the number of claimed days it requires, not a position in the
      // list.
      if (bonus && bonus->ClaimRequire == claim.ClaimId) bonus->IsClaimed = true;
    }
  } else if (claim.ClaimId >= 1 && claim.ClaimId <= daily->ClaimDailyList.Count()) {
    daily->ClaimDailyList[claim.ClaimId - 1] = true;
    // Has to be raised before HasMore is asked, because it can unlock a bonus: with 4 days
    // claimed, the fifth brings one that requires 5 within reach, and the calendar stays open.
    ++daily->ClaimedAmount;
  }
  if (claim.DailyId != m_ShownId) return;
  PanelOf(m_ShownId)->SetClaim(claim);
  const bool hasOpenedItself = m_Next >= 0;
  if (!hasOpenedItself || HasMore(*daily)) return;
  CallAfter(SecondsToSee, [this, shown = m_ShownId] {
    // The player may have closed this calendar during the wait. Then another one or none is shown,
    // and the delayed call must not close that.
    if (m_ShownId == shown) ClosePanel();
  });
}

void VornLayerDailyLogin::CloseRetroPopup() {
  m_PopUpPanel->Cancel();
}

void VornLayerDailyLogin::DialogHide() {
  // Read before the base class hides the screen, so that OnClose is called only if it was open.
  // OpenDailyLogin also comes here when there was nothing to show.
  const bool wasOpen = IsVisible();
  for (const auto& panel : {m_NewUserPanel, m_WeeklyPanel, m_MonthlyPanel}) {
    panel->GetObject().SetActive(false);
  }
  CloseRetroPopup();
  m_ShownId = 0;
  ZarnBaseDialog::DialogHide();
  if (wasOpen) OnClose();
}

void VornLayerDailyLogin::Open() {
  if (IsVisible()) return;
  DialogShow();
  OnOpen();
}

void VornLayerDailyLogin::OpenDailyLogin() {
  m_Next = 0;
  if (!OpenNext()) DialogHide();
}

bool VornLayerDailyLogin::OpenNext() {
  while (m_Next >= 0 && m_Next < m_UserDailyList.Count()) {
    // The position moves on before the tests, so a calendar that is skipped or shown is not tried
    // again in this walk.
    const auto daily = m_UserDailyList[m_Next++];
    if (!PanelOf(daily->DailyId) || !WantsToBeSeen(*daily)) continue;
    Show(daily);
    return true;
  }
  return false;
}

void VornLayerDailyLogin::Show(const Shared<net::UserDaily>& daily) {
  Open();
  if (m_ShownId != 0) PanelOf(m_ShownId)->GetObject().SetActive(false);
  m_ShownId = daily->DailyId;
  PanelOf(m_ShownId)->GetObject().SetActive(true);
  PanelOf(m_ShownId)->SetPanel(daily);
}

void VornLayerDailyLogin::ClosePanel() {
  if (!OpenNext()) DialogHide();
}

void VornLayerDailyLogin::AskForRetro(const DailyClaim& claim,
                                      const DailyLoginPopup::Offer& offer) {
  DailyLoginPopup::Offer asked = offer;
  asked.CurrentCurrency = BalanceOf(net::ZarnCurrency(offer.CurrencyId));
  // A confirmed purchase leaves through the same OnClaim as an ordinary claim.
  m_PopUpPanel->ShowRetroPopup(asked, [this, claim] { OnClaim(claim); });
}

engine::Ref<DailyLoginPanel> VornLayerDailyLogin::PanelOf(int32_t dailyId) const {
  switch (dailyId) {
    case 1:
      return m_NewUserPanel;
    case 2:
      return m_WeeklyPanel;
    case 3:
      return m_MonthlyPanel;
    default:
      return nullptr;
  }
}

Shared<net::UserDaily> VornLayerDailyLogin::Find(int32_t dailyId) const {
  const auto found =
      std::ranges::find(m_UserDailyList, dailyId, [](const auto& daily) { return daily->DailyId; });
  return found == m_UserDailyList.end() ? nullptr : *found;
}

}  // namespace ui

#pragma once

#include <functional>

#include "economy/daily/VornDailyLoginManager.h"
#include "engine/reflect/List.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/item/UserDaily.h"
#include "net/protocol/player/Currency.h"
#include "ui/progression/daily/DailyLoginPopup.h"

namespace engine {
class RectTransform;
}

namespace ui {

class DailyLoginPanel;

// The login calendars. At the start of a day, all calendars with a reward are shown one after
// another. An event can open a single one.
class VornLayerDailyLogin : public framework::ZarnBaseDialog {
 public:
  using Calendars = engine::List<engine::Shared<net::UserDaily>>;

  bool ShowOncePerDay = true;  // if false, it opens each time the player enters the hall
  engine::Callback<const economy::DailyClaim&> OnClaim;
  std::function<int32_t(net::ZarnCurrency)> BalanceOf;
  engine::Callback<> OnOpen;
  engine::Callback<> OnClose;

  // The list may be none. An open calendar is updated.
  void SetCalendars(const Calendars& calendars);
  // Starts after an advertisement, if there is one.
  void StartDailyLogin();
  // False if the player does not have this calendar.
  bool OpenCalendar(int32_t dailyId);
  // Call it when the lobby has accepted the claim.
  void SetClaimReward(const economy::DailyClaim& claim);
  void CloseRetroPopup();

  void DialogHide() override;
  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), ShowOncePerDay, m_NewUserPanel, m_WeeklyPanel, m_MonthlyPanel,
         m_PopUpPanel, m_FeatureBannerMockupAds)

 private:
  void Open();
  void OpenDailyLogin();
  // Opens the next calendar with a reward, starting at the present position in the list.
  bool OpenNext();
  void Show(const engine::Shared<net::UserDaily>& daily);
  void ClosePanel();
  void AskForRetro(const economy::DailyClaim& claim, const DailyLoginPopup::Offer& offer);
  engine::Ref<DailyLoginPanel> PanelOf(int32_t dailyId) const;
  engine::Shared<net::UserDaily> Find(int32_t dailyId) const;

  engine::Ref<DailyLoginPanel> m_NewUserPanel;
  engine::Ref<DailyLoginPanel> m_WeeklyPanel;
  engine::Ref<DailyLoginPanel> m_MonthlyPanel;
  engine::Ref<DailyLoginPopup> m_PopUpPanel;
  engine::Ref<engine::RectTransform> m_FeatureBannerMockupAds;

  Calendars m_UserDailyList = Calendars::New();
  int m_Next = -1;        // position of the next calendar; -1: no further ones
  int32_t m_ShownId = 0;  // 0: none
};

}  // namespace ui

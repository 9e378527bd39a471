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

// The login calendars. At the start of a day, those with something to claim follow each other; an
// event can also open a single one.
class VornLayerDailyLogin : public framework::ZarnBaseDialog {
 public:
  using Calendars = engine::List<engine::Shared<net::UserDaily>>;

  bool ShowOncePerDay = true;  // else at every entry into the hall
  engine::Callback<const economy::DailyClaim&> OnClaim;
  std::function<int32_t(net::ZarnCurrency)> BalanceOf;
  engine::Callback<> OnOpen;
  engine::Callback<> OnClose;

  // May be none. An open calendar shows the new record.
  void SetCalendars(const Calendars& calendars);
  // After an advertisement, where there are any.
  void StartDailyLogin();
  // False where the player has no such calendar, or no longer.
  bool OpenCalendar(int32_t dailyId);
  // The lobby has granted it.
  void SetClaimReward(const economy::DailyClaim& claim);
  void CloseRetroPopup();

  void DialogHide() override;
  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), ShowOncePerDay, m_NewUserPanel, m_WeeklyPanel, m_MonthlyPanel,
         m_PopUpPanel, m_FeatureBannerMockupAds)

 private:
  void Open();
  void OpenDailyLogin();
  // The next calendar from a place in the list on that wants to be seen.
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
  int m_Next = -1;        // The place from which others follow; -1: none do.
  int32_t m_ShownId = 0;  // 0: no calendar is shown
};

}  // namespace ui

#pragma once

#include <map>
#include <string>

#include "economy/daily/VornDailyLoginManager.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/item/UserDaily.h"
#include "ui/progression/daily/DailyLoginPopup.h"

namespace data {
struct DailyLoginReward;
}
namespace engine {
class Label;
}

namespace ui {

class CellList;
class DailyRewardButton;

// One login calendar. Its record says which days can be claimed, and the tables have the rewards.
class DailyLoginPanel : public engine::Component {
 public:
  engine::Callback<const economy::DailyClaim&> OnClaim;
  // The player wants to buy the reward of a missed day.
  engine::Callback<const economy::DailyClaim&, const DailyLoginPopup::Offer&> OnRetro;
  engine::Callback<> OnClose;

  // Days that are missing in the record are left out.
  virtual void SetPanel(const engine::Shared<net::UserDaily>& userDaily);
  // Updates the calendar after a successful claim.
  virtual void SetClaim(const economy::DailyClaim& claim);
  void Close() { OnClose(); }

  FIELDS(m_Title, m_DailyRewards, m_BigDailyRewards, BigDailyRewardIndex)
  OPERATIONS(&DailyLoginPanel::Close)

 protected:
  engine::Shared<net::UserDaily> m_UserDaily;

 private:
  bool IsBig(int32_t dayCount) const;
  void SetDay(DailyRewardButton& cell, const engine::Shared<data::DailyLoginReward>& row);

  engine::Ref<engine::Label> m_Title;
  engine::Ref<CellList> m_DailyRewards;
  engine::Ref<CellList> m_BigDailyRewards;
  // Every day that is a multiple of this is large; 0: none, -1: all.
  int32_t BigDailyRewardIndex = 7;
  std::map<int32_t, engine::Ref<DailyRewardButton>> m_DailyRewardButtonDict;  // by day
};

// The calendar of the month, with bonuses for a number of claimed days.
class MonthlyLoginPanel : public DailyLoginPanel {
 public:
  void SetPanel(const engine::Shared<net::UserDaily>& userDaily) override;
  void SetClaim(const economy::DailyClaim& claim) override;

  FIELDS(BASE(DailyLoginPanel), m_BonusDailyRewards, ContinueLoginInfo, MonthlyLoginInfo,
         PremierPassInfo)

 private:
  void SetBonusPanel();
  void UpdateProgressionText();

  engine::Ref<CellList> m_BonusDailyRewards;
  engine::Ref<engine::Label> ContinueLoginInfo;  // the number of successive days
  engine::Ref<engine::Label> MonthlyLoginInfo;
  engine::Ref<engine::Label> PremierPassInfo;  // the missed days, which can be bought
  // By number of days.
  std::map<int32_t, engine::Ref<DailyRewardButton>> m_BonusDailyRewardButtonDict;
};

}  // namespace ui

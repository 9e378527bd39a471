#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/social/LeaderboardRecords.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Button;
class Dropdown;
class ScrollRect;
}  // namespace engine

namespace ui {

class LeaderboardUI;
class OwnStanding;
class RecyclingList;

// The best players, either of all players or of the player's friends, for one kind of score. Ten
// more rows are added whenever the end of the list becomes visible.
class VornLayerLeaderboard : public framework::ZarnBaseDialog {
 public:
  // The owner must call OnLeaderboardResponse afterwards.
  engine::Callback<net::ScoreType> OnOpenLeaderboard;
  engine::Callback<> OnOpenRankGameMode;
  engine::Event<bool> OnBusy;  // true while a page is being added

  // Starts with the win rates of all players.
  void DialogShow() override;
  // After an answer without success, the leaderboard is empty and can be requested again.
  void OnLeaderboardResponse(const engine::Shared<net::LeaderboardViewResponse>& response);

  // 0 means all players, and 1 the friends. Both tabs start with the win rates.
  void OnClickHeader(int32_t index);
  // Ignored while a request is pending or a page is being added.
  void OnSelectDropDownItem(int32_t type);
  void OnClickBackToTop();
  void OnClickRankedDetail() { OnOpenRankGameMode(); }
  void OnCloseWindowPointerUp();

  void OnUpdate() override;
  void OnDisable() override;

  FIELDS(BASE(ZarnBaseDialog), HeaderBtnList, RankNumberIconList, LeaderboardSV, m_Rows, m_Own,
         m_EmptyHint, ArrowImage, DropdownSpriteList, Dropdown)
  using Self = VornLayerLeaderboard;
  OPERATIONS(&Self::OnClickHeader, &Self::OnSelectDropDownItem, &Self::OnClickBackToTop,
             &Self::OnClickRankedDetail, &Self::OnCloseWindowPointerUp)

 private:
  void ClearItem();
  void CreateScoreboard(const net::LeaderboardViewResponse& response);
  void AddOtherInfo(LeaderboardUI& row, int index) const;
  engine::Routine SetListActive();

  std::vector<engine::Ref<engine::Button>> HeaderBtnList;
  Sprites RankNumberIconList;  // medals for the first ranks
  engine::Ref<engine::ScrollRect> LeaderboardSV;
  engine::Ref<RecyclingList> m_Rows;
  engine::Ref<OwnStanding> m_Own;
  engine::Ref<engine::Object> m_EmptyHint;
  engine::Ref<engine::Image> ArrowImage;
  Sprites DropdownSpriteList;  // arrows for the open and the closed list
  engine::Ref<engine::Dropdown> Dropdown;

  std::vector<engine::Shared<net::UserLeaderboardDetail>> m_Entries;  // players on the selected tab
  engine::RoutineHandle m_Paging;
  net::ScoreType m_ScoreType = net::ScoreType::win_rate;
  int32_t m_Header = 0;
  int32_t m_Round = 0;     // number of visible pages
  bool m_IsDone = true;    // no request is pending, and no page is being added
  bool m_IsAtEnd = false;  // the last row is visible
};

}  // namespace ui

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

// The best players of all, or of the player's friends, by one kind of score. The list grows by ten
// rows whenever its end comes into sight.
class VornLayerLeaderboard : public framework::ZarnBaseDialog {
 public:
  engine::Callback<net::ScoreType> OnOpenLeaderboard;  // It must end in OnLeaderboardResponse.
  engine::Callback<> OnOpenRankGameMode;
  engine::Event<bool> OnBusy;  // True while a page is being added.

  // Begins with everybody's win rates.
  void DialogShow() override;
  // An answer without success leaves the board empty, and ready to be asked again.
  void OnLeaderboardResponse(const engine::Shared<net::LeaderboardViewResponse>& response);

  // 0 is everybody and 1 the friends. Either tab begins with the win rate.
  void OnClickHeader(int32_t index);
  // Ignored while a request or a page is under way.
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
  Sprites RankNumberIconList;  // The medals of the first places.
  engine::Ref<engine::ScrollRect> LeaderboardSV;
  engine::Ref<RecyclingList> m_Rows;
  engine::Ref<OwnStanding> m_Own;
  engine::Ref<engine::Object> m_EmptyHint;
  engine::Ref<engine::Image> ArrowImage;
  Sprites DropdownSpriteList;  // The arrows of the open and of the closed list.
  engine::Ref<engine::Dropdown> Dropdown;

  std::vector<engine::Shared<net::UserLeaderboardDetail>> m_Entries;  // The selected tab's players.
  engine::RoutineHandle m_Paging;
  net::ScoreType m_ScoreType = net::ScoreType::win_rate;
  int32_t m_Header = 0;
  int32_t m_Round = 0;     // The number of pages shown.
  bool m_IsDone = true;    // No request or page is under way.
  bool m_IsAtEnd = false;  // The last row shown has come into sight.
};

}  // namespace ui

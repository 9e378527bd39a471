/*
 * Runs a leaderboard that is requested as a whole and shown in pages. A choice of tab or score
 * calls OnOpenLeaderboard, and the owner later passes the answer to OnLeaderboardResponse. That
 * replaces the entries and starts the first page, after which OnUpdate starts another whenever the
 * end of the list was reached. m_IsDone guards the whole cycle: while it is false, new choices and
 * further pages are held back. ClearItem brings the dialog back to the idle state from any point.
 */
#include "ui/social/ranking/VornLayerLeaderboard.h"

#include <cmath>

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollRect.h"
#include "ui/social/ranking/LeaderboardUI.h"
#include "ui/social/ranking/OwnStanding.h"
#include "ui/social/ranking/VornLeaderboardManager.h"
#include "ui/widgets/RecyclingList.h"

namespace ui {
namespace {

using net::ScoreType;
using Entry = net::UserLeaderboardDetail;

constexpr int32_t RowsOfPage = 10;
// How long the busy state lasts for each page.
constexpr float SecondsOfPage = 0.2F;

// One entry per ScoreType.
constexpr struct {
  // The index in Scores is both the value of ScoreType and the position in the dropdown, so the
  // three orders must stay equal.
  const char* TextKey;
  std::string Entry::*Score;
} Scores[] = {{"RANKED_WIN_RATE", &Entry::WinRate},
              {"SCORE_OVERALL", &Entry::Overall},
              {"RESULT_SURVIVAL", &Entry::Survival},
              {"RESULT_COMBAT", &Entry::Combat},
              {"RESULT_EXPLORATION", &Entry::Exploration}};

std::string ScoreText(const Entry& entry, ScoreType type) {
  const auto score = engine::TryParseDouble(entry.*Scores[std::size_t(type)].Score);
  // Text that is not a number, and also infinity or NaN, is shown as "-". A win rate of "12.50"
  // becomes "12.5%", and the other scores have no percent sign.
  if (!score || !std::isfinite(*score)) return "-";
  return engine::ToText(*score, "0.##") + (type == ScoreType::win_rate ? "%" : "");
}

}  // namespace

REGISTER_CLASS(VornLayerLeaderboard, "Zarn.Vorn.Layer.VornLayerLeaderboard");

void VornLayerLeaderboard::DialogShow() {
  ZarnBaseDialog::DialogShow();
  // The dialog can be shown many times, so the options of the last time must go first.
  Dropdown->ClearOptions();
  for (const auto& score : Scores) Dropdown->AddOptions({data::LocalizeSystem::Get(score.TextKey)});
  // Only notes the event. OnUpdate decides whether a page can be added.
  m_Rows->OnEndReached = [self = engine::Ref(this)] { self->m_IsAtEnd = true; };
  m_Own->ClearText();
  // Also sets m_IsDone, without which OnClickHeader would return at once.
  ClearItem();
  OnClickHeader(0);
}

void VornLayerLeaderboard::OnLeaderboardResponse(
    const engine::Shared<net::LeaderboardViewResponse>& response) {
  // An answer that arrives after the dialog was closed is dropped.
  if (!IsVisible()) return;
  // Comes before the check for success, so that a failed request also ends the waiting state.
  ClearItem();
  if (response->Success) CreateScoreboard(*response);
}

void VornLayerLeaderboard::OnClickHeader(int32_t index) {
  if (!m_IsDone) return;
  for (int32_t tab = 0; const auto& button : HeaderBtnList) {
    // The chosen tab is the one that cannot be clicked, and its mark follows from that.
    button->IsInteractable = tab++ != index;
    button->GetObject().Find("Chosen")->SetActive(!button->IsInteractable);
  }
  // Rows of the other tab must not stay visible while the request runs. If the tab is the same,
  // the old rows remain until the answer comes.
  if (std::exchange(m_Header, index) != index) ClearItem();
  Dropdown->SetSilently(0);
  OnSelectDropDownItem(0);
}

void VornLayerLeaderboard::OnSelectDropDownItem(int32_t type) {
  // The dropdown has already changed by itself, so it is put back to the score that the list
  // really shows.
  if (!m_IsDone) return Dropdown->SetSilently(int(m_ScoreType));
  // Must come before the callback. If the owner answers with a failure inside it, ClearItem has
  // the last word and the dialog stays usable.
  m_IsDone = false;
  m_ScoreType = ScoreType(type);
  OnClickBackToTop();
  OnOpenLeaderboard(m_ScoreType);
}

void VornLayerLeaderboard::OnClickBackToTop() {
  m_Rows->ScrollToTop();
}

void VornLayerLeaderboard::OnCloseWindowPointerUp() {
  ClearItem();
  DialogHide();
}

void VornLayerLeaderboard::OnUpdate() {
  ArrowImage->Sprite = SpriteAt(DropdownSpriteList, Dropdown->IsOpen() ? 0 : 1);
  const bool hasMore = m_Rows->Count() < std::ssize(m_Entries);
  if (m_IsDone && m_IsAtEnd && hasMore) m_Paging = StartRoutine(SetListActive());
}

// Tells listeners that nothing is busy any more, even if a page was just being added.
void VornLayerLeaderboard::OnDisable() {
  OnBusy(false);
}

void VornLayerLeaderboard::ClearItem() {
  // Stopped first, so that a waiting page cannot change the state after the reset.
  m_Paging.Stop();
  OnBusy(false);
  m_IsDone = true;
  m_Round = 0;
  m_Entries.clear();
  m_Rows->Clear();
  m_EmptyHint->SetActive(false);
}

void VornLayerLeaderboard::CreateScoreboard(const net::LeaderboardViewResponse& response) {
  const auto& list =
      m_Header == 0 ? response.ServerLeaderboardList : response.FriendLeaderboardList;
  if (list) m_Entries = list.Items();
  // Done before anything uses positions, because the index gives the rank and AddOtherInfo reads
  // the entry without a check.
  std::erase(m_Entries, nullptr);
  m_EmptyHint->SetActive(m_Entries.empty());

  m_Own->Show(response.UserLeaderboardData ? *response.UserLeaderboardData : Entry());
  const auto own = std::ranges::find(m_Entries, data::UserCache()->UserId(),
                                     [](const auto& entry) { return entry->PlayerId; });
  // Comes after Show, which resets the place. An entry at index 4 is place 5, and a player who is
  // not in the list keeps the "-".
  if (own != m_Entries.end()) m_Own->SetPlace(int32_t(own - m_Entries.begin()) + 1);
  m_Paging = StartRoutine(SetListActive());
}

void VornLayerLeaderboard::AddOtherInfo(LeaderboardUI& row, int index) const {
  const Entry& entry = *m_Entries[std::size_t(index)];
  row.SetUpDetail({.PlayerId = entry.PlayerId,
                   .PlayerName = entry.PlayerName,
                   .PlayerGuild = entry.GuildName,
                   .Score = ScoreText(entry, m_ScoreType),
                   .Ranking = index + 1,
                   .PlayerRankingSprite = VornLeaderboardManager::GetRankIcon(entry.Tier),
                   .RankingNumberSprite = SpriteAt(RankNumberIconList, index),
                   .IsSelf = entry.PlayerId == data::UserCache()->UserId()});
  row.SetAvatarImage(entry.Gender);
}

engine::Routine VornLayerLeaderboard::SetListActive() {
  // m_IsAtEnd is cleared before the rows are shown, so a new report of the end during Show is kept
  // for OnUpdate.
  m_IsDone = m_IsAtEnd = false;
  OnBusy(true);
  LeaderboardSV->StopMovement();
  // The count is the total and not just the new rows. With 25 entries, the rounds show 10, 20 and
  // 25 rows, and then OnUpdate finds no more.
  m_Rows->Show<LeaderboardUI>(std::min(++m_Round * RowsOfPage, int(m_Entries.size())),
                              [self = engine::Ref(this)](LeaderboardUI& row, int index) {
                                self->AddOtherInfo(row, index);
                              });
  // During this pause m_IsDone is false, which keeps OnUpdate from starting the next page at once.
  co_await engine::Seconds(SecondsOfPage);
  OnBusy(false);
  m_IsDone = true;
}

}  // namespace ui

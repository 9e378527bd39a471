/*
 * Builds the rows of players who can be reported, and filters and pages them. CreatePlayerTemplate
 * fills the two full lists, Search derives the selected lists from them, and ShowPlayerTemplete
 * turns these into visible rows, page text and button states. Filtering only hides rows, so a
 * shorter search can bring them back. Init must come before CreatePlayerTemplate, because the
 * click callback of a row keeps a copy of the match id.
 */
#include "ui/social/report/VornLayerReport.h"

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "ui/social/report/ReportPlayerUI.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

constexpr std::size_t ShortestSearch = 2;

bool IsMember(const net::ResultTeam& party, int32_t userId) {
  return party.ResultList && std::ranges::any_of(party.ResultList, [userId](const auto& player) {
           return player && player->UserId == userId;
         });
}

}  // namespace

REGISTER_CLASS(VornLayerReport, "Zarn.Vorn.Layer.Report.VornLayerReport");

// Goes through the name once and skips ahead to the next occurrence of each wanted character. In
// "Anna", "na" is found, but "nan" fails because no N is left after the last A. An empty text
// matches every name.
bool VornLayerReport::Matches(std::string_view name, std::string_view text) {
  const std::string upperName = engine::ToUpper(name);
  const std::string upperText = engine::ToUpper(text);
  std::string_view rest = upperName;
  for (std::string_view wanted = upperText; !wanted.empty();) {
    const char32_t awaited = engine::TakeCharacter(wanted);
    do {
      if (rest.empty()) return false;
    } while (engine::TakeCharacter(rest) != awaited);
  }
  return true;
}

void VornLayerReport::CreatePlayerTemplate(
    const engine::List<engine::Shared<net::UserDetail>>& users, const net::ResultTeam& party,
    const engine::List<int32_t>& botIds) {
  if (!users) return;
  for (Rows* rows : {&m_PlayerList, &m_PartyList}) {
    for (const auto& row : std::exchange(*rows, {})) row->GetObject().Destroy();
  }
  for (const auto& user : users) {
    if (!user || user->UserId == data::UserCache()->UserId()) continue;
    const bool isBot = botIds && std::ranges::count(botIds, user->UserId) > 0;
    AddRow(*user, IsMember(party, user->UserId), isBot);
  }
  // Besides showing page 1, this replaces the selected lists, which may still refer to the rows
  // destroyed above.
  Search("");
}

void VornLayerReport::Search(const std::string& text) {
  m_SelectedPlayerList = Searching(text, m_PlayerList);
  m_SelectedPartyList = Searching(text, m_PartyList);
  ShowPlayerTemplete(1);
}

// Goes through the full lists, so a row that is hidden by the search or on another page is
// disabled too.
void VornLayerReport::DisableUI(int32_t userId) {
  for (const Rows* rows : {&m_PlayerList, &m_PartyList}) {
    for (const auto& row : *rows) {
      if (row->PlayerID == userId) row->Disable(m_FadeColor);
    }
  }
}

void VornLayerReport::Open() {
  GetObject().SetActive(true);
  m_PlayerSearchName->PlaceholderLabel->Text = data::LocalizeSystem::Get("REPORT_SEARCH");
}

void VornLayerReport::Close() {
  GetObject().SetActive(false);
}

void VornLayerReport::SearchTyped() {
  Search(engine::CleanLine(m_PlayerSearchName->Text()));
}

void VornLayerReport::setCurrentPage(bool isForward) {
  ShowPlayerTemplete(m_CurrentPage + (isForward ? 1 : -1));
}

void VornLayerReport::AddRow(const net::UserDetail& user, bool isPartyMember, bool isBot) {
  const auto row =
      engine::Object::Copy(m_PlayerTemplete, isPartyMember ? m_PartyContain : m_PlayerContain)
          ->GetComponent<ReportPlayerUI>();
  row->Show(user, isPartyMember);
  row->OnClick = [this, target = social::ReportTarget{user.UserName, user.UserId, m_MatchId,
                                                      isBot}] { OnOpenReportPopup(target); };
  (isPartyMember ? m_PartyList : m_PlayerList).push_back(row);
}

VornLayerReport::Rows VornLayerReport::Searching(const std::string& text, const Rows& rows) {
  // The length is in UTF-16 units, so one character outside the basic plane, such as an emoji,
  // already counts as two and starts a search.
  if (engine::Utf16Length(text) < ShortestSearch) return rows;
  Rows found = rows;
  std::erase_if(found, [&](const auto& row) { return !Matches(row->PlayerName, text); });
  return found;
}

void VornLayerReport::ShowPlayerTemplete(int page) {
  const int players = int(m_SelectedPlayerList.size());
  // With 16 rows per page, 16 players give one page and 17 give two. Without players, -1 / 16 is
  // cut to 0, so there is still one page.
  const int maxPage = (players - 1) / m_MaxPerPage + 1;
  m_CurrentPage = std::clamp(page, 1, maxPage);
  m_PageText->Text = engine::Format("{0}/{1}", m_CurrentPage, maxPage);
  m_PrevButton->IsInteractable = m_CurrentPage > 1;
  m_NextButton->IsInteractable = m_CurrentPage < maxPage;

  // The party is not paged: its matching rows are visible on every page, and only the other
  // players count for maxPage.
  for (const auto& row : m_PartyList)
    SetShown(row, std::ranges::count(m_SelectedPartyList, row) > 0);
  for (const auto& row : m_PlayerList) SetShown(row, false);
  for (int i = 0; i < players; ++i) {
    // With 16 rows per page, indexes 0 to 15 belong to page 1, and index 16 starts page 2.
    if (i / m_MaxPerPage + 1 == m_CurrentPage) SetShown(m_SelectedPlayerList[i], true);
  }
  SetShown(m_MessageText, players == 0 && m_SelectedPartyList.empty());
}

}  // namespace ui

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "social/report/ReportTarget.h"

namespace engine {
class Button;
class InputField;
class Label;
}  // namespace engine
namespace net {
struct ResultTeam;
struct UserDetail;
}  // namespace net

namespace ui {

class ReportPlayerUI;

// The page of the result screen for choosing whom to report. It shows the player's party and, below
// it, pages with all other players of the match. Players can be searched by name.
class VornLayerReport : public engine::Component {
 public:
  engine::Callback<const social::ReportTarget&> OnOpenReportPopup;

  // Whether the name contains all characters of the text in this order. There may be others in
  // between, and the letter case is ignored.
  static bool Matches(std::string_view name, std::string_view text);

  void Init(int32_t matchId) { m_MatchId = matchId; }
  // Creates a row for everybody except the local player. If there are no users, nothing changes.
  void CreatePlayerTemplate(const engine::List<engine::Shared<net::UserDetail>>& users,
                            const net::ResultTeam& party, const engine::List<int32_t>& botIds);
  // With less than two characters, everybody is shown.
  void Search(const std::string& text);
  void DisableUI(int32_t userId);

  void Open();
  void Close();
  void SearchTyped();
  void setCurrentPage(bool isForward);

  FIELDS(m_PlayerTemplete, m_PageText, m_MessageText, m_PrevButton, m_NextButton, m_PlayerContain,
         m_PartyContain, m_PlayerSearchName, m_MaxPerPage, m_FadeColor)
  using Self = VornLayerReport;
  OPERATIONS(&Self::Close, &Self::SearchTyped, &Self::setCurrentPage)

 private:
  using Rows = std::vector<engine::Ref<ReportPlayerUI>>;

  void AddRow(const net::UserDetail& user, bool isPartyMember, bool isBot);
  static Rows Searching(const std::string& text, const Rows& rows);
  void ShowPlayerTemplete(int page);

  engine::Ref<engine::Object> m_PlayerTemplete;
  engine::Ref<engine::Label> m_PageText;
  engine::Ref<engine::Label> m_MessageText;
  engine::Ref<engine::Button> m_PrevButton;
  engine::Ref<engine::Button> m_NextButton;
  engine::Ref<engine::Object> m_PlayerContain;
  engine::Ref<engine::Object> m_PartyContain;
  engine::Ref<engine::InputField> m_PlayerSearchName;
  int32_t m_MaxPerPage = 16;
  engine::Color m_FadeColor{1, 1, 225 / 255.0F, 128 / 255.0F};

  Rows m_PlayerList;
  Rows m_PartyList;
  Rows m_SelectedPlayerList;  // rows that match the search
  Rows m_SelectedPartyList;
  int m_CurrentPage = 1;
  int32_t m_MatchId = 0;
};

}  // namespace ui

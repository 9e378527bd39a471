#pragma once

#include <string>
#include <vector>

#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "social/report/ReportTarget.h"

namespace data {
struct ReportPlayerCategory;
}
namespace engine {
class Button;
class Dropdown;
class InputField;
class Label;
}  // namespace engine

namespace ui {

class Question;
class ReportCaseUI;

// Asks for the reason of a report and for a comment. After sending, it stays open until the owner
// closes it.
class VornLayerReportPopup : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnClose;
  // Also gets the id of the category and the comment.
  engine::Callback<const social::ReportTarget&, uint8_t, const std::string&> OnReportData;

  // Shows the categories in the table. If there are none, no report can be sent.
  void Init();
  // Also shows the screen.
  void OnSetReportData(const social::ReportTarget& target);
  // Call it for the answer to a report. Closes the screen, unless it already asks about the next
  // player.
  void OnAnswered();

  void OnClickDropdown();
  void OnValueChanged(int option);
  void OnSendReportData();
  // Asks first if the player has begun a comment.
  void OnClosePopup();
  void Leave();

  FIELDS(BASE(ZarnBaseDialog), m_PlayerName, m_Comment, m_ReportButton, m_ReportDropdownCallback,
         m_ReportCaseSelected, m_DraftQuestion)
  using Self = VornLayerReportPopup;
  OPERATIONS(&Self::OnClickDropdown, &Self::OnValueChanged, &Self::OnSendReportData,
             &Self::OnClosePopup, &Self::Leave)

 private:
  engine::Ref<engine::Label> m_PlayerName;
  engine::Ref<engine::InputField> m_Comment;
  engine::Ref<engine::Button> m_ReportButton;
  engine::Ref<engine::Dropdown> m_ReportDropdownCallback;
  engine::Ref<ReportCaseUI> m_ReportCaseSelected;
  engine::Ref<Question> m_DraftQuestion;

  std::vector<engine::Shared<data::ReportPlayerCategory>> m_Cases;  // in the order of the options
  social::ReportTarget m_Target;
  uint8_t m_CurrentCaseId = 0;
  bool m_IsSent = false;
};

}  // namespace ui

/*
 * Collects a reason and a comment about one player and hands them to OnReportData. Init fills
 * m_Cases and the dropdown together, so the index of an option is also that of its category.
 * OnSetReportData clears m_IsSent for each new target, and OnAnswered closes the pop-up only while
 * it is set, so a late answer does not close a report about the next player.
 */
#include "ui/social/report/VornLayerReportPopup.h"

#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/MapTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/PlayerText.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/core/ZarnFramework.h"
#include "ui/social/report/ReportCaseUI.h"
#include "ui/widgets/Question.h"

namespace ui {

using data::ReportPlayerCategory;

REGISTER_CLASS(VornLayerReportPopup, "Zarn.Vorn.Layer.Report.VornLayerReportPopup");

void VornLayerReportPopup::Init() {
  m_Cases.clear();
  m_ReportDropdownCallback->ClearOptions();
  framework::ZarnFramework::GetSystem<data::DatabaseSystem>()->ForEachRow<ReportPlayerCategory>(
      [this](const engine::Shared<ReportPlayerCategory>& row) {
        if (!std::in_range<uint8_t>(row->Id)) return;  // the id is sent as one byte
        m_Cases.push_back(row);
        m_ReportDropdownCallback->AddOptions({row->Name});
      });
  m_ReportButton->IsInteractable = !m_Cases.empty();
  if (!m_Cases.empty()) OnValueChanged(0);
}

void VornLayerReportPopup::OnSetReportData(const social::ReportTarget& target) {
  m_Target = target;
  m_IsSent = false;
  m_PlayerName->Text = engine::SafeName(target.Name);
  DialogShow();
}

void VornLayerReportPopup::OnAnswered() {
  if (m_IsSent) OnClosePopup();
}

void VornLayerReportPopup::OnClickDropdown() {
  auto options = m_ReportDropdownCallback->GetObject().GetComponentsInChildren<ReportCaseUI>();
  // If the selected reason is among the children found, it must go, or the options would be
  // shifted against m_Cases.
  std::erase(options, m_ReportCaseSelected);
  for (std::size_t i = 0; i < std::min(options.size(), m_Cases.size()); ++i) {
    options[i]->Show(*m_Cases[i]);
  }
}

void VornLayerReportPopup::OnValueChanged(int option) {
  const ReportPlayerCategory& category = *m_Cases.at(std::size_t(option));
  m_CurrentCaseId = uint8_t(category.Id);
  m_ReportCaseSelected->Show(category);
}

void VornLayerReportPopup::OnSendReportData() {
  // Set before the callback, since an answer that arrives during that call would otherwise be
  // ignored by OnAnswered.
  m_IsSent = true;
  // The answer about a bot comes at once, and no draft must be left then.
  const std::string comment(m_Comment->Text());
  m_Comment->Clear();
  OnReportData(m_Target, m_CurrentCaseId, comment);
}

void VornLayerReportPopup::OnClosePopup() {
  // A comment of nothing but white space does not count as a draft.
  engine::Trim(m_Comment->Text()).empty() ? Leave() : m_DraftQuestion->Ask();
}

void VornLayerReportPopup::Leave() {
  OnClose();
  m_Comment->Clear();
  DialogHide();
}

}  // namespace ui

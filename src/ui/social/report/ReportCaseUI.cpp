/*
 * Fills the two labels of a report reason with the name and description of its category.
 */
#include "ui/social/report/ReportCaseUI.h"

#include "data/tables/MapTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"

namespace ui {

REGISTER_CLASS(ReportCaseUI, "Zarn.Vorn.Layer.Report.ReportCaseUI");

void ReportCaseUI::Show(const data::ReportPlayerCategory& category) {
  SubjectText->Text = category.Name;
  DetailText->Text = category.Description;
}

}  // namespace ui

/*
 * Declares the component that shows a report category as two texts, for the selected reason and
 * for the options of the dropdown.
 */
#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace data {
struct ReportPlayerCategory;
}
namespace engine {
class Label;
}

namespace ui {

// One reason for a report.
class ReportCaseUI : public engine::Component {
 public:
  engine::Ref<engine::Label> SubjectText;
  engine::Ref<engine::Label> DetailText;

  void Show(const data::ReportPlayerCategory& category);

  FIELDS(SubjectText, DetailText)
};

}  // namespace ui

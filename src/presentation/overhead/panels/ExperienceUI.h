#pragma once

#include "engine/ui/Label.h"
#include "ui/widgets/bars/FillBarUI.h"

namespace presentation {

// A character's level, and the progress to the next one.
class ExperienceUI : public ui::FillBarUI {
 public:
  void SetLevel(uint8_t level);

  engine::Ref<engine::Label> m_LevelText;
  FIELDS(BASE(FillBarUI), m_LevelText)
};

}  // namespace presentation

#pragma once

#include "hall/HallFeature.h"
#include "ui/hall/training/VornLayerTrainingMode.h"

namespace hall {

// Opens the tutorial, the practice room and the handbook.
class TrainingFeature : public HallFeature {
 public:
  void GotoTrainingMode(ui::TrainingChoice choice);

  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;

 private:
  void LeaveFor(const char* layer, bool isSave);

  engine::Ref<ui::VornLayerTrainingMode> m_Screen;
};

}  // namespace hall

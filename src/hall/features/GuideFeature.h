#pragma once

#include "hall/HallFeature.h"
#include "ui/common/guides/GuideCategory.h"

namespace ui {
class VornLayerHandbook;
class VornLayerScreenGuideBanner;
}  // namespace ui

namespace hall {

// The picture guides behind the question marks of the hall's screens, and the handbook that lists
// them.
class GuideFeature : public HallFeature {
 public:
  // Shows the page in front of all open screens.
  void Show(ui::GuideSubCategory page);
  // Returns the function for a question mark.
  engine::Callback<> Opener(ui::GuideSubCategory page);
  void OpenHandbook();

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;

 private:
  engine::Ref<ui::VornLayerScreenGuideBanner> m_LayerScreenGuideBanner;
  engine::Ref<ui::VornLayerHandbook> m_LayerHandbook;
};

}  // namespace hall

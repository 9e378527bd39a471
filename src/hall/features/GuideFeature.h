#pragma once

#include "hall/HallFeature.h"
#include "ui/common/guides/GuideCategory.h"

namespace ui {
class VornLayerHandbook;
class VornLayerScreenGuideBanner;
}  // namespace ui

namespace hall {

// The picture help behind the question marks of the hall's screens, and the handbook that lists it.
class GuideFeature : public HallFeature {
 public:
  // Over whatever is open.
  void Show(ui::GuideSubCategory page);
  // What a question mark calls.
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

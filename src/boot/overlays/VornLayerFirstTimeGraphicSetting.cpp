/*
 * Turns a press on either of two buttons into a quality level, hides the dialog and hands the
 * level to the callback.
 */
#include "boot/overlays/VornLayerFirstTimeGraphicSetting.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "framework/cache/VornSettingLocalCache.h"

namespace boot {

using framework::QualityLevelType;

REGISTER_CLASS(VornLayerFirstTimeGraphicSetting, "Zarn.Vorn.UI.VornLayerFirstTimeGraphicSetting");

void VornLayerFirstTimeGraphicSetting::OnCreate() {
  ZarnBaseDialog::OnCreate();
  // The layout highlights the HD button, so the shapes change places only when Low is recommended.
  if (framework::VornSettingLocalCache::RecommendedQuality() == QualityLevelType::Low) {
    std::swap(m_StandardButton->Shape, m_HDButton->Shape);
  }
}

void VornLayerFirstTimeGraphicSetting::OnStandardPointUp() {
  Select(int32_t(QualityLevelType::Low));
}

void VornLayerFirstTimeGraphicSetting::OnHDPointUp() {
  Select(int32_t(QualityLevelType::High));
}

void VornLayerFirstTimeGraphicSetting::Select(int32_t quality) {
  DialogHide();
  CallbackSelectGraphic(quality);
}

}  // namespace boot

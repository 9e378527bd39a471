/*
 * Opens picture guides, either directly by page or through the handbook. Other features take a
 * callback from Opener for their question marks, while the handbook passes a category and page
 * number to the same banner.
 */
#include "hall/features/GuideFeature.h"

#include "engine/reflect/Describe.h"
#include "ui/common/guides/VornLayerHandbook.h"
#include "ui/common/guides/VornLayerScreenGuideBanner.h"
#include "ui/common/guides/VornScreenGuideManager.h"

namespace hall {

using framework::Covering;
using framework::Hidden;
using ui::VornScreenGuideManager;

REGISTER_CLASS(GuideFeature, "Zarn.Vorn.Hall.GuideFeature");

void GuideFeature::Show(ui::GuideSubCategory page) {
  m_LayerScreenGuideBanner->DialogShow(ui::CategoryOf(page), page);
}

// Looks up the banner only when called, so a feature may fetch the callback before the guide
// screens exist.
engine::Callback<> GuideFeature::Opener(ui::GuideSubCategory page) {
  return [self = engine::Ref(this), page] { self->Show(page); };
}

void GuideFeature::OpenHandbook() {
  m_LayerHandbook->DialogShow();
}

void GuideFeature::Start() {
  // Watched before the routine starts, so that its first busy signal is not missed.
  GetHall().Busy.Watch(VornScreenGuideManager::I().OnBusy);
  GetHall().Host.StartRoutine(VornScreenGuideManager::I().Initialize());
}

void GuideFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("PopupBanner/VornLayerHandbook", Hidden | Covering, m_LayerHandbook);
  screens.Add("PopupBanner/VornLayerScreenGuideBanner", Hidden | Covering,
              m_LayerScreenGuideBanner);
}

void GuideFeature::Connect() {
  // The lambda keeps this copy, so AddScreens must have filled the reference by now.
  const auto guide = m_LayerScreenGuideBanner;
  m_LayerHandbook->Init();
  m_LayerHandbook->OnSetAssetBanner = [guide](ui::GuideCategory category, int page) {
    guide->DialogShow(category, page);
  };
  m_LayerHandbook->OnClose = {m_LayerHandbook.Get(), &ui::VornLayerHandbook::DialogHide};
}

}  // namespace hall

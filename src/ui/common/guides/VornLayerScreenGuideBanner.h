#pragma once

#include "ui/common/guides/GuideCategory.h"
#include "ui/common/guides/VornLayerPopupBanner.h"

namespace ui {

struct AssetPopupBannerPath;

// Shows the pictures of one guide category. It appears when they are loaded, unless it was hidden
// or another category was requested in the meantime.
class VornLayerScreenGuideBanner : public VornLayerPopupBanner {
 public:
  using VornLayerPopupBanner::DialogShow;
  void DialogShow(const AssetPopupBannerPath& assetPath, int page);
  void DialogShow(GuideCategory guideCategory, GuideSubCategory subCategory);
  void DialogShow(GuideCategory guideCategory, int page);
  void DialogHide() override;

  FIELDS(BASE(VornLayerPopupBanner))

 private:
  engine::Ref<BannerBox> CreateBanner() override;

  int m_Request = 0;  // increases with each request, to ignore pictures that are loaded too late
};

}  // namespace ui

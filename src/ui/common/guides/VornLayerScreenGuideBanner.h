#pragma once

#include "ui/common/guides/GuideCategory.h"
#include "ui/common/guides/VornLayerPopupBanner.h"

namespace ui {

struct AssetPopupBannerPath;

// The picture help of one category. It appears when its pictures have been loaded, unless it has
// been hidden or asked for others meanwhile.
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

  int m_Request = 0;  // counts up, to recognise pictures that come too late
};

}  // namespace ui

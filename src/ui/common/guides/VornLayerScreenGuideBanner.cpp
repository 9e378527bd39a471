/*
 * Finds the pictures of a guide category, loads them and gives them to the base class to show. The
 * overloads that take a category first ask VornScreenGuideManager for the path, and then continue
 * in the overload that takes one. The loaded pictures are shown only if the request number is
 * still the same.
 */
#include "ui/common/guides/VornLayerScreenGuideBanner.h"

#include "engine/reflect/Describe.h"
#include "ui/common/guides/AssetPopupBanner.h"
#include "ui/common/guides/BannerPages.h"
#include "ui/common/guides/VornScreenGuideManager.h"

namespace ui {

REGISTER_CLASS(VornLayerScreenGuideBanner,
               "Zarn.Vorn.Layer.PopupBanner.VornLayerScreenGuideBanner");

void VornLayerScreenGuideBanner::DialogShow(const AssetPopupBannerPath& assetPath, int page) {
  VornScreenGuideManager::I().GetDataBannerList(
      assetPath.BannerSpritePath, [self = engine::Ref(this), request = ++m_Request,
                                   page](const engine::Shared<AssetPopupBanner>& asset) {
        if (self && self->m_Request == request) self->DialogShow(asset, page);
      });
}

void VornLayerScreenGuideBanner::DialogShow(GuideCategory guideCategory,
                                            GuideSubCategory subCategory) {
  VornScreenGuideManager::I().GetScreenGuide(
      guideCategory, subCategory,
      [this](const AssetPopupBannerPath& paths, int page) { DialogShow(paths, page); });
}

void VornLayerScreenGuideBanner::DialogShow(GuideCategory guideCategory, int page) {
  VornScreenGuideManager::I().GetScreenGuide(
      guideCategory, [this, page](const AssetPopupBannerPath& paths) { DialogShow(paths, page); });
}

void VornLayerScreenGuideBanner::DialogHide() {
  // Hiding also makes a pending request outdated: if request 4 is loading, the number becomes 5,
  // and its pictures no longer open the banner.
  ++m_Request;
  VornLayerPopupBanner::DialogHide();
}

engine::Ref<BannerBox> VornLayerScreenGuideBanner::CreateBanner() {
  // The template of a page must be a ScreenGuideBox here, because each page receives the tap that
  // closes the banner.
  const auto page = VornLayerPopupBanner::CreateBanner().As<ScreenGuideBox>();
  page->SetOnPointerUp({this, &VornLayerScreenGuideBanner::OnPointUp});
  return page;
}

}  // namespace ui

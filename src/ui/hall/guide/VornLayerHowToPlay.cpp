/*
 * Shows a pager with one page per topic, a point for each page and two arrows. The pages are
 * copied from a template on the first showing and kept, and their banners come from the screen
 * guide manager through callbacks. A page change runs OnPage, which updates the point and the
 * arrows.
 */
#include "ui/hall/guide/VornLayerHowToPlay.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/PageScroller.h"
#include "ui/common/guides/AssetPopupBanner.h"
#include "ui/common/guides/BannerPages.h"
#include "ui/common/guides/PagePoint.h"
#include "ui/common/guides/VornScreenGuideManager.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(VornLayerHowToPlay, "Zarn.Vorn.Layer.VornLayerHowToPlay");

void VornLayerHowToPlay::OnCloseWindowPointerUp() {
  DialogHide();
}

void VornLayerHowToPlay::DialogShow() {
  ZarnBaseDialog::DialogShow();
  if (m_Pager->PageCount() == 0) MakePages();
  m_Pager->GoToPage(0, false);
  // Called directly, so the point and the arrows are right even if the pager was already on page
  // 0.
  OnPage(0);
}

void VornLayerHowToPlay::MakePages() {
  m_PagePoint->Init();
  m_Pager->OnPageChange.Add(this, &VornLayerHowToPlay::OnPage);
  for (const GuideSubCategory topic : m_Topics) {
    const auto page = engine::Object::Copy(m_PageTemplate);
    m_Pager->AddPage(page);
    page->SetActive(true);
    m_PagePoint->AddPoint();
    Fill(page->GetComponent<BannerBox>(), topic);
  }
}

void VornLayerHowToPlay::OnPage(int page) {
  m_PagePoint->SelectPoint(page);
  SetShown(m_LeftArrow, page > 0);
  SetShown(m_RightArrow, page + 1 < m_Pager->PageCount());
}

void VornLayerHowToPlay::Fill(engine::Ref<BannerBox> page, GuideSubCategory topic) {
  VornScreenGuideManager& guides = VornScreenGuideManager::I();
  guides.GetScreenGuide(
      CategoryOf(topic), topic, [&](const AssetPopupBannerPath& paths, int index) {
        guides.GetDataBannerList(paths.BannerSpritePath,
                                 [page, index](const engine::Shared<AssetPopupBanner>& series) {
                                   // The callback may run late, so it holds its own copies and
                                   // tests whether the page still exists.
                                   if (page) page->SetBanner(series->DataBanners.at(index));
                                 });
      });
}

}  // namespace ui

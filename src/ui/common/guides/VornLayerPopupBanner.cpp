/*
 * Creates a page for each picture of an asset and keeps the dots, the arrows and the tap area in
 * step with the scroller. DialogShow removes the old pages, builds the new ones and then shows the
 * dialog. After that, the events of the scroller lead: the controls vanish when a swipe begins,
 * the dot follows the page, and the controls return when the swipe ends. A tap goes to OnPointUp,
 * which hides the dialog, and hiding it removes the pages.
 */
#include "ui/common/guides/VornLayerPopupBanner.h"

#include "engine/content/Assets.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/PageScroller.h"
#include "ui/common/guides/AssetPopupBanner.h"
#include "ui/common/guides/BannerPages.h"
#include "ui/common/guides/PagePoint.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

REGISTER_CLASS(VornLayerPopupBanner, "Zarn.Vorn.Layer.PopupBanner.VornLayerPopupBanner");
REGISTER_CLASS(VornLayerTutorialPopupBanner,
               "Zarn.Vorn.Layer.PopupBanner.VornLayerTutorialPopupBanner");

void VornLayerPopupBanner::DialogShow(const std::string& nameAsset) {
  const std::string path = "ScriptableObject/PopupBanner/" + nameAsset;
  const auto asset = engine::Assets::Current().Load<AssetPopupBanner>(path);
  if (asset) return DialogShow(asset);
  engine::LogError("There is no banner " + path);
  // Otherwise an owner that waits for the callback would never continue.
  OnPointUp();
}

void VornLayerPopupBanner::DialogShow(const engine::Shared<AssetPopupBanner>& asset, int page) {
  ClearPopup();
  SetPopupBanner(*asset, page);
  DialogShow();
}

void VornLayerPopupBanner::DialogHide() {
  ClearPopup();
  ZarnBaseDialog::DialogHide();
}

void VornLayerPopupBanner::DialogDelete() {
  ClearPopup();
  ZarnBaseDialog::DialogDelete();
}

void VornLayerPopupBanner::OnCreate() {
  ZarnBaseDialog::OnCreate();
  // AddEvent is virtual, so a derived class can connect its own buttons here too.
  AddEvent();
}

void VornLayerPopupBanner::SetPopupBanner(const AssetPopupBanner& asset, int page) {
  m_PagePoint->Init();
  for (const DataBanner& data : asset.DataBanners) {
    const auto box = m_BannerList.emplace_back(CreateBanner());
    box->SetBanner(data);
    if (asset.IsNativeSizeBanner) box->SetNativeSize();
    m_ScrollSnap->AddPage(&box->GetObject());
    box->GetObject().SetActive(true);
    m_PagePoint->AddPoint();
  }
  // A single page has nothing to swipe to.
  m_ScrollRect->IsHorizontal = m_BannerList.size() > 1;
  m_ScrollSnap->GoToPage(page, false);
  // The three handlers are called by hand, as if a swipe had just ended, so that the controls are
  // right from the start. The page is read back from the scroller, so they match what it shows.
  OnSelectionChangedStartEvent();
  OnSelectionPageChangedEvent(m_ScrollSnap->Page());
  OnSelectionChangedEndEvent(m_ScrollSnap->Page());
}

engine::Ref<BannerBox> VornLayerPopupBanner::CreateBanner() {
  return engine::Object::Copy(&m_BannerBox->GetObject(), &GetObject())->GetComponent<BannerBox>();
}

void VornLayerPopupBanner::AddEvent() {
  m_ScrollSnap->OnSwipeBegin.Add(this, &VornLayerPopupBanner::OnSelectionChangedStartEvent);
  m_ScrollSnap->OnPageChange.Add(this, &VornLayerPopupBanner::OnSelectionPageChangedEvent);
  m_ScrollSnap->OnSwipeEnd.Add(this, &VornLayerPopupBanner::OnSelectionChangedEndEvent);
  if (m_TapButton) m_TapButton->SetOnPointerUp({this, &VornLayerPopupBanner::OnPointUp});
}

void VornLayerPopupBanner::OnPointUp() {
  // The callback is taken out first and called last. It can therefore show this banner again with
  // a new callback, and neither is lost by the hiding.
  const engine::Callback<> onClosed = CallbackClosePopup.Take();
  DialogHide();
  onClosed();
}

void VornLayerPopupBanner::OnSelectionChangedStartEvent() {
  SetShown(m_LeftArrow, false);
  SetShown(m_RightArrow, false);
  SetShown(m_TapButton, false);
}

void VornLayerPopupBanner::OnSelectionPageChangedEvent(int page) {
  m_PagePoint->SelectPoint(page);
}

void VornLayerPopupBanner::OnSelectionChangedEndEvent(int page) {
  if (m_BannerList.empty()) return;
  // With three pages, page 0 has only the right arrow, page 1 has both, and page 2 has only the
  // left one.
  SetShown(m_LeftArrow, page > 0);
  SetShown(m_RightArrow, page + 1 < int(m_BannerList.size()));
  SetShown(m_TapButton, true);
}

void VornLayerPopupBanner::ClearPopup() {
  if (m_BannerList.empty()) return;
  // The pages leave the scroller before they are destroyed, so that it does not keep references to
  // them.
  m_ScrollSnap->RemoveAllPages();
  for (const auto& box : std::exchange(m_BannerList, {})) box->GetObject().Destroy();
  m_PagePoint->ClearPoint();
}

void VornLayerTutorialPopupBanner::AddEvent() {
  VornLayerPopupBanner::AddEvent();
  m_ScrollButton->SetOnPointerUp({this, &VornLayerTutorialPopupBanner::OnPointUp});
}

}  // namespace ui
